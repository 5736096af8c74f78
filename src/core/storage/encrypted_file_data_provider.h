#pragma once
#include "core/storage/crypto_provider.h"
#include "core/storage/folder_data_provider.h"
#include "core/storage/json_provider.h"

namespace core {

// Keeps each value as an encrypted file. Writing never throws: what fails is in the log, and the
// old value stays. In the folder of the game's own assets it reads only.
class EncryptedFileDataProvider : public FolderDataProvider {
 public:
  // Files end with a point and the extension, unless that is empty. The folder must be there before
  // the first value is written.
  EncryptedFileDataProvider(const IJsonProvider* jsonProvider,
                            const ICryptoProvider* cryptoProvider,
                            const std::filesystem::path& prepath, std::string extension);

  bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const override;
  void WriteFile(const std::filesystem::path& path, const void* value,
                 const engine::TypeInfo& type) override;
  bool ReadFile(const std::filesystem::path& path, void* value,
                const engine::TypeInfo& type) const override;

 protected:
  std::filesystem::path GetPath(std::string_view key) const override;

 private:
  const IJsonProvider* _jsonProvider;
  const ICryptoProvider* _cryptoProvider;
  std::string _extension;
  bool _isStreaming;  // the folder lies among the assets
};

}  // namespace core

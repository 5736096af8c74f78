#pragma once
#include "core/storage/folder_data_provider.h"

namespace core {

// Keeps each value as a file in the binary object format. For bytes it gives the file as it is.
class BinaryFileDataProvider : public FolderDataProvider {
 public:
  // Makes the folder when it is missing.
  explicit BinaryFileDataProvider(const std::filesystem::path& prepath);

  bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const override;
  void WriteFile(const std::filesystem::path& path, const void* value,
                 const engine::TypeInfo& type) override;
  bool ReadFile(const std::filesystem::path& path, void* value,
                const engine::TypeInfo& type) const override;
};

}  // namespace core

#pragma once
#include "core/storage/path_data_provider.h"
#include "engine/base/files.h"

namespace core {

// What all providers have in common that keep each key in a file of its own inside one folder. A
// key is the file's name as it stands; one with slashes names a file in a sub-folder.
class FolderDataProvider : public IPathDataProvider {
 public:
  void Delete(std::string_view key) override;
  // Files in sub-folders stay.
  void DeleteAll() override;
  bool HasKey(std::string_view key) const override;
  void ForceSave() override {}  // every value is written at once

  void WriteValue(std::string_view key, const void* value, const engine::TypeInfo& type) override;
  bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const override;

 protected:
  // Throws std::invalid_argument when the folder has no name.
  explicit FolderDataProvider(std::filesystem::path prepath);

  virtual std::filesystem::path GetPath(std::string_view key) const;

  // A value in the binary object format. Nothing, and an error in the log, when it can't be stored.
  static std::optional<engine::Bytes> Encode(const void* value, const engine::TypeInfo& type);

  // Writes a file in a folder that is there; throws std::filesystem::filesystem_error otherwise.
  static void Save(const std::filesystem::path& path, const engine::Bytes& content);

  const std::filesystem::path _prepath;
};

}  // namespace core

#include "core/storage/folder_data_provider.h"

#include "core/storage/object_writer.h"
#include "core/storage/storage_errors.h"
#include "engine/base/log.h"

namespace core {

namespace fs = std::filesystem;

FolderDataProvider::FolderDataProvider(fs::path prepath) : _prepath(std::move(prepath)) {
  if (_prepath.empty()) throw std::invalid_argument("prepath");
}

void FolderDataProvider::Delete(std::string_view key) {
  if (HasKey(key)) fs::remove(GetPath(key));
}

void FolderDataProvider::DeleteAll() {
  std::error_code ignored;
  std::vector<fs::path> files;
  for (const fs::directory_entry& entry : fs::directory_iterator(_prepath, ignored))
    if (!entry.is_directory()) files.push_back(entry.path());
  for (const fs::path& file : files) fs::remove(file);
}

bool FolderDataProvider::HasKey(std::string_view key) const {
  std::error_code ignored;
  return fs::is_regular_file(GetPath(key), ignored);
}

void FolderDataProvider::WriteValue(std::string_view key, const void* value,
                                    const engine::TypeInfo& type) {
  WriteFile(GetPath(key), value, type);
}

bool FolderDataProvider::ReadValue(std::string_view key, void* value,
                                   const engine::TypeInfo& type) const {
  return ReadFile(GetPath(key), value, type);
}

fs::path FolderDataProvider::GetPath(std::string_view key) const { return _prepath / key; }

std::optional<engine::Bytes> FolderDataProvider::Encode(const void* value,
                                                        const engine::TypeInfo& type) {
  try {
    return WriteObject(value, type);
  } catch (const SerializationError& error) {
    engine::LogError(std::string("Failed to serialize. Reason: ") + error.what());
    return std::nullopt;
  }
}

void FolderDataProvider::Save(const fs::path& path, const engine::Bytes& content) {
  const fs::path folder = path.parent_path();
  if (!folder.empty() && !fs::is_directory(folder))
    throw fs::filesystem_error("There is no such folder", folder,
                               std::make_error_code(std::errc::no_such_file_or_directory));
  if (!engine::WriteWhole(path, content))
    throw fs::filesystem_error("The file can't be written", path,
                               std::make_error_code(std::errc::io_error));
}

}  // namespace core

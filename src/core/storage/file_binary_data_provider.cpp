#include "core/storage/file_binary_data_provider.h"

#include <stdexcept>

#include "core/storage/data_folders.h"
#include "engine/base/type_info.h"

namespace core {
namespace {

std::filesystem::path FolderOf(FileDataType type) {
  switch (type) {
    case FileDataType::GameSave: return SaveDirectory();
    case FileDataType::GameContent: return GameResources();
    case FileDataType::OpsSave: return OpsSaveDirectory();
    case FileDataType::OpsContent: return OpsResources();
  }
  throw std::invalid_argument("There is no save path for type: " + engine::EnumName(type));
}

}  // namespace

FileBinaryDataProvider::FileBinaryDataProvider(FileDataType dataType,
                                               const std::filesystem::path& subfolder)
    : _path(FolderOf(dataType) / subfolder) {}

bool FileBinaryDataProvider::GetData(std::string_view key, engine::Bytes& data) const {
  auto bytes = engine::ReadBytes(GetSaveKey(key));
  data = bytes ? std::move(*bytes) : engine::Bytes();
  return bytes.has_value();
}

bool FileBinaryDataProvider::SaveData(std::string_view key, const engine::Bytes& data) {
  return engine::WriteWhole(GetSaveKey(key), data);
}

bool FileBinaryDataProvider::RemoveData(std::string_view key) {
  const std::filesystem::path path = GetSaveKey(key);
  std::error_code error;
  if (!std::filesystem::is_directory(path.parent_path(), error)) return false;
  if (std::filesystem::is_directory(path, error)) return false;
  std::filesystem::remove(path, error);
  return !error;
}

std::filesystem::path FileBinaryDataProvider::GetSaveKey(std::string_view key) const {
  return _path / key;
}

}  // namespace core

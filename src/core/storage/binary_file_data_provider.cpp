/*
 * Stores values as plain files in the binary object format. Reading tells a missing file, which is
 * false, from a damaged one, which leaves as an exception from ReadObject.
 */
#include "core/storage/binary_file_data_provider.h"

#include "core/storage/object_reader.h"
#include "engine/base/log.h"

namespace core {

BinaryFileDataProvider::BinaryFileDataProvider(const std::filesystem::path& prepath)
    : FolderDataProvider(prepath) {
  std::filesystem::create_directories(prepath);
}

bool BinaryFileDataProvider::ReadValue(std::string_view key, void* value,
                                       const engine::TypeInfo& type) const {
  // Only a log entry: the read below still runs and returns false.
  if (!HasKey(key)) engine::LogInfo("There is no file " + GetPath(key).string());
  return ReadFile(GetPath(key), value, type);
}

void BinaryFileDataProvider::WriteFile(const std::filesystem::path& path, const void* value,
                                       const engine::TypeInfo& type) {
  if (const auto bytes = Encode(value, type)) Save(path, *bytes);
}

bool BinaryFileDataProvider::ReadFile(const std::filesystem::path& path, void* value,
                                      const engine::TypeInfo& type) const {
  auto bytes = engine::ReadBytes(path);
  if (!bytes) return false;
  // WriteFile encodes bytes like other values, so reading them back gives the encoded stream.
  if (type.Id == typeid(engine::Bytes))
    *static_cast<engine::Bytes*>(value) = std::move(*bytes);
  else
    ReadObject(*bytes, value, type);
  return true;
}

}  // namespace core

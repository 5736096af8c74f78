#pragma once
#include "core/storage/folder_data_provider.h"

namespace core {

// Keeps each value as a gzip file that holds it in the binary object format. The folder must be
// there before the first value is written.
class CompressedBinaryFileDataProvider : public FolderDataProvider {
 public:
  explicit CompressedBinaryFileDataProvider(std::filesystem::path prepath);

  // The content of a file that holds the value.
  template <class T>
  static engine::Bytes SerializeToBytes(const T& data) {
    return Pack(&data, engine::TypeOf<T>());
  }
  // The value in such a content, or `otherwise` when it is damaged.
  template <class T>
  static T DeserializeBytes(const engine::Bytes& bytes, T otherwise = T()) {
    ReadStored("bytes", otherwise, [&](void* value, const engine::TypeInfo& type) {
      Unpack(bytes, value, type);
      return true;
    });
    return otherwise;
  }

  void WriteFile(const std::filesystem::path& path, const void* value,
                 const engine::TypeInfo& type) override;
  bool ReadFile(const std::filesystem::path& path, void* value,
                const engine::TypeInfo& type) const override;

 private:
  static engine::Bytes Pack(const void* value, const engine::TypeInfo& type);
  static void Unpack(const engine::Bytes& bytes, void* value, const engine::TypeInfo& type);
};

}  // namespace core

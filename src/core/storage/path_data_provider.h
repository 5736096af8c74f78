#pragma once
#include <filesystem>

#include "core/storage/data_provider.h"

namespace core {

// A data provider that keeps each value in a file, and can use files in other places too.
class IPathDataProvider : public IDataProvider {
 public:
  template <class T>
  void SetValueByFullPath(const std::filesystem::path& path, const T& value) {
    WriteFile(path, &value, engine::TypeOf<T>());
  }
  // `otherwise` when there is no such file, or it is damaged.
  template <class T>
  T GetValueByFullPath(const std::filesystem::path& path, T otherwise = T()) const {
    ReadStored(path.native(), otherwise, [&](void* value, const engine::TypeInfo& type) {
      return ReadFile(path, value, type);
    });
    return otherwise;
  }

  virtual void WriteFile(const std::filesystem::path& path, const void* value,
                         const engine::TypeInfo& type) = 0;
  virtual bool ReadFile(const std::filesystem::path& path, void* value,
                        const engine::TypeInfo& type) const = 0;
};

}  // namespace core

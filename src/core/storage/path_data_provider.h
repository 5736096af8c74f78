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
  // `otherwise` when there is no such file.
  template <class T>
  T GetValueByFullPath(const std::filesystem::path& path, T otherwise = T()) const {
    T value{};
    if (ReadFile(path, &value, engine::TypeOf<T>())) return value;
    return otherwise;
  }

  virtual void WriteFile(const std::filesystem::path& path, const void* value,
                         const engine::TypeInfo& type) = 0;
  virtual bool ReadFile(const std::filesystem::path& path, void* value,
                        const engine::TypeInfo& type) const = 0;
};

}  // namespace core

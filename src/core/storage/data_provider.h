#pragma once
#include <string_view>

#include "engine/base/type_info.h"

namespace core {

// Values by key, which stay when the game ends.
//
//   provider->SetValue("tutorial_done", true);
//   if (provider->GetValue("tutorial_done", false)) ...
class IDataProvider {
 public:
  virtual ~IDataProvider() = default;

  template <class T>
  void SetValue(std::string_view key, const T& value) {
    WriteValue(key, &value, engine::TypeOf<T>());
  }
  // The value of a key, or `otherwise` when nothing is stored there. What is stored, but does not
  // read as a T, is an exception.
  template <class T>
  T GetValue(std::string_view key, T otherwise = T()) const {
    T value{};
    if (ReadValue(key, &value, engine::TypeOf<T>())) return value;
    return otherwise;
  }

  virtual void Delete(std::string_view key) = 0;
  virtual void DeleteAll() = 0;
  virtual bool HasKey(std::string_view key) const = 0;
  // Makes sure that everything is on the disk.
  virtual void ForceSave() = 0;

  // SetValue and GetValue for a value that is known by its type information alone. ReadValue is
  // false when there is nothing to read.
  virtual void WriteValue(std::string_view key, const void* value,
                          const engine::TypeInfo& type) = 0;
  virtual bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const = 0;
};

}  // namespace core

#pragma once
#include <functional>
#include <string_view>

#include "engine/base/type_info.h"

namespace core {

// What came of reading a stored value.
enum class Stored { Nothing, Value, Damaged };

// Runs what reads one and tells whether it is there. What it throws is damage, and is logged.
Stored ReadStored(std::string_view name, const std::function<bool()>& read);
// The same into a value, which stays as it was when there is none to be read.
template <class T, class Reader>
Stored ReadStored(std::string_view name, T& value, const Reader& read) {
  T fresh{};
  const Stored result = ReadStored(name, [&] { return read(&fresh, engine::TypeOf<T>()); });
  if (result == Stored::Value) value = std::move(fresh);
  return result;
}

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
  // The value of a key, or `otherwise` when nothing is stored there that reads as a T.
  template <class T>
  T GetValue(std::string_view key, T otherwise = T()) const {
    Read(key, otherwise);
    return otherwise;
  }
  // The same into a value, for who must know a damaged one from none.
  template <class T>
  Stored Read(std::string_view key, T& value) const {
    return ReadStored(key, value, [&](void* fresh, const engine::TypeInfo& type) {
      return ReadValue(key, fresh, type);
    });
  }
  // The same for a record that the player would miss: a damaged one is set aside as "key.damaged",
  // and he is told. False: a new one begins.
  template <class T>
  bool ReadRecord(std::string_view key, T& value) {
    const Stored result = Read(key, value);
    if (result == Stored::Damaged) SetAside(key);
    return result == Stored::Value;
  }

  virtual void Delete(std::string_view key) = 0;
  virtual void DeleteAll() = 0;
  virtual bool HasKey(std::string_view key) const = 0;
  // Makes sure that everything is on the disk.
  virtual void ForceSave() = 0;

  // SetValue and Read for a value that is known by its type information alone. ReadValue is false
  // when there is nothing to read, and throws when that is damaged.
  virtual void WriteValue(std::string_view key, const void* value,
                          const engine::TypeInfo& type) = 0;
  virtual bool ReadValue(std::string_view key, void* value, const engine::TypeInfo& type) const = 0;

 private:
  void SetAside(std::string_view key);
};

}  // namespace core

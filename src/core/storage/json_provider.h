#pragma once
#include <string>
#include <string_view>

#include "engine/base/type_info.h"

namespace core {

// Turns records into JSON and back. A text that does not fit throws FormatError.
class IJsonProvider {
 public:
  virtual ~IJsonProvider() = default;

  template <class T>
  std::string ToJson(const T& value) const {
    return ToJson(&value, engine::TypeOf<T>());
  }
  template <class T>
  T FromJson(std::string_view json) const {
    T value{};
    FromJson(json, &value, engine::TypeOf<T>());
    return value;
  }

  virtual std::string ToJson(const void* value, const engine::TypeInfo& type) const = 0;
  virtual void FromJson(std::string_view json, void* value, const engine::TypeInfo& type) const;
};

// JSON for the disk and for servers: on one line, nothing but the fields.
class JsonProvider : public IJsonProvider {
 public:
  using IJsonProvider::ToJson;
  std::string ToJson(const void* value, const engine::TypeInfo& type) const override;
};

// JSON as the engine writes it for itself: derived records name their type, and come back as such.
class EngineJsonProvider : public IJsonProvider {
 public:
  using IJsonProvider::ToJson;
  std::string ToJson(const void* value, const engine::TypeInfo& type) const override;
};

}  // namespace core

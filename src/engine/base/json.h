#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

#include "engine/base/ordered_map.h"
#include "engine/base/type_info.h"

namespace engine {

// Any JSON value, for texts whose shape is not known beforehand. Objects keep their order. A record
// can have a field of this type: it stands in the record's text as it is.
struct Json {
  using Array = std::vector<Json>;
  using Object = std::vector<std::pair<std::string, Json>>;
  // A whole number is unsigned only where it is too large for the other.
  using Any = std::variant<std::nullptr_t, bool, std::int64_t, std::uint64_t, double, std::string,
                           Array, Object>;
  Any Value;

  Json() = default;
  Json(Any value) : Value(std::move(value)) {}

  // Nothing when the text is no JSON, or nests deeper than 64 levels; `error` tells where and why.
  static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr);
  // The same for a file that people write: with // comments in it.
  static std::optional<Json> ParseWithComments(std::string_view text, std::string* error = nullptr);
  std::string ToText(int indent = -1) const;

  template <class T>
  const T* As() const { return std::get_if<T>(&Value); }
  bool IsNull() const { return std::holds_alternative<std::nullptr_t>(Value); }
  // A member of an object; null when there is none, or when this is no object.
  const Json* Find(std::string_view name) const;
};

// Whether a derived record behind a pointer says what it is, in a member "$type".
enum class TypeNames { Written, LeftOut };

// A value as JSON by its type information: null for empty pointers and optionals, enumerations as
// numbers, keys of maps by name. `indent` below 0 writes everything on one line.
std::string ToJson(const void* value, const TypeInfo& type, int indent = -1,
                   TypeNames typeNames = TypeNames::Written);

// Fills a value from JSON. Members that the text lacks keep what they hold, unknown ones are
// skipped, enumerations are accepted as numbers and as names. False when the text does not fit; then
// `error` says where. Pointers to derived records are chosen by a member "$type" with their name.
bool FromJson(std::string_view text, void* value, const TypeInfo& type, std::string* error = nullptr);
bool FromJson(const Json& json, void* value, const TypeInfo& type, std::string* error = nullptr);

template <class T>
std::string ToJson(const T& value, int indent = -1) {
  return ToJson(&value, TypeOf<T>(), indent);
}
template <class T>
std::optional<T> FromJson(std::string_view text, std::string* error = nullptr) {
  T value{};
  if (!FromJson(text, &value, TypeOf<T>(), error)) return std::nullopt;
  return value;
}

}  // namespace engine

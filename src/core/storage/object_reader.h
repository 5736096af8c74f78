#pragma once
#include <functional>
#include <string_view>

#include "engine/base/files.h"
#include "engine/base/type_info.h"

namespace core {

// Finds the record that a stored class stands for, by its library and its full name; null for
// strangers. Lets old names stand for new records.
using TypeBinder =
    std::function<const engine::TypeInfo*(std::string_view library, std::string_view name)>;

// Fills a value from a stream of the binary object format. Without a binder, classes are found
// among the registered records.
//
// Fields are found by their names: those that the stream lacks keep what they hold, those that the
// record lacks are skipped. OnDeserialized runs once all objects are read, the inner ones first.
// Objects that two shared pointers refer to stay shared; an object that contains itself is refused.
//
// Throws SerializationError for a damaged stream or an unknown class, WrongTypeError for a sound
// one that holds something else than such a value. What was filled until then stays as it is.
void ReadObject(const engine::Bytes& stream, void* value, const engine::TypeInfo& type,
                const TypeBinder& binder = {});

template <class T>
T ReadObject(const engine::Bytes& stream, const TypeBinder& binder = {}) {
  T value{};
  ReadObject(stream, &value, engine::TypeOf<T>(), binder);
  return value;
}

}  // namespace core

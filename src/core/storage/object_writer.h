#pragma once
#include "engine/base/files.h"
#include "engine/base/type_info.h"

namespace core {

// A value as one complete stream of the binary object format, which ReadObject reads again: records
// with all they hold, or a single number, text, date, enumeration, list or map.
//
// Pointers to one shared object stay shared. Records are named by their StoredName and fields by
// theirs; where a derived record hides a field of its base, that one becomes "Base+field".
// Throws SerializationError for what can't be stored: an object of an unregistered type behind a
// pointer, or objects inside objects beyond 64 levels.
engine::Bytes WriteObject(const void* value, const engine::TypeInfo& type);

template <class T>
engine::Bytes WriteObject(const T& value) {
  return WriteObject(&value, engine::TypeOf<T>());
}

}  // namespace core

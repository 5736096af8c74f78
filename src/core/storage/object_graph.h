#pragma once
#include <cstdint>
#include <deque>
#include <span>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "core/storage/stored_type.h"
#include "engine/base/files.h"

namespace core {

// A member or an element as it stands in a stream.
struct StoredValue {
  enum class Form : std::uint8_t { Null, Primitive, Reference };
  Form Is = Form::Null;
  PrimitiveKind Primitive{};
  std::uint64_t Bits = 0;  // the bytes of a primitive, or the number of the object referred to
};

// What all objects of one class have in common.
struct StoredClass {
  std::string_view Name;
  std::string_view Library;  // empty for the system's own
  std::vector<std::string_view> Members;
  std::vector<MemberKind> Kinds;
  std::vector<PrimitiveKind> Primitives;
};

// One object of a stream: a text, an array, or an object of a class.
struct StoredObject {
  enum class Form : std::uint8_t { Text, Numbers, Array, Object };
  Form Is = Form::Text;
  bool IsFlat = true;                   // an array of one dimension
  PrimitiveKind Primitive{};            // of the numbers
  const StoredClass* Class = nullptr;   // of an object
  std::span<const std::uint8_t> Bytes;  // the text's, or the numbers' one behind the other
  std::vector<StoredValue> Values;      // the array's elements, or the object's members

  std::string_view Text() const {
    return {reinterpret_cast<const char*>(Bytes.data()), Bytes.size()};
  }
  // A member by name; null when there is none.
  const StoredValue* Find(std::string_view member) const;
};

// The objects of a stream in the binary object format, before anything is known of their types.
// Points into the stream's bytes, which must stay. Whatever stands behind the stream is ignored.
class ObjectGraph {
 public:
  // Throws SerializationError for a damaged stream.
  explicit ObjectGraph(std::span<const std::uint8_t> stream);

  // The stream's one value: a reference, or null.
  StoredValue Root() const { return _root; }
  // What a value refers to; throws SerializationError when there is no such object.
  const StoredObject& At(const StoredValue& reference) const;

 private:
  friend class GraphParser;
  StoredValue _root;
  std::deque<StoredObject> _objects;
  std::deque<StoredClass> _classes;
  std::unordered_map<std::int32_t, StoredObject*> _byId;
};

}  // namespace core

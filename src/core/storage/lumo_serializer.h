#pragma once
#include <concepts>
#include <span>
#include <vector>

#include "core/storage/storage_errors.h"
#include "core/util/little_endian.h"

namespace core {

// How one field is stored; the type of a collection has the types of what it holds behind it.
struct SerializationDescriptionClassField {
  std::uint8_t Id = 0;     // a type: see SerializedType, or the number of a class below 200
  std::uint8_t Index = 0;  // which field it is; 0 for what a collection holds
  std::vector<SerializationDescriptionClassField> Subfields;
};

struct SerializationDescriptionClass {
  std::uint8_t Id = 0;
  std::vector<SerializationDescriptionClassField> Fields;
};

// What the writer of some bytes knew of its records, so that others can skip what they do not know.
struct SerializationDescription {
  std::vector<SerializationDescriptionClass> Classes;

  // A class by its number; null when there is none.
  const SerializationDescriptionClass* GetClass(std::uint8_t id) const;
};

struct SerializationHeader {
  std::uint16_t PayloadType = 0;     // the family of records
  std::uint16_t PayloadVersion = 0;  // and its version
  std::uint32_t DescriptionPointer = 0;
  std::uint16_t DescriptionLength = 0;
  std::uint32_t ContentPointer = 0;
  std::uint32_t ContentLength = 0;
};

// Everything from 200 is no record but one of these.
enum class SerializedType : std::uint8_t {
  Bool = 200,
  Byte,
  Short,
  UShort,
  Int,
  UInt,
  Long,
  ULong,
  Text,
  Array,
  List,
  Dictionary,
  Char,
  Float,
  Double,
};

// Bytes that are read from front to back.
class SerializerInput {
 public:
  explicit SerializerInput(std::span<const std::uint8_t> bytes) : _bytes(bytes) {}

  // The next bytes; throws SerializationError when there are fewer.
  std::span<const std::uint8_t> Take(std::size_t count);
  std::size_t Offset() const { return _offset; }

 private:
  friend class LumoSerializer;
  std::span<const std::uint8_t> _bytes;
  std::size_t _offset = 0;
  int _level = 0;                // how deep the value that is skipped lies inside others
  std::size_t _emptyValues = 0;  // that were skipped without any byte
};

// A compact format for small records that explains itself: every file carries the list of its
// classes and fields. The records themselves are written and read by GeneratedContainer.
class LumoSerializer {
 public:
  // Whole numbers, lowest byte first.
  template <std::integral Number>
  static void Serialize(engine::Bytes& bytes, Number value) {
    AppendLittleEndian(bytes, static_cast<std::make_unsigned_t<Number>>(value));
  }
  template <std::integral Number>
  static Number Deserialize(SerializerInput& input) {
    using Unsigned = std::make_unsigned_t<Number>;
    return static_cast<Number>(ReadLittleEndian<Unsigned>(input.Take(sizeof(Number)), 0));
  }

  static void SerializeHeader(engine::Bytes& bytes, const SerializationHeader& header);
  static SerializationHeader DeserializeHeader(SerializerInput& input);

  // Reads the classes that stand in the next `length` bytes. Where two have the same number, the
  // first one counts.
  static SerializationDescription DeserializeDescription(SerializerInput& input,
                                                         std::size_t length);

  // Passes over the value of a field.
  static void SkipData(SerializerInput& input, const SerializationDescription& description,
                       const SerializationDescriptionClassField& field);

 private:
  static void SkipValue(SerializerInput& input, const SerializationDescription& description,
                        const SerializationDescriptionClassField& field);
};

}  // namespace core

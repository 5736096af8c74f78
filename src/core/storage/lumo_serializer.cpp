/*
 * Reads the parts of a format that describes itself: the header, the list of classes, and values
 * that are to be skipped. DeserializeDescription builds the classes, and SkipData then walks a
 * value along them, taking turns with SkipValue for whatever lies inside. All bytes come through
 * SerializerInput::Take, which checks the bounds. The input also carries the depth and the count
 * of empty values, so both limits hold across separate calls on the same input.
 */
#include "core/storage/lumo_serializer.h"

#include <algorithm>
#include <string>

namespace core {
namespace {

using Field = SerializationDescriptionClassField;

// A record with 255 fields that are records of 255 empty fields already makes 65,025 innermost
// values without using a byte, so the length of the input can't bound the work.
constexpr std::size_t MostEmptyValues = 65'536;

int SubfieldCount(std::uint8_t id) {
  switch (static_cast<SerializedType>(id)) {
    case SerializedType::Array:
    case SerializedType::List:
      return 1;
    case SerializedType::Dictionary:
      return 2;
    default:
      return 0;
  }
}

// A type stands before the types it holds. A dictionary from Int to lists of Text is 211, 204,
// 210, 208: the dictionary reads two subfields, and the second of them, a list, reads one more.
void ReadType(SerializerInput& input, Field& field, int level) {
  if (level > DeepestLevel) throw SerializationError("A description nests its types too deeply");
  field.Id = LumoSerializer::Deserialize<std::uint8_t>(input);
  for (int i = SubfieldCount(field.Id); i > 0; --i)
    ReadType(input, field.Subfields.emplace_back(), level + 1);
}

std::size_t FixedSize(SerializedType type) {
  switch (type) {
    case SerializedType::Bool:
    case SerializedType::Byte:
      return 1;
    case SerializedType::Short:
    case SerializedType::UShort:
    case SerializedType::Char:
      return 2;
    case SerializedType::Int:
    case SerializedType::UInt:
    case SerializedType::Float:
      return 4;
    case SerializedType::Long:
    case SerializedType::ULong:
    case SerializedType::Double:
      return 8;
    default:
      return 0;
  }
}

}  // namespace

// The pointer leads into Classes, so adding a class may make it invalid.
const SerializationDescriptionClass* SerializationDescription::GetClass(std::uint8_t id) const {
  const auto found = std::ranges::find(Classes, id, &SerializationDescriptionClass::Id);
  return found == Classes.end() ? nullptr : &*found;
}

std::span<const std::uint8_t> SerializerInput::Take(std::size_t count) {
  // _offset stays within the size, so the subtraction can't wrap, while adding a huge count to
  // _offset could.
  if (count > _bytes.size() - _offset) throw SerializationError("The bytes end too early");
  _offset += count;
  return _bytes.subspan(_offset - count, count);
}

// The order and widths are the format: 2 + 2 + 4 + 2 + 4 + 4 = 18 bytes. DeserializeHeader has to
// read them the same way.
void LumoSerializer::SerializeHeader(engine::Bytes& bytes, const SerializationHeader& header) {
  Serialize(bytes, header.PayloadType);
  Serialize(bytes, header.PayloadVersion);
  Serialize(bytes, header.DescriptionPointer);
  Serialize(bytes, header.DescriptionLength);
  Serialize(bytes, header.ContentPointer);
  Serialize(bytes, header.ContentLength);
}

SerializationHeader LumoSerializer::DeserializeHeader(SerializerInput& input) {
  SerializationHeader header;
  header.PayloadType = Deserialize<std::uint16_t>(input);
  header.PayloadVersion = Deserialize<std::uint16_t>(input);
  header.DescriptionPointer = Deserialize<std::uint32_t>(input);
  header.DescriptionLength = Deserialize<std::uint16_t>(input);
  header.ContentPointer = Deserialize<std::uint32_t>(input);
  header.ContentLength = Deserialize<std::uint32_t>(input);
  return header;
}

// Each class is its number, a count of fields, and for each field an index and a type. The bytes
// 1, 1, 0, 204 describe class 1 with a single Int field of index 0.
SerializationDescription LumoSerializer::DeserializeDescription(SerializerInput& input,
                                                                std::size_t length) {
  SerializationDescription description;
  const std::size_t end = input.Offset() + length;
  while (input.Offset() < end) {
    SerializationDescriptionClass type;
    type.Id = Deserialize<std::uint8_t>(input);
    for (int i = Deserialize<std::uint8_t>(input); i > 0; --i) {
      Field& field = type.Fields.emplace_back();
      field.Index = Deserialize<std::uint8_t>(input);
      ReadType(input, field, 1);
    }
    // A repeated class is still read in full, as the next one starts behind it, and only then
    // dropped.
    if (!description.GetClass(type.Id)) description.Classes.push_back(std::move(type));
  }
  return description;
}

void LumoSerializer::SkipData(SerializerInput& input, const SerializationDescription& description,
                              const Field& field) {
  // Records may hold records that take no bytes, or even themselves: both would go on for ever.
  const std::size_t start = input.Offset();
  if (++input._level > DeepestLevel) throw SerializationError("The bytes nest too deeply");
  SkipValue(input, description, field);
  --input._level;
  // An empty text doesn't count here, since its length takes two bytes.
  if (input.Offset() == start && ++input._emptyValues > MostEmptyValues)
    throw SerializationError("The bytes hold too many empty values");
}

// Text must be tested before the check for subfields: it has none either, and FixedSize would give
// 0 for it and leave its bytes unread.
void LumoSerializer::SkipValue(SerializerInput& input, const SerializationDescription& description,
                               const Field& field) {
  const auto type = static_cast<SerializedType>(field.Id);
  if (type < SerializedType::Bool) {
    const SerializationDescriptionClass* record = description.GetClass(field.Id);
    if (!record)
      throw SerializationError(
          "LumoSerializer.SkipCustomTypeItem Try skip unknown type with id: '" +
          std::to_string(field.Id) + "'");
    for (const Field& inner : record->Fields) SkipData(input, description, inner);
  } else if (type == SerializedType::Text) {
    input.Take(Deserialize<std::uint16_t>(input));
  } else if (field.Subfields.empty()) {
    input.Take(FixedSize(type));
  } else {
    // The count is of entries, not values: a dictionary of 3 entries skips key and value in turn,
    // six values in all.
    for (int i = Deserialize<std::uint16_t>(input); i > 0; --i)
      for (const Field& inner : field.Subfields) SkipData(input, description, inner);
  }
}

}  // namespace core

/*
 * Turns values into bytes and back, choosing the form by type: text is raw UTF-8, bytes are read
 * unchanged, and the rest goes through WriteObject and ReadObject. A SerializationError becomes an
 * empty result or false, from which the templates of the interface pick their default.
 */
#include "core/storage/binary_serializer.h"

#include <unicode/unistr.h>

#include "core/storage/object_reader.h"
#include "core/storage/object_writer.h"
#include "core/storage/storage_errors.h"

namespace core {
namespace {

// Sequences that are no UTF-8 become U+FFFD.
std::string CleanText(const engine::Bytes& bytes) {
  const icu::StringPiece piece(reinterpret_cast<const char*>(bytes.data()),
                               static_cast<std::int32_t>(bytes.size()));
  std::string text;
  icu::UnicodeString::fromUTF8(piece).toUTF8String(text);
  return text;
}

}  // namespace

std::optional<engine::Bytes> BinarySerializer::Serialize(const void* data,
                                                         const engine::TypeInfo& type) const {
  // Text has no header, so its bytes can't show later that they were text.
  if (type.Kind == engine::Kind::Text)
    return engine::ToBytes(*static_cast<const std::string*>(data));
  try {
    return WriteObject(data, type);
  } catch (const SerializationError&) {
    return std::nullopt;
  }
}

bool BinarySerializer::Deserialize(const engine::Bytes& bytes, void* data,
                                   const engine::TypeInfo& type) const {
  if (type.Kind == engine::Kind::Text) {
    *static_cast<std::string*>(data) = CleanText(bytes);
    return true;
  }
  if (type.Id == typeid(engine::Bytes)) {
    *static_cast<engine::Bytes*>(data) = bytes;
    return true;
  }
  // Only SerializationError is caught; a WrongTypeError for sound bytes of another type passes to
  // the caller.
  try {
    ReadObject(bytes, data, type);
    return true;
  } catch (const SerializationError&) {
    return false;
  }
}

}  // namespace core

#pragma once
#include <cstdint>
#include <optional>
#include <string>

#include "engine/base/type_info.h"

// The vocabulary of the binary object format: the numbers that open its records, and what our types
// are called in a stream. The format is the published one, [MS-NRBF], so the names are those that
// every reader of it knows.

namespace core {

enum class RecordKind : std::uint8_t {
  StreamHeader = 0,
  ClassWithId = 1,  // like an earlier object of the same class, which has the names and types
  SystemClassWithMembersAndTypes = 4,
  ClassWithMembersAndTypes = 5,
  BinaryObjectString = 6,
  BinaryArray = 7,
  MemberPrimitiveTyped = 8,
  MemberReference = 9,
  ObjectNull = 10,
  MessageEnd = 11,
  BinaryLibrary = 12,
  ObjectNullMultiple256 = 13,
  ObjectNullMultiple = 14,
  ArraySinglePrimitive = 15,
  ArraySingleObject = 16,
  ArraySingleString = 17,
};

enum class ArrayKind : std::uint8_t {
  Single,
  Jagged,
  Rectangular,
  SingleOffset,
  JaggedOffset,
  RectangularOffset,
};

enum class PrimitiveKind : std::uint8_t {
  Boolean = 1,
  Byte = 2,
  Char = 3,
  Decimal = 5,
  Double = 6,
  Int16 = 7,
  Int32 = 8,
  Int64 = 9,
  SByte = 10,
  Single = 11,
  TimeSpan = 12,
  DateTime = 13,
  UInt16 = 14,
  UInt32 = 15,
  UInt64 = 16,
};

// How the type of a member or an element is given.
enum class MemberKind : std::uint8_t {
  Primitive,
  String,
  Object,
  SystemClass,  // with its name
  Class,        // with its name and library
  ObjectArray,
  StringArray,
  PrimitiveArray,
};

// Where a class comes from.
enum class Library { System, Collections, Game };
std::string_view NameOf(Library library);

// What a type of ours is in a stream.
struct StoredType {
  MemberKind Kind = MemberKind::Class;
  PrimitiveKind Primitive{};  // for primitives and arrays of them
  std::string Name;           // "System.Int32[]", "Sudoku.LevelData"
  Library From = Library::System;

  // The name as it stands between the brackets of a generic class: with its library.
  std::string QualifiedName() const;
};

StoredType StoredTypeOf(const engine::TypeInfo& type);
// An array of such elements.
StoredType StoredArrayOf(const engine::TypeInfo& element);

// The primitive that holds a value of this type; nothing for all that is no plain number.
std::optional<PrimitiveKind> PrimitiveOf(const engine::TypeInfo& type);
// The same for a whole number by its size; also for the numbers behind an enumeration.
PrimitiveKind IntegerOf(const engine::TypeInfo& type);
std::string_view NameOf(PrimitiveKind primitive);  // "System.Int32"
// Bytes of one value; 0 where the value itself decides.
std::size_t SizeOf(PrimitiveKind primitive);

}  // namespace core

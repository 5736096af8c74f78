/*
 * Translates the engine's description of a type into the names and kind numbers that the binary
 * object format uses. StoredTypeOf asks PrimitiveOf first and switches on the kind only for the
 * rest. Lists, optionals, maps and pointers lead back into it for their elements, so a nested name
 * is built from the inside out. The functions work from their arguments alone and share no state.
 * A kind that has no form in a stream ends in a SerializationError.
 */
#include "core/storage/stored_type.h"

#include "core/storage/storage_errors.h"

namespace core {
namespace {

using engine::Kind;
using engine::TypeInfo;

// Decides whether an optional needs a Nullable around its element. PrimitiveOf covers flags,
// numbers and dates; enumerations give nothing there, so they are named here.
bool IsValueType(const TypeInfo& type) {
  return type.IsValue || type.Kind == Kind::Enumeration || PrimitiveOf(type);
}

StoredType SystemClass(std::string name) {
  return {MemberKind::SystemClass, {}, std::move(name), Library::System};
}

StoredType StoredListOf(const TypeInfo& type) {
  const TypeInfo& element = type.Element();
  // An array is named after its element, as in "System.Int32[]"; the other shapes are generic
  // classes with the element between brackets.
  if (type.List->Shape == engine::ListShape::Array) return StoredArrayOf(element);
  // The element brings its library along: for a 32-bit number this is "`1[[System.Int32, mscorlib,
  // ...]]".
  const std::string arguments = "`1[[" + StoredTypeOf(element).QualifiedName() + "]]";
  if (type.List->Shape == engine::ListShape::List)
    return SystemClass("System.Collections.Generic.List" + arguments);
  // Stack lives in another library than List, so it has to be a Class, the kind that is given with
  // its library.
  return {
      MemberKind::Class, {}, "System.Collections.Generic.Stack" + arguments, Library::Collections};
}

}  // namespace

std::string_view NameOf(Library library) {
  switch (library) {
    case Library::System:
      return "mscorlib, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
    case Library::Collections:
      return "System, Version=4.0.0.0, Culture=neutral, PublicKeyToken=b77a5c561934e089";
    case Library::Game: return "CageGrid, Version=1.0.0.0, Culture=neutral, PublicKeyToken=null";
  }
  return {};
}

std::string StoredType::QualifiedName() const { return Name + ", " + std::string(NameOf(From)); }

StoredType StoredTypeOf(const TypeInfo& type) {
  // This has to come first: flags, numbers and dates have no case below and would end in the
  // throw.
  if (const auto primitive = PrimitiveOf(type))
    return {MemberKind::Primitive, *primitive, std::string(NameOf(*primitive)), Library::System};
  switch (type.Kind) {
    case Kind::Text:
    case Kind::Literal: return {MemberKind::String, {}, "System.String", Library::System};
    case Kind::Enumeration:
    case Kind::Record: return {MemberKind::Class, {}, std::string(type.Name), Library::Game};
    // A pointer leaves no trace in the name: it is stored as what it points to.
    case Kind::Pointer: return StoredTypeOf(type.Element());
    case Kind::Optional: {
      StoredType element = StoredTypeOf(type.Element());
      // Only value types get the Nullable. An optional text stays "System.String", while an
      // optional 32-bit number becomes "System.Nullable`1[[System.Int32, ...]]".
      if (!IsValueType(type.Element())) return element;
      return SystemClass("System.Nullable`1[[" + element.QualifiedName() + "]]");
    }
    case Kind::List: return StoredListOf(type);
    case Kind::Map:
      return SystemClass("System.Collections.Generic.Dictionary`2[[" +
                         StoredTypeOf(type.Key()).QualifiedName() + "],[" +
                         StoredTypeOf(type.Element()).QualifiedName() + "]]");
    default: throw SerializationError(std::string(type.Name) + " can't be stored");
  }
}

StoredType StoredArrayOf(const TypeInfo& element) {
  StoredType type = StoredTypeOf(element);
  // The library stays that of the element, so an array of a game record is a Class from the game's
  // library too.
  type.Name += "[]";
  const bool isDate = type.Primitive == PrimitiveKind::DateTime;
  // Dates are left out here and fall through to SystemClass, as "System.DateTime[]". So do arrays
  // of arrays: the element "System.Int32[]" is a PrimitiveArray, and the whole becomes the
  // SystemClass "System.Int32[][]".
  if (type.Kind == MemberKind::Primitive && !isDate)
    type.Kind = MemberKind::PrimitiveArray;
  else if (type.Kind == MemberKind::String)
    type.Kind = MemberKind::StringArray;
  else if (type.Kind != MemberKind::Class)
    type.Kind = MemberKind::SystemClass;
  return type;
}

// An enumeration gives nothing, though a number stands behind it; whoever wants that number's kind
// asks IntegerOf.
std::optional<PrimitiveKind> PrimitiveOf(const TypeInfo& type) {
  switch (type.Kind) {
    case Kind::Boolean: return PrimitiveKind::Boolean;
    case Kind::Integer: return IntegerOf(type);
    case Kind::Real: return type.Size == 4 ? PrimitiveKind::Single : PrimitiveKind::Double;
    case Kind::DateTime: return PrimitiveKind::DateTime;
    default: return std::nullopt;
  }
}

PrimitiveKind IntegerOf(const TypeInfo& type) {
  switch (type.Size) {
    case 1: return type.IsSigned ? PrimitiveKind::SByte : PrimitiveKind::Byte;
    case 2: return type.IsSigned ? PrimitiveKind::Int16 : PrimitiveKind::UInt16;
    case 4: return type.IsSigned ? PrimitiveKind::Int32 : PrimitiveKind::UInt32;
    // Any size other than 1, 2 or 4 is taken for 8 bytes.
    default: return type.IsSigned ? PrimitiveKind::Int64 : PrimitiveKind::UInt64;
  }
}

std::string_view NameOf(PrimitiveKind primitive) {
  switch (primitive) {
    case PrimitiveKind::Boolean: return "System.Boolean";
    case PrimitiveKind::Byte: return "System.Byte";
    case PrimitiveKind::Char: return "System.Char";
    case PrimitiveKind::Decimal: return "System.Decimal";
    case PrimitiveKind::Double: return "System.Double";
    case PrimitiveKind::Int16: return "System.Int16";
    case PrimitiveKind::Int32: return "System.Int32";
    case PrimitiveKind::Int64: return "System.Int64";
    case PrimitiveKind::SByte: return "System.SByte";
    case PrimitiveKind::Single: return "System.Single";
    case PrimitiveKind::TimeSpan: return "System.TimeSpan";
    case PrimitiveKind::DateTime: return "System.DateTime";
    case PrimitiveKind::UInt16: return "System.UInt16";
    case PrimitiveKind::UInt32: return "System.UInt32";
    case PrimitiveKind::UInt64: return "System.UInt64";
  }
  return {};
}

std::size_t SizeOf(PrimitiveKind primitive) {
  switch (primitive) {
    case PrimitiveKind::Boolean:
    case PrimitiveKind::Byte:
    case PrimitiveKind::SByte: return 1;
    case PrimitiveKind::Int16:
    case PrimitiveKind::UInt16: return 2;
    case PrimitiveKind::Int32:
    case PrimitiveKind::UInt32:
    case PrimitiveKind::Single: return 4;
    case PrimitiveKind::Int64:
    case PrimitiveKind::UInt64:
    case PrimitiveKind::Double:
    case PrimitiveKind::TimeSpan:
    case PrimitiveKind::DateTime: return 8;
    case PrimitiveKind::Char:
    case PrimitiveKind::Decimal: return 0;
  }
  return 0;
}

}  // namespace core

/*
 * Turns a stream of binary object records into a graph of objects that refer to each other by
 * number. The parser makes one pass from front to back and calls itself for records that lie
 * inside others, entering each object in the graph before its contents are read. Since references
 * stay plain numbers, an object may point forward, or back to itself, and nothing has to be
 * patched later. At looks the numbers up once the parse is over. Texts, names and numbers of fixed
 * width are views into the stream, so little is copied.
 */
#include "core/storage/object_graph.h"

#include <algorithm>

#include "core/storage/storage_errors.h"
#include "core/util/little_endian.h"

namespace core {
namespace {

// Empty elements take next to no bytes, so their number is held against the size of the stream.
constexpr std::size_t FreeEmptyElements = 65'536;

}  // namespace

// Walks through the records of a stream once. Every count is held against the bytes that are left
// before it is believed.
class GraphParser {
 public:
  GraphParser(std::span<const std::uint8_t> stream, ObjectGraph& graph)
      : _stream(stream), _graph(graph), _emptyElementsLeft(FreeEmptyElements + stream.size()) {}

  void Run() {
    // Step 1: the header tells the number of the root.
    if (TakeRecordKind() != RecordKind::StreamHeader) Fail("no stream header");
    const std::int32_t root = TakeNumber();
    Take(12);  // the header's own number and the version

    // Step 2: the objects.
    bool isEmpty = true;
    // Libraries are taken before each look at the next byte, so one that stands right before the
    // end mark is not mistaken for a record. Without an end mark, Peek fails when the bytes run
    // out.
    for (TakeLibraries(); Peek() != RecordKind::MessageEnd; TakeLibraries()) {
      // The value can be dropped, because NewObject has already entered the object under its
      // number.
      TakeRecord();
      isEmpty = false;
    }

    // Step 3: a null is no object, so its stream has none.
    if (_graph._byId.contains(root))
      _graph._root = Refer(root);
    else if (isEmpty || !_graph._objects.empty())
      Fail("the root object is missing");
  }

 private:
  [[noreturn]] static void Fail(const char* reason) {
    throw SerializationError(std::string("The stream is damaged: ") + reason);
  }

  // Bytes --------------------------------------------------------------------------------------

  std::size_t Left() const { return _stream.size() - _offset; }
  std::span<const std::uint8_t> Take(std::size_t count) {
    // Compared with what is left, not added to the offset first, so a huge count cannot overflow
    // the sum.
    if (count > Left()) Fail("it ends too early");
    _offset += count;
    return _stream.subspan(_offset - count, count);
  }
  std::uint8_t TakeByte() { return Take(1)[0]; }
  std::int32_t TakeNumber() {
    return static_cast<std::int32_t>(ReadLittleEndian<std::uint32_t>(Take(4), 0));
  }
  // A number of things that take at least one byte each.
  std::size_t TakeCount() {
    const std::int32_t count = TakeNumber();
    if (count < 0 || static_cast<std::size_t>(count) > Left()) Fail("a count is out of range");
    return static_cast<std::size_t>(count);
  }
  std::span<const std::uint8_t> TakeText() {
    std::size_t length = 0;
    // The length comes in groups of seven bits, lowest first, and a set high bit says that another
    // byte follows. The bytes AC 02 give 0x2C + (2 << 7) = 44 + 256 = 300. After five bytes
    // without an end it is refused.
    for (int shift = 0; shift < 35; shift += 7) {
      const std::uint8_t byte = TakeByte();
      length |= static_cast<std::size_t>(byte & 0x7F) << shift;
      if (byte < 0x80) return Take(length);
    }
    Fail("a length is out of range");
  }
  std::string_view TakeName() {
    const auto text = TakeText();
    return {reinterpret_cast<const char*>(text.data()), text.size()};
  }

  // Leaves the offset alone. A byte that is no known kind passes here too, and is refused by the
  // default case of TakeRecord.
  RecordKind Peek() const {
    if (Left() == 0) Fail("it ends too early");
    return static_cast<RecordKind>(_stream[_offset]);
  }
  RecordKind TakeRecordKind() { return static_cast<RecordKind>(TakeByte()); }
  MemberKind TakeMemberKind() {
    const std::uint8_t kind = TakeByte();
    if (kind > static_cast<std::uint8_t>(MemberKind::PrimitiveArray)) Fail("an unknown type");
    return static_cast<MemberKind>(kind);
  }
  PrimitiveKind TakePrimitiveKind() {
    const std::uint8_t kind = TakeByte();
    if (kind < 1 || kind == 4 || kind > static_cast<std::uint8_t>(PrimitiveKind::UInt64))
      Fail("an unknown primitive type");
    return static_cast<PrimitiveKind>(kind);
  }

  // Records ------------------------------------------------------------------------------------

  // One record and all that lies inside it, as the value it stands for.
  StoredValue TakeRecord() {
    TakeLibraries();
    switch (TakeRecordKind()) {
      case RecordKind::ObjectNull:
        return {};
      case RecordKind::MemberReference:
        // Not looked up here, since the object may come later in the stream. At throws if it never
        // came.
        return Refer(TakeNumber());
      case RecordKind::MemberPrimitiveTyped:
        return TakePrimitive(TakePrimitiveKind());
      case RecordKind::BinaryObjectString: {
        const std::int32_t id = TakeNumber();
        NewObject(id, StoredObject::Form::Text).Bytes = TakeText();
        return Refer(id);
      }
      case RecordKind::ClassWithId: {
        const std::int32_t id = TakeNumber();
        // The second number is that of an object already met, whose class this one shares. That
        // object may still be in the middle of its own members, as with the nodes of a chain,
        // because TakeObject sets the class before it reads them.
        const auto example = _graph._byId.find(TakeNumber());
        if (example == _graph._byId.end() || !example->second->Class) Fail("an unknown class");
        return TakeObject(id, *example->second->Class);
      }
      case RecordKind::SystemClassWithMembersAndTypes:
        return TakeClass(false);
      case RecordKind::ClassWithMembersAndTypes:
        return TakeClass(true);
      case RecordKind::ArraySinglePrimitive: {
        // Number and count get statements of their own, because C++ leaves open in which order the
        // arguments of a call are worked out.
        const std::int32_t id = TakeNumber();
        const std::size_t count = TakeCount();
        return TakeNumbers(id, count, TakePrimitiveKind());
      }
      case RecordKind::ArraySingleObject:
      case RecordKind::ArraySingleString: {
        const std::int32_t id = TakeNumber();
        // Not held against the bytes left, because a few bytes can stand for many nulls. A
        // negative count becomes a huge one, -1 turning into 4294967295, which TakeElements then
        // fails to fill.
        return TakeElements(id, static_cast<std::uint32_t>(TakeNumber()));
      }
      case RecordKind::BinaryArray:
        return TakeArray();
      default:
        Fail("an unknown record");
    }
  }

  // Libraries may stand in front of any record.
  void TakeLibraries() {
    while (Peek() == RecordKind::BinaryLibrary) {
      Take(1);
      const std::int32_t id = TakeNumber();
      _libraries[id] = TakeName();
    }
  }

  // The number is widened without its sign, and At casts it back: -1 is kept as 4294967295 and
  // found as -1 again.
  static StoredValue Refer(std::int32_t id) {
    return {StoredValue::Form::Reference, {}, static_cast<std::uint32_t>(id)};
  }
  StoredObject& NewObject(std::int32_t id, StoredObject::Form form) {
    // A deque does not move its elements when it grows at the end, so the pointers in _byId and
    // the references held by callers last while nested objects are added.
    StoredObject& object = _graph._objects.emplace_back();
    object.Is = form;
    if (!_graph._byId.emplace(id, &object).second) Fail("two objects have the same number");
    return object;
  }

  StoredValue TakePrimitive(PrimitiveKind kind) {
    StoredValue value{StoredValue::Form::Primitive, kind, 0};
    // Decimals and chars are only stepped over to keep the offset right; their Bits stay 0.
    if (kind == PrimitiveKind::Decimal) {
      TakeText();
    } else if (kind == PrimitiveKind::Char) {
      // Its first byte tells how many follow.
      const std::uint8_t first = TakeByte();
      Take(first < 0xC0 ? 0 : first < 0xE0 ? 1 : 2);
    } else {
      const auto bytes = Take(SizeOf(kind));
      // The lowest byte comes first in the stream, so the loop runs from the last one: 34 12
      // becomes 0x12, then 0x1234.
      for (std::size_t i = bytes.size(); i-- > 0;) value.Bits = value.Bits << 8 | bytes[i];
    }
    return value;
  }

  StoredValue TakeClass(bool hasLibrary) {
    const std::int32_t id = TakeNumber();
    // Stays in place while classes nested in the members are added, so objects can keep a pointer
    // to it.
    StoredClass& type = _graph._classes.emplace_back();
    type.Name = TakeName();
    const std::size_t count = TakeCount();
    for (std::size_t i = 0; i < count; ++i) type.Members.push_back(TakeName());
    for (std::size_t i = 0; i < count; ++i) type.Kinds.push_back(TakeMemberKind());
    // Gets one entry for each member, primitive or not, so that one index fits Members, Kinds and
    // Primitives alike. The details follow only after all the kinds, hence the separate loop.
    for (const MemberKind kind : type.Kinds) type.Primitives.push_back(TakeDetails(kind));
    if (hasLibrary) type.Library = LibraryOf(TakeNumber());
    return TakeObject(id, type);
  }
  // What a type leaves open; only the kind of a primitive matters here.
  PrimitiveKind TakeDetails(MemberKind kind) {
    if (kind == MemberKind::Primitive || kind == MemberKind::PrimitiveArray)
      return TakePrimitiveKind();
    if (kind == MemberKind::SystemClass || kind == MemberKind::Class) TakeName();
    if (kind == MemberKind::Class) TakeNumber();
    return {};
  }
  std::string_view LibraryOf(std::int32_t id) const {
    const auto library = _libraries.find(id);
    if (library == _libraries.end()) Fail("an unknown library");
    return library->second;
  }

  StoredValue TakeObject(std::int32_t id, const StoredClass& type) {
    const Level level(*this);
    StoredObject& object = NewObject(id, StoredObject::Form::Object);
    object.Class = &type;
    // A primitive member is bare bytes without a record kind in front, as its class has told the
    // type. Each member adds exactly one value, which Find relies on.
    for (std::size_t i = 0; i < type.Members.size(); ++i)
      object.Values.push_back(type.Kinds[i] == MemberKind::Primitive
                                  ? TakePrimitive(type.Primitives[i])
                                  : TakeRecord());
    return Refer(id);
  }

  // Arrays -------------------------------------------------------------------------------------

  StoredValue TakeArray() {
    const std::int32_t id = TakeNumber();
    const std::uint8_t kind = TakeByte();
    if (kind > static_cast<std::uint8_t>(ArrayKind::RectangularOffset)) Fail("an unknown array");
    const std::size_t dimensions = TakeCount();
    if (dimensions < 1 || dimensions > 32) Fail("an array of too many dimensions");
    std::uint64_t count = 1;
    for (std::size_t i = 0; i < dimensions; ++i) {
      const std::int32_t length = TakeNumber();
      if (length < 0) Fail("a count is out of range");
      // Both factors are below 2^32, so the product fits 64 bits, and the cap keeps it so for the
      // next round. Lengths 3 and 4 give 12; 65536 times 65536 is cut to 4294967295 instead of
      // wrapping round to something small later.
      count = std::min<std::uint64_t>(count * static_cast<std::uint64_t>(length), UINT32_MAX);
    }
    // These kinds carry one more number of four bytes for each dimension, which must be passed to
    // reach the element type.
    if (kind >= static_cast<std::uint8_t>(ArrayKind::SingleOffset)) Take(4 * dimensions);
    const MemberKind element = TakeMemberKind();
    const PrimitiveKind primitive = TakeDetails(element);
    const StoredValue array = element == MemberKind::Primitive ? TakeNumbers(id, count, primitive)
                                                               : TakeElements(id, count);
    // Must come after the elements, as only then is the number in _byId. An array of 2 by 3 is
    // kept as six values in a row, and this mark lets the list reader refuse it.
    _graph._byId[id]->IsFlat = dimensions == 1;
    return array;
  }

  StoredValue TakeNumbers(std::int32_t id, std::size_t count, PrimitiveKind primitive) {
    StoredObject& array = NewObject(id, StoredObject::Form::Numbers);
    array.Primitive = primitive;
    if (const std::size_t size = SizeOf(primitive)) {
      array.Bytes = Take(count * size);
    } else {
      // Without a fixed width the elements must be walked one by one, and Bytes stays empty. Each
      // takes at least a byte, so a false count runs into the end of the stream.
      for (std::size_t i = 0; i < count; ++i) TakePrimitive(primitive);
    }
    return Refer(id);
  }

  StoredValue TakeElements(std::int32_t id, std::size_t count) {
    const Level level(*this);
    StoredObject& array = NewObject(id, StoredObject::Form::Array);
    // The array grows as its elements are met and is never reserved by the count. One null run may
    // fill many places: with a count of 5, one record and a run of 4 are enough.
    while (array.Values.size() < count) {
      const std::size_t missing = count - array.Values.size();
      if (Peek() == RecordKind::ObjectNullMultiple256) {
        Take(1);
        SkipElements(array, TakeByte(), missing);
      } else if (Peek() == RecordKind::ObjectNullMultiple) {
        Take(1);
        SkipElements(array, static_cast<std::uint32_t>(TakeNumber()), missing);
      } else {
        array.Values.push_back(TakeRecord());
      }
    }
    return Refer(id);
  }
  void SkipElements(StoredObject& array, std::size_t count, std::size_t missing) {
    // A run may not go past the array's end. The allowance is shared by all arrays of the stream:
    // 1000 bytes allow 65536 + 1000 = 66536 such elements together.
    if (count < 1 || count > missing || count > _emptyElementsLeft) Fail("a count is out of range");
    _emptyElementsLeft -= count;
    // The new values are nulls by default.
    array.Values.resize(array.Values.size() + count);
  }

  // Counts how deep objects lie inside each other.
  struct Level {
    explicit Level(GraphParser& parser) : Parser(parser) {
      if (++Parser._level > DeepestLevel) Fail("objects are nested too deeply");
    }
    ~Level() { --Parser._level; }
    // A copy would count the level down twice.
    Level(const Level&) = delete;
    GraphParser& Parser;
  };

  std::span<const std::uint8_t> _stream;
  // Moved by Take alone and never past the end, so Left cannot wrap below zero.
  std::size_t _offset = 0;
  ObjectGraph& _graph;
  std::unordered_map<std::int32_t, std::string_view> _libraries;
  std::size_t _emptyElementsLeft;
  int _level = 0;
};

const StoredValue* StoredObject::Find(std::string_view member) const {
  if (!Class) return nullptr;
  const auto found = std::ranges::find(Class->Members, member);
  // The place in Members is also the place in Values. If a name occurs twice, the first one
  // counts.
  return found == Class->Members.end() ? nullptr : &Values[found - Class->Members.begin()];
}

ObjectGraph::ObjectGraph(std::span<const std::uint8_t> stream) { GraphParser(stream, *this).Run(); }

const StoredObject& ObjectGraph::At(const StoredValue& reference) const {
  // Only Bits is looked at, so the caller has to know that the value is a reference; the bits of a
  // primitive would be taken for a number.
  const auto found = _byId.find(static_cast<std::int32_t>(reference.Bits));
  if (found == _byId.end()) throw SerializationError("The stream refers to an object it lacks");
  return *found->second;
}

}  // namespace core

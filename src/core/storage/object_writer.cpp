/*
 * Serializes a described value into the binary object format, breadth first. WriteRoot writes a
 * simple root at once or queues it; the loop in Write then takes the queued objects in order,
 * while their members append further ones. The bytes, the counter of numbers, the known classes
 * and the shared objects belong to one Writer and must stay in step, since a reader matches
 * objects by number. Which libraries were named is known only when the queue has run dry, so
 * Assemble puts them in front of the finished objects at the end.
 */
#include "core/storage/object_writer.h"

#include <cstring>
#include <map>
#include <unordered_map>

#include "core/storage/storage_errors.h"
#include "core/storage/stored_type.h"
#include "core/util/little_endian.h"

namespace core {
namespace {

using engine::FieldInfo;
using engine::Kind;
using engine::TypeInfo;

// The header names this number as the root, so the first number that NextId gives out has to go to
// the root object. WriteRoot must take it before anything asks for a library's number.
constexpr int RootId = 1;

struct Member {
  std::string Name;
  StoredType Type;
};
struct Class {
  StoredType Type;
  std::vector<Member> Members;
};

// A dictionary is stored as a record that holds an array of pairs.
StoredType PairOf(const TypeInfo& map) {
  return {MemberKind::SystemClass,
          {},
          "System.Collections.Generic.KeyValuePair`2[[" + StoredTypeOf(map.Key()).QualifiedName() +
              "],[" + StoredTypeOf(map.Element()).QualifiedName() + "]]",
          Library::System};
}

// Objects are written one after another: each names the objects it holds by number, and those wait
// in a queue for their turn.
class Writer {
 public:
  engine::Bytes Write(const void* value, const TypeInfo& type) {
    WriteRoot(const_cast<void*>(value), type);  // the accessors serve readers and writers alike
    // Goes by index and copies the entry, because writing an object may push to _queue and so move
    // its elements. _level has to be set before the object is written: Enqueue derives the level
    // of what it holds from it.
    for (std::size_t next = 0; next < _queue.size(); ++next) {
      const Waiting object = _queue[next];
      _level = object.Level;
      WriteQueued(object);
    }
    return Assemble();
  }

 private:
  // What a list or a map in the queue is written as: itself, or the array inside it.
  enum class Form { Whole, Contents };
  // Value is borrowed, so the objects must live until the queue has been worked off. Level counts
  // from 1 for an object queued by the root.
  struct Waiting {
    void* Value;
    const TypeInfo* Type;
    int Id;
    int Level;
    Form As;
  };

  // Header, the libraries that classes named, the objects, the end.
  engine::Bytes Assemble() {
    // The finished objects are set aside, so that the header and the libraries can go through the
    // same Put functions into an empty _out.
    engine::Bytes objects = std::move(_out);
    _out.clear();
    _out.reserve(objects.size() + 256);
    Put(RecordKind::StreamHeader);
    for (const int number : {RootId, -1, 1, 0}) Put(number);
    for (const auto& [library, id] : _libraries) {
      Put(RecordKind::BinaryLibrary);
      Put(id);
      Put(NameOf(library));
    }
    _out.insert(_out.end(), objects.begin(), objects.end());
    Put(RecordKind::MessageEnd);
    return std::move(_out);
  }

  void Put(std::uint8_t byte) { _out.push_back(byte); }
  // The argument's type decides the width: an int takes four bytes, a std::uint8_t one. Dropping a
  // cast at a call would change the layout of the stream.
  void Put(int number) { AppendLittleEndian(_out, static_cast<std::uint32_t>(number)); }
  // The length goes first, seven bits to a byte and the lowest first; a set high bit says that
  // another byte follows. A length of 300 becomes AC 02: 300 | 0x80 cut to a byte is AC, and 300
  // >> 7 leaves 2.
  void Put(std::string_view text) {
    std::size_t length = text.size();
    for (; length > 0x7F; length >>= 7) Put(static_cast<std::uint8_t>(length | 0x80));
    Put(static_cast<std::uint8_t>(length));
    _out.insert(_out.end(), text.begin(), text.end());
  }
  template <class Enum>
  requires std::is_enum_v<Enum>
  void Put(Enum value) { Put(static_cast<std::uint8_t>(value)); }

  int NextId() { return ++_lastId; }
  // Libraries draw on the same counter as objects, so their numbers can't collide. A library gets
  // its number when a class first names it.
  int IdOf(Library library) {
    const auto [entry, isNew] = _libraries.try_emplace(library, 0);
    if (isNew) entry->second = NextId();
    return entry->second;
  }

  // A value on its own becomes an object, so that a reader finds it by the root's number.
  void WriteRoot(void* value, const TypeInfo& type) {
    if (type.Kind == Kind::Optional) {
      void* inner = type.Optional->Get(value);
      return inner ? WriteRoot(inner, type.Element()) : Put(RecordKind::ObjectNull);
    }
    if (type.Kind == Kind::Pointer) {
      // No reference is written for the target: it is the first in the queue and so has number 1,
      // which the header already names.
      if (EnqueueTarget(value, type) == 0) Put(RecordKind::ObjectNull);
      return;
    }
    if (type.Kind == Kind::Text || type.Kind == Kind::Literal) return WriteText(value, type);
    if (type.Kind == Kind::Enumeration) return WriteEnumeration(value, type, NextId());
    if (type.Kind == Kind::DateTime) return WriteDateAlone(*static_cast<engine::DateTime*>(value));
    const StoredType stored = StoredTypeOf(type);
    // A bare number has no number of its own to be found by, so it is wrapped in an object with
    // the single member m_value.
    if (stored.Kind == MemberKind::Primitive) {
      BeginClass(NextId(), &type, [&] { return Class{stored, {{"m_value", stored}}}; });
      return WriteNumber(value, type);
    }
    Enqueue(value, type, Form::Whole);
  }

  // A date at the root is an object with two members of eight bytes: the plain ticks, then the
  // ticks merged with the kind. Its address can serve as the key of the class, since this runs at
  // most once for a Writer. Dates inside other objects are written by WriteNumber, as the merged
  // value alone.
  void WriteDateAlone(const engine::DateTime& time) {
    BeginClass(NextId(), &time, [] {
      return Class{StoredTypeOf(engine::TypeOf<engine::DateTime>()),
                   {{"ticks", StoredTypeOf(engine::TypeOf<std::int64_t>())},
                    {"dateData", StoredTypeOf(engine::TypeOf<std::uint64_t>())}}};
    });
    AppendLittleEndian(_out, static_cast<std::uint64_t>(time.Ticks));
    AppendLittleEndian(_out, BitsOf(time));
  }

  // Gives the object its number now, though its bytes come later, so the caller can write a
  // reference at once. The check looks at the holder's level: an object at the deepest level can
  // still be written, but can't queue another.
  int Enqueue(void* value, const TypeInfo& type, Form form) {
    if (_level >= DeepestLevel) throw SerializationError("objects are nested too deeply");
    _queue.push_back({value, &type, NextId(), _level + 1, form});
    return _lastId;
  }
  void WriteReference(int id) {
    Put(RecordKind::MemberReference);
    Put(id);
  }

  // What is neither a record nor a map is taken for a list. An array goes out directly; other
  // lists and maps take two turns, first as the object itself, then with Form::Contents as the
  // array inside it.
  void WriteQueued(const Waiting& object) {
    const TypeInfo& type = *object.Type;
    if (type.Kind == Kind::Record) return WriteRecord(object.Value, type, object.Id);
    if (type.Kind == Kind::Map)
      return object.As == Form::Whole ? WriteMap(object) : WritePairs(object);
    if (type.List->Shape == engine::ListShape::Array || object.As == Form::Contents)
      return WriteArray(object);
    WriteCollection(object);
  }

  // Classes ------------------------------------------------------------------------------------

  // Opens an object; the values of its members follow. Names and types are written only with the
  // first object of a class, so they are asked for only then.
  template <class Describe>
  void BeginClass(int id, const void* key, Describe describe) {
    // The number of the first object is kept as the name of its class, even if it is negative. If
    // the first Cell has number -5, the next one writes only ClassWithId, -6 and -5 before its
    // values. A key must therefore stand for one set of members only.
    const auto [known, isNew] = _classes.try_emplace(key, id);
    if (!isNew) {
      Put(RecordKind::ClassWithId);
      Put(id);
      Put(known->second);
      return;
    }
    const auto& [type, members] = describe();
    const bool isSystem = type.From == Library::System;
    Put(isSystem ? RecordKind::SystemClassWithMembersAndTypes
                 : RecordKind::ClassWithMembersAndTypes);
    Put(id);
    Put(std::string_view(type.Name));
    Put(static_cast<int>(members.size()));
    // Three separate runs: all names, then all kinds, then the details of those kinds that need
    // them. They can't be merged into one loop without changing the format.
    for (const Member& member : members) Put(std::string_view(member.Name));
    for (const Member& member : members) Put(member.Type.Kind);
    for (const Member& member : members) PutDetails(member.Type);
    // May give the library its number here, after this object's own number was taken.
    if (!isSystem) Put(IdOf(type.From));
  }

  // What the kind of a member leaves open.
  void PutDetails(const StoredType& type) {
    if (type.Kind == MemberKind::Primitive || type.Kind == MemberKind::PrimitiveArray)
      Put(type.Primitive);
    if (type.Kind == MemberKind::SystemClass || type.Kind == MemberKind::Class)
      Put(std::string_view(type.Name));
    if (type.Kind == MemberKind::Class) Put(IdOf(type.From));
  }

  void WriteRecord(void* record, const TypeInfo& type, int id) {
    BeginClass(id, &type, [&] {
      Class described{StoredTypeOf(type), {}};
      ListFields(type, type, record, described.Members);
      return described;
    });
    WriteFields(record, type);
  }
  // Values carry no names, so this must visit the fields in the same order as ListFields, bases
  // first, and leave out the same references. Otherwise values would end up under the wrong
  // members.
  void WriteFields(void* record, const TypeInfo& type) {
    if (type.Base) WriteFields(type.ToBase(record), *type.Base);
    for (const FieldInfo& field : type.Fields)
      if (field.Type().Kind != Kind::Reference) WriteMember(field.Address(record), field.Type());
  }
  // The fields of `part` and its bases, as they are called in a record of the type `whole`.
  static void ListFields(const TypeInfo& whole, const TypeInfo& part, void* record,
                         std::vector<Member>& members) {
    if (part.Base) ListFields(whole, *part.Base, record, members);
    for (const FieldInfo& field : part.Fields) {
      if (field.Type().Kind == Kind::Reference) continue;
      void* owner = record;
      // The name is looked up from the whole record; if that leads to another field, this one is
      // hidden. A record Leaf whose Name hides that of its base Node lists "Node+Name" first and
      // then its own "Name".
      const bool isHidden = whole.FindField(field.Name, owner) != &field;
      members.push_back({(isHidden ? std::string(part.Name) + "+" : "") + std::string(field.Name),
                         StoredTypeOf(field.Type())});
    }
  }

  // An enumeration is an object with the one member value__, an integer of its underlying type.
  // The root passes a positive number, an enumeration inside an owner a negative one.
  void WriteEnumeration(void* value, const TypeInfo& type, int id) {
    BeginClass(id, &type, [&] {
      const StoredType number{MemberKind::Primitive, IntegerOf(type), {}, Library::System};
      return Class{StoredTypeOf(type), {{"value__", number}}};
    });
    WriteNumber(value, type);
  }

  // Lists and maps -----------------------------------------------------------------------------

  void WriteCollection(const Waiting& object) {
    const TypeInfo& type = *object.Type;
    BeginClass(object.Id, &type, [&] {
      const StoredType number = StoredTypeOf(engine::TypeOf<int>());
      const bool isStack = type.List->Shape == engine::ListShape::Stack;
      return Class{StoredTypeOf(type),
                   {{isStack ? "_array" : "_items", StoredArrayOf(type.Element())},
                    {"_size", number},
                    {"_version", number}}};
    });
    // The array is only numbered here and written on a later turn, one level deeper. So a list at
    // level 1 has its array at level 2 and the records in it, unless they are values, at level 3.
    WriteReference(Enqueue(object.Value, type, Form::Contents));
    Put(static_cast<int>(type.List->Count(object.Value)));
    Put(0);
  }

  void WriteArray(const Waiting& object) {
    const TypeInfo& element = object.Type->Element();
    const std::size_t count = object.Type->List->Count(object.Value);
    // Three layouts: primitives follow the head as bare values, texts need no element type, and
    // everything else names its type in the head. An empty array still gets its head, with a count
    // of 0.
    if (const auto primitive = PrimitiveOf(element)) {
      BeginArray(RecordKind::ArraySinglePrimitive, object.Id, count);
      Put(*primitive);
      return WriteNumbers(object, count);
    }
    const StoredType stored = StoredTypeOf(element);
    if (stored.Kind == MemberKind::String)
      BeginArray(RecordKind::ArraySingleString, object.Id, count);
    else
      BeginTypedArray(object.Id, count, stored);
    for (std::size_t i = 0; i < count; ++i)
      WriteMember(object.Type->List->At(object.Value, i), element);
  }
  // Saved levels are numbers for the most part, so these are written without a look at each one.
  void WriteNumbers(const Waiting& array, std::size_t count) {
    const TypeInfo& element = array.Type->Element();
    const auto at = [&](std::size_t i) { return array.Type->List->At(array.Value, i); };
    // A date can't be copied as it lies in memory, since its ticks and its kind are merged first.
    if (element.Kind == Kind::DateTime) {
      for (std::size_t i = 0; i < count; ++i) WriteNumber(at(i), element);
      return;
    }
    // _out grows once for the whole array, and each number is put at its place: three numbers of
    // four bytes behind 10 bytes land at 10, 14 and 18.
    WithNumberOf(element.Size, [&](auto number) {
      std::size_t place = _out.size();
      _out.resize(place + count * sizeof number);
      for (std::size_t i = 0; i < count; ++i, place += sizeof number) {
        // The number's type is chosen by size alone while the element may be a float, so the bits
        // are copied and not converted.
        std::memcpy(&number, at(i), sizeof number);
        WriteLittleEndian(_out, place, number);
      }
    });
  }
  void BeginArray(RecordKind kind, int id, std::size_t count) {
    Put(kind);
    Put(id);
    Put(static_cast<int>(count));
  }
  void BeginTypedArray(int id, std::size_t count, const StoredType& element) {
    Put(RecordKind::BinaryArray);
    Put(id);
    // The brackets at the end of the element's stored name are what tells an array of arrays from
    // a plain one.
    Put(element.Name.ends_with("[]") ? ArrayKind::Jagged : ArrayKind::Single);
    Put(1);  // one dimension
    Put(static_cast<int>(count));
    Put(element.Kind);
    PutDetails(element);
  }

  // The values follow in the order of the four members described below: version, comparer, count,
  // pairs. An empty map still refers to an array of pairs, which then has length 0.
  void WriteMap(const Waiting& object) {
    const TypeInfo& type = *object.Type;
    const auto comparer = [&](const char* name) {
      const std::string key = StoredTypeOf(type.Key()).QualifiedName();
      return StoredType{MemberKind::SystemClass,
                        {},
                        std::string("System.Collections.Generic.") + name + "`1[[" + key + "]]",
                        Library::System};
    };
    BeginClass(object.Id, &type, [&] {
      const StoredType number = StoredTypeOf(engine::TypeOf<int>());
      StoredType pairs = PairOf(type);
      pairs.Name += "[]";
      return Class{StoredTypeOf(type),
                   {{"Version", number},
                    {"Comparer", comparer("IEqualityComparer")},
                    {"HashSize", number},
                    {"KeyValuePairs", pairs}}};
    });
    Put(0);
    // The comparer is an object without members, written in place. The address of the Key member
    // is its class key, because &type already stands for the map.
    BeginClass(NextId(), &type.Key, [&] { return Class{comparer("ObjectEqualityComparer"), {}}; });
    Put(static_cast<int>(type.Map->Count(object.Value)));
    WriteReference(Enqueue(object.Value, type, Form::Contents));
  }

  void WritePairs(const Waiting& object) {
    BeginTypedArray(object.Id, object.Type->Map->Count(object.Value), PairOf(*object.Type));
    // The callback captures nothing, so the writer and the map's type reach it through this
    // context.
    struct Context {
      Writer& Out;
      const TypeInfo& Type;
    } context{*this, *object.Type};
    object.Type->Map->ForEach(
        object.Value,
        [](void* data, const void* key, void* value) {
          auto& [out, type] = *static_cast<Context*>(data);
          out.WritePair(type, const_cast<void*>(key), value);
        },
        &context);
  }
  void WritePair(const TypeInfo& map, void* key, void* value) {
    // A pair lies inside the array, hence the negative number. Its class key is map.Map, apart
    // from the keys of the map and of its comparer.
    BeginClass(-NextId(), map.Map, [&] {
      return Class{PairOf(map),
                   {{"key", StoredTypeOf(map.Key())}, {"value", StoredTypeOf(map.Element())}}};
    });
    WriteMember(key, map.Key());
    WriteMember(value, map.Element());
  }

  // Members and elements -----------------------------------------------------------------------

  void WriteMember(void* value, const TypeInfo& type) {
    switch (type.Kind) {
      case Kind::Text:
      case Kind::Literal:
        return WriteText(value, type);
      case Kind::Enumeration:
        return WriteEnumeration(value, type, -NextId());
      case Kind::Optional:
        return WriteOptional(value, type);
      case Kind::Pointer: {
        const int id = EnqueueTarget(value, type);
        return id == 0 ? Put(RecordKind::ObjectNull) : WriteReference(id);
      }
      case Kind::Record:
        // A value lies inside its owner and has a number that nobody refers to.
        if (type.IsValue) return WriteRecord(value, type, -NextId());
        return WriteReference(Enqueue(value, type, Form::Whole));
      case Kind::List:
      case Kind::Map:
        return WriteReference(Enqueue(value, type, Form::Whole));
      default:
        // A number goes out bare, without a record kind, as the description of the class has
        // already told its type.
        return WriteNumber(value, type);
    }
  }

  // A text is written where it is met and never queued. Equal texts are not joined: each is
  // written in full under a number of its own.
  void WriteText(void* value, const TypeInfo& type) {
    Put(RecordKind::BinaryObjectString);
    Put(NextId());
    if (type.Kind == Kind::Literal)
      Put(std::string_view(type.Literal->ToText(value)));
    else
      Put(std::string_view(*static_cast<std::string*>(value)));
  }

  void WriteOptional(void* value, const TypeInfo& type) {
    void* inner = type.Optional->Get(value);
    if (!inner) return Put(RecordKind::ObjectNull);
    // An empty optional leaves a record, ObjectNull, in this place, so a number that is present
    // needs a record kind and its type in front of it as well.
    if (const auto primitive = PrimitiveOf(type.Element())) {
      Put(RecordKind::MemberPrimitiveTyped);
      Put(*primitive);
    }
    WriteMember(inner, type.Element());
  }

  // The number of the object behind a pointer; 0 where there is none.
  int EnqueueTarget(void* value, const TypeInfo& type) {
    void* object = const_cast<void*>(type.Pointer->Get(value));
    if (!object) return 0;
    // The object is written as the type it really has, so a derived record behind a pointer to its
    // base keeps its own fields.
    const TypeInfo* dynamic = type.Pointer->DynamicType(value);
    if (!dynamic)
      throw SerializationError("an object in place of a " + std::string(type.Element().Name) +
                               " is of a type that is not registered");
    if (!type.Pointer->IsShared) return Enqueue(object, *dynamic, Form::Whole);
    // The second pointer to an object gets the number of the first, even while that object still
    // waits, so a ring of shared pointers ends here. The type belongs to the key because an object
    // and its first member can have the same address.
    const auto [known, isNew] = _shared.try_emplace({object, dynamic}, 0);
    if (isNew) known->second = Enqueue(object, *dynamic, Form::Whole);
    return known->second;
  }

  void WriteNumber(const void* value, const TypeInfo& type) {
    if (type.Kind == Kind::DateTime)
      return AppendLittleEndian(_out, BitsOf(*static_cast<const engine::DateTime*>(value)));
    WithNumberOf(type.Size, [&](auto number) {
      std::memcpy(&number, value, sizeof number);
      AppendLittleEndian(_out, number);
    });
  }
  // The two highest bits tell what the time is counted in.
  static std::uint64_t BitsOf(const engine::DateTime& time) {
    // Ticks of 5 with a kind of 1 give 0x4000000000000005. The ticks must not be negative and must
    // stay below 2^62, or they would run into the bits of the kind.
    return static_cast<std::uint64_t>(time.Ticks) | static_cast<std::uint64_t>(time.Kind) << 62;
  }

  engine::Bytes _out;
  std::vector<Waiting> _queue;
  int _lastId = 0;
  // The level of the object being written, 0 while the root is.
  int _level = 0;
  std::map<Library, int> _libraries;
  std::unordered_map<const void*, int> _classes;  // the first object of each class
  std::map<std::pair<const void*, const TypeInfo*>, int> _shared;
};

}  // namespace

// Each call needs a fresh Writer: numbers must start at 1, and Assemble gives the buffer away.
engine::Bytes WriteObject(const void* value, const engine::TypeInfo& type) {
  return Writer().Write(value, type);
}

}  // namespace core

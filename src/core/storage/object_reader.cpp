#include "core/storage/object_reader.h"

#include <cstring>

#include "core/storage/object_graph.h"
#include "core/storage/storage_errors.h"
#include "core/util/little_endian.h"

namespace core {
namespace {

using engine::FieldInfo;
using engine::Kind;
using engine::TypeInfo;

// "Sudoku.Game.Outer+Inner" -> "Inner"
std::string_view LastPart(std::string_view name) {
  return name.substr(name.find_last_of(".+") + 1);
}

// The field behind a property is stored as "<EditEnabled>k__BackingField".
bool IsNameOf(std::string_view field, std::string_view stored) {
  constexpr std::string_view ending = ">k__BackingField";
  if (stored.starts_with('<') && stored.ends_with(ending))
    stored = stored.substr(1, stored.size() - ending.size() - 1);
  return stored == field;
}

// Fills our types from the objects of a stream. Whatever a member or element needs is built at the
// moment it is met, so the levels of the data are levels of calls here.
class Reader {
 public:
  Reader(const engine::Bytes& stream, const TypeBinder& binder)
      : _graph(stream), _binder(binder), _allowance(LeastAllowance + 64 * stream.size()) {}

  void ReadRoot(void* value, const TypeInfo& type) {
    const StoredValue root = _graph.Root();
    if (root.Is == StoredValue::Form::Null && type.Kind == Kind::Record) Refuse("null", type);
    if (root.Is == StoredValue::Form::Reference && type.Kind == Kind::Enumeration) {
      const StoredClass* stored = _graph.At(root).Class;
      if (stored && LastPart(stored->Name) != type.Name) Refuse(stored->Name, type);
    }
    Read(root, value, type);
    for (const auto& [record, of] : _finished) of->OnDeserialized(record);
  }

 private:
  // A small stream can refer to one big object many times. All that is looked at and built together
  // may cost this much, and 64 times the size of the stream.
  static constexpr std::size_t LeastAllowance = 1 << 20;
  void Spend(std::size_t cost) {
    if (cost > _allowance) throw SerializationError("The stream repeats its objects too often");
    _allowance -= cost;
  }

  const StoredObject& Visit(const StoredValue& reference) {
    const StoredObject& object = _graph.At(reference);
    Spend(object.Values.size());
    return object;
  }

  [[noreturn]] static void Refuse(std::string_view stored, const TypeInfo& type) {
    throw WrongTypeError("The stream holds " + std::string(stored) + " where " +
                         std::string(type.Name) + " is expected");
  }
  [[noreturn]] static void Refuse(const StoredObject& object, const TypeInfo& type) {
    if (object.Class) Refuse(object.Class->Name, type);
    Refuse(object.Is == StoredObject::Form::Text ? "a text" : "an array", type);
  }

  void Read(const StoredValue& stored, void* value, const TypeInfo& type) {
    if (type.Kind == Kind::Reference) return;
    if (stored.Is == StoredValue::Form::Null) return ReadNull(value, type);
    if (type.Kind == Kind::Optional)
      return Read(stored, type.Optional->Make(value), type.Element());
    if (stored.Is == StoredValue::Form::Primitive) return ReadPrimitive(stored, value, type);

    const Level level(*this, type);
    const StoredObject& object = Visit(stored);
    switch (type.Kind) {
      case Kind::Text:
      case Kind::Literal:
        return ReadText(object, value, type);
      case Kind::Enumeration:
        return ReadEnumeration(object, value, type);
      case Kind::List:
        return ReadList(object, value, type);
      case Kind::Map:
        return ReadMap(object, value, type);
      case Kind::Pointer:
        return ReadPointer(object, value, type);
      case Kind::Record:
        if (!TypeOf(object, type).IsA(type)) Refuse(object, type);
        return ReadRecord(object, value, type);
      default:
        return ReadBoxed(object, value, type);
    }
  }

  // Counts how deep objects lie inside each other, as the writer does: values are part of theirs.
  struct Level {
    Level(Reader& reader, const TypeInfo& type)
        : Count(reader._level),
          Step(!type.IsValue && (type.Kind == Kind::Record || type.Kind == Kind::Pointer ||
                                 type.Kind == Kind::List || type.Kind == Kind::Map)) {
      if (Count + Step > DeepestLevel)
        throw SerializationError("The stream nests its objects too deeply");
      Count += Step;
    }
    ~Level() { Count -= Step; }
    int& Count;
    const int Step;
  };

  // Types of ours that know no null become empty; a record keeps what it holds.
  static void ReadNull(void* value, const TypeInfo& type) {
    switch (type.Kind) {
      case Kind::Text:
        static_cast<std::string*>(value)->clear();
        break;
      case Kind::Optional:
        type.Optional->Reset(value);
        break;
      case Kind::Pointer:
        type.Pointer->Reset(value);
        break;
      case Kind::List:
        type.List->Resize(value, 0);
        break;
      case Kind::Map:
        type.Map->Clear(value);
        break;
      case Kind::Record:
        if (type.IsValue) Refuse("null", type);
        break;
      default:
        Refuse("null", type);
    }
  }

  // Numbers and texts --------------------------------------------------------------------------

  static void ReadPrimitive(const StoredValue& stored, void* value, const TypeInfo& type) {
    if (PrimitiveOf(type) != stored.Primitive) Refuse(NameOf(stored.Primitive), type);
    SetNumber(value, type, stored.Bits);
  }

  // Sets a number of a type from the bytes that a stream has for it.
  static void SetNumber(void* value, const TypeInfo& type, std::uint64_t bits) {
    if (type.Kind == Kind::Boolean) {
      *static_cast<bool*>(value) = bits != 0;
    } else if (type.Kind == Kind::DateTime) {
      *static_cast<engine::DateTime*>(value) = ToDate(bits);
    } else {
      WithNumberOf(type.Size, [&](auto number) {
        number = static_cast<decltype(number)>(bits);
        std::memcpy(value, &number, sizeof number);
      });
    }
  }

  // The two highest bits tell what the time is counted in; the last of the four is a local time in
  // the hour that the end of summer time doubles.
  static engine::DateTime ToDate(std::uint64_t bits) {
    constexpr engine::DateTimeKind kinds[] = {
        engine::DateTimeKind::Unspecified, engine::DateTimeKind::Utc, engine::DateTimeKind::Local,
        engine::DateTimeKind::Local};
    const std::uint64_t ticks = bits & ~(std::uint64_t{3} << 62);
    if (ticks > engine::DateTime::LastTick)
      throw SerializationError("The stream holds a date out of range");
    return {static_cast<std::int64_t>(ticks), kinds[bits >> 62]};
  }

  // A number on its own is an object with one member.
  static void ReadBoxed(const StoredObject& object, void* value, const TypeInfo& type) {
    const bool isDate = type.Kind == Kind::DateTime;
    const StoredValue* number = object.Find(isDate ? "dateData" : "m_value");
    if (!number || number->Is != StoredValue::Form::Primitive) Refuse(object, type);
    if (isDate)
      SetNumber(value, type, number->Bits);
    else
      ReadPrimitive(*number, value, type);
  }

  void ReadText(const StoredObject& object, void* value, const TypeInfo& type) {
    if (object.Is != StoredObject::Form::Text) Refuse(object, type);
    Spend(object.Bytes.size());
    if (type.Kind == Kind::Text)
      *static_cast<std::string*>(value) = object.Text();
    else if (!type.Literal->Parse(value, object.Text()))
      Refuse("another text", type);
  }

  static void ReadEnumeration(const StoredObject& object, void* value, const TypeInfo& type) {
    const StoredValue* number = object.Find("value__");
    if (!number || number->Is != StoredValue::Form::Primitive) Refuse(object, type);
    if (!type.SetInteger(value, ToInteger(*number))) Refuse("a number too large", type);
  }
  static std::int64_t ToInteger(const StoredValue& number) {
    switch (number.Primitive) {
      case PrimitiveKind::SByte:
        return static_cast<std::int8_t>(number.Bits);
      case PrimitiveKind::Int16:
        return static_cast<std::int16_t>(number.Bits);
      case PrimitiveKind::Int32:
        return static_cast<std::int32_t>(number.Bits);
      default:
        return static_cast<std::int64_t>(number.Bits);
    }
  }

  // Lists and maps -----------------------------------------------------------------------------

  void ReadList(const StoredObject& object, void* list, const TypeInfo& type) {
    const StoredObject* array = &object;
    std::size_t count = CountOf(object);
    if (object.Class) {
      // A List or a Stack: an array that may have room for more, and the number that count.
      const StoredValue* items = object.Find("_items");
      if (!items) items = object.Find("_array");
      const StoredValue* size = object.Find("_size");
      if (!items || items->Is != StoredValue::Form::Reference || !size) Refuse(object, type);
      array = &_graph.At(*items);
      count = size->Bits;
    }
    if (!array->IsFlat || array->Class || array->Is == StoredObject::Form::Text)
      Refuse(object, type);
    if (count > CountOf(*array)) throw SerializationError("The stream holds a list cut short");
    const TypeInfo& element = type.Element();
    Spend(count * element.Size);
    if (!type.List->Resize(list, count)) Refuse("an array of another length", type);
    if (array->Is == StoredObject::Form::Numbers) return ReadNumbers(*array, count, list, type);
    for (std::size_t i = 0; i < count; ++i) Read(array->Values[i], type.List->At(list, i), element);
  }
  static std::size_t CountOf(const StoredObject& array) {
    if (array.Is != StoredObject::Form::Numbers) return array.Values.size();
    const std::size_t size = SizeOf(array.Primitive);
    return size == 0 ? 0 : array.Bytes.size() / size;
  }

  static void ReadNumbers(const StoredObject& array, std::size_t count, void* list,
                          const TypeInfo& type) {
    const TypeInfo& element = type.Element();
    if (PrimitiveOf(element) != array.Primitive) Refuse(NameOf(array.Primitive), element);
    // Saved levels are numbers for the most part: plain ones are copied without a look at each.
    const bool isPlain = element.Kind == Kind::Integer || element.Kind == Kind::Real;
    WithNumberOf(SizeOf(array.Primitive), [&](auto number) {
      for (std::size_t i = 0; i < count; ++i) {
        number = ReadLittleEndian<decltype(number)>(array.Bytes, i * sizeof number);
        void* const value = type.List->At(list, i);
        if (isPlain)
          std::memcpy(value, &number, sizeof number);
        else
          SetNumber(value, element, number);
      }
    });
  }

  void ReadMap(const StoredObject& object, void* map, const TypeInfo& type) {
    type.Map->Clear(map);
    const StoredValue* pairs = object.Find("KeyValuePairs");
    if (!pairs && !object.Find("HashSize")) Refuse(object, type);
    if (!pairs || pairs->Is == StoredValue::Form::Null) return;
    const StoredObject& array = Visit(*pairs);
    Spend(array.Values.size() * (type.Key().Size + type.Element().Size));

    // Step 1: all keys, since a new one may move the values that are there.
    for (const StoredValue& pair : array.Values) ValueBehind(pair, map, type);
    if (type.Map->Count(map) != array.Values.size())
      throw SerializationError("The stream holds a map with the same key twice");

    // Step 2: the values.
    for (const StoredValue& pair : array.Values) {
      const StoredValue* value = _graph.At(pair).Find("value");
      if (value) Read(*value, ValueBehind(pair, map, type), type.Element());
    }
  }
  // The value in a map that belongs to the key of a stored pair.
  void* ValueBehind(const StoredValue& pair, void* map, const TypeInfo& type) {
    if (pair.Is != StoredValue::Form::Reference) Refuse("no pair", type);
    const StoredObject& object = Visit(pair);
    const StoredValue* stored = object.Find("key");
    if (!stored) Refuse(object, type);
    const TypeInfo& keyType = type.Key();
    const std::unique_ptr<void, void (*)(void*)> key(keyType.New(), keyType.Delete);
    const std::size_t finished = _finished.size();
    Read(*stored, key.get(), keyType);
    _finished.resize(finished);  // this key is gone before anybody could be told
    return type.Map->Insert(map, key.get());
  }

  // Records ------------------------------------------------------------------------------------

  // The type of ours that a stored object has.
  const TypeInfo& TypeOf(const StoredObject& object, const TypeInfo& expected) const {
    if (!object.Class) Refuse(object, expected);
    const std::string_view name = object.Class->Name;
    if (name == expected.Name) return expected;
    const TypeInfo* type = _binder ? _binder(object.Class->Library, name) : engine::FindType(name);
    if (!type) throw SerializationError("The stream holds the unknown class " + std::string(name));
    return *type;
  }

  void ReadRecord(const StoredObject& object, void* record, const TypeInfo& type) {
    ReadFields(object, record, type, {});
    if (type.OnDeserialized) _finished.emplace_back(record, &type);
  }
  // `base` names the part of the record, and is empty for the record itself.
  void ReadFields(const StoredObject& object, void* record, const TypeInfo& type,
                  std::string_view base) {
    if (type.Base) ReadFields(object, type.ToBase(record), *type.Base, type.Base->Name);
    for (const FieldInfo& field : type.Fields)
      if (const StoredValue* value = FindMember(object, base, field.Name))
        Read(*value, field.Address(record), field.Type());
  }
  // The member that holds a field. "LevelData+_hintsCount" is a field of a base, and goes before a
  // plain "_hintsCount", which then belongs to the derived record.
  static const StoredValue* FindMember(const StoredObject& object, std::string_view base,
                                       std::string_view field) {
    const StoredValue* found = nullptr;
    for (std::size_t i = 0; i < object.Values.size(); ++i) {
      const std::string_view name = object.Class->Members[i];
      const std::size_t plus = name.rfind('+');
      if (!IsNameOf(field, name.substr(plus + 1))) continue;
      if (plus == name.npos) {
        found = &object.Values[i];
      } else if (!base.empty()) {
        const std::string_view owner = name.substr(0, plus);
        if (owner == base || owner == LastPart(base)) return &object.Values[i];
      }
    }
    return found;
  }

  void ReadPointer(const StoredObject& object, void* pointer, const TypeInfo& type) {
    const TypeInfo& element = type.Element();
    if (const auto known = _shared.find(&object);
        type.Pointer->IsShared && known != _shared.end()) {
      const auto& [shared, of] = known->second;
      if (!type.Pointer->Share(pointer, shared, *of)) Refuse(object, element);
      return;
    }
    const TypeInfo& dynamic = TypeOf(object, element);
    if (!dynamic.New || !dynamic.IsA(element)) Refuse(object, element);
    Spend(dynamic.Size);
    std::unique_ptr<void, void (*)(void*)> made(dynamic.New(), dynamic.Delete);
    ReadRecord(object, made.get(), dynamic);
    if (type.Pointer->IsShared) {
      const std::shared_ptr<void> shared(std::move(made));
      _shared.emplace(&object, std::pair(shared, &dynamic));
      type.Pointer->Share(pointer, shared, dynamic);
    } else {
      type.Pointer->Adopt(pointer, made.release(), dynamic);
    }
  }

  const ObjectGraph _graph;
  const TypeBinder& _binder;
  std::size_t _allowance;
  int _level = 0;
  std::vector<std::pair<void*, const TypeInfo*>> _finished;
  std::unordered_map<const StoredObject*, std::pair<std::shared_ptr<void>, const TypeInfo*>>
      _shared;
};

}  // namespace

void ReadObject(const engine::Bytes& stream, void* value, const engine::TypeInfo& type,
                const TypeBinder& binder) {
  Reader(stream, binder).ReadRoot(value, type);
}

}  // namespace core

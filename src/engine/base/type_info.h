#pragma once
#include <array>
#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/fields.h"
#include "engine/base/ordered_map.h"
#include "engine/base/ref.h"

// Run-time type information: what a format needs to know to read and write any value.
//
//   const TypeInfo& type = TypeOf<LevelStatistics>();
//   for (const FieldInfo& field : type.Fields)
//     Write(field.Name, field.Type(), field.Address(&statistics));

namespace engine {

struct TypeInfo;
using TypeGetter = const TypeInfo& (*)();

enum class Kind {
  Boolean,
  Integer,      // any size, with or without sign
  Real,         // float or double
  Text,         // std::string, UTF-8
  DateTime,
  Literal,      // written as one text: colours, points; has Parse and ToText
  Enumeration,
  Optional,     // std::optional
  List,         // std::vector, std::deque, std::array, List, Stack
  Map,          // std::map, std::unordered_map, OrderedMap
  Record,       // has Described
  Pointer,      // std::unique_ptr or std::shared_ptr to a record, maybe of a derived type
  Reference,    // Ref to a node or component: bound by templates, never stored
};

struct FieldInfo {
  std::string_view Name;
  TypeGetter Type;
  void* (*Address)(void* record);
  void (*Copy)(void* to, const void* from) = nullptr;  // only where the record has a RecordRoot
};

struct EnumMember {
  std::string_view Name;
  std::int64_t Value;
};

// How a list is called where the kinds of list are told apart.
enum class ListShape { Array, List, Stack };

struct ListAccess {
  ListShape Shape;
  std::size_t (*Count)(const void* list);
  void* (*At)(void* list, std::size_t index);
  // Makes the list this long; a list of fixed length answers whether it has just that length.
  bool (*Resize)(void* list, std::size_t count);
};

struct MapAccess {
  using Visitor = void (*)(void* context, const void* key, void* value);
  std::size_t (*Count)(const void* map);
  void (*ForEach)(void* map, Visitor visitor, void* context);
  void* (*Insert)(void* map, const void* key);  // the value of that key, made when it is new
  void (*Clear)(void* map);
};

struct OptionalAccess {
  void* (*Get)(void* optional);  // null when empty
  void* (*Make)(void* optional);
  void (*Reset)(void* optional);
};

struct PointerAccess {
  bool IsShared;
  const void* (*Get)(const void* pointer);                    // the whole object, or null
  const TypeInfo* (*DynamicType)(const void* pointer);        // null when not registered
  // Both take an object as its own type made it; false when that type is no kind of the element.
  bool (*Adopt)(void* pointer, void* object, const TypeInfo& type);
  bool (*Share)(void* pointer, const std::shared_ptr<void>& object, const TypeInfo& type);
  void (*Reset)(void* pointer);
};

struct LiteralAccess {
  bool (*Parse)(void* value, std::string_view text);
  std::string (*ToText)(const void* value);
};

struct ReferenceAccess {
  bool IsOptional;
  bool (*Set)(void* reference, Trackable* object);  // false when the object is of another type
  Trackable* (*Get)(const void* reference);
};

struct TypeInfo {
  engine::Kind Kind;
  std::string_view Name;  // StoredName, or the last part of the C++ name
  std::type_index Id;
  std::size_t Size;
  bool IsSigned = false;
  bool IsValue = false;

  void* (*New)() = nullptr;  // null for abstract types, and for those with a RecordRoot
  void (*Delete)(void* object) = nullptr;

  // Records
  std::string_view StoredName{};  // empty where the record names none
  const TypeInfo* Base = nullptr;
  void* (*ToBase)(void* record) = nullptr;
  std::vector<FieldInfo> Fields{};  // without those of the base
  void (*OnDeserialized)(void* record) = nullptr;

  // Enumerations
  std::vector<EnumMember> Members{};

  // What it is made of: lists, optionals, pointers, references, values of a map.
  TypeGetter Element = nullptr;
  TypeGetter Key = nullptr;
  const ListAccess* List = nullptr;
  const MapAccess* Map = nullptr;
  const OptionalAccess* Optional = nullptr;
  const PointerAccess* Pointer = nullptr;
  const LiteralAccess* Literal = nullptr;
  const ReferenceAccess* Reference = nullptr;

  bool IsA(const TypeInfo& other) const {
    return Id == other.Id || (Base && Base->IsA(other));
  }
  // The address of the part of a record that is of a base type; null when it has none.
  void* CastTo(void* record, const TypeInfo& base) const;
  // A field by name, also one of the bases; `record` is moved to the part that has it.
  const FieldInfo* FindField(std::string_view name, void*& record) const;

  // Numbers of every size through one door. Enumerations count as integers. Those of a uint64 that
  // no int64 can hold have only their text.
  std::int64_t GetInteger(const void* value) const;
  std::string IntegerText(const void* value) const;
  // False when the number does not fit, or the text is none.
  bool SetInteger(void* value, std::int64_t number) const;
  bool ParseInteger(void* value, std::string_view text) const;
  double GetReal(const void* value) const;
  void SetReal(void* value, double number) const;

  // Enumerations: empty or nothing where no member fits.
  std::string_view MemberName(std::int64_t value) const;
  std::optional<std::int64_t> MemberValue(std::string_view name) const;
};

// The information of a type; the same object every time.
template <class T>
const TypeInfo& TypeOf();

// Makes classes known by their names: records to pointers that hold them through a base, components
// to templates. Stands beside the class, in its header:
//   inline const bool KillerKnown = engine::Know<KillerLevelConfig, KillerLevelData>();
template <class... Types>
[[gnu::noinline, gnu::used]] bool Know();

// The same for records of a .cpp file, such as a test's.
template <class... Records>
bool Register();

// A registered record, or null.
const TypeInfo* FindType(std::string_view name);
const TypeInfo* FindType(std::type_index id);

// The last part of a type's C++ name: "PauseView" of game::PauseView.
std::string ShortName(const std::type_info& type);

// A list that other writers of the binary object format know as a List or a Stack.
template <class T>
struct List : std::vector<T> {
  using std::vector<T>::vector;
};
template <class T>
struct Stack : std::vector<T> {
  using std::vector<T>::vector;
  void Push(T value) { this->push_back(std::move(value)); }
  T Pop() {
    T value = std::move(this->back());
    this->pop_back();
    return value;
  }
};

// The name of an enumeration's member ("Killer"), or its number when it is no member.
template <class Enum>
std::string EnumName(Enum value);
// The member of that name.
template <class Enum>
std::optional<Enum> EnumFrom(std::string_view name);
// All members, smallest first.
template <class Enum>
std::vector<Enum> EnumValues();

// Members are looked for between these numbers, and at the powers of two above.
// Specialize it for an enumeration with others.
template <class Enum>
struct EnumRange {
  static constexpr int First = -2;
  static constexpr int Last = 130;
};

}  // namespace engine

#include "engine/base/type_info_impl.h"

/*
 * Builds a TypeInfo for each C++ type that TypeOf is asked about. MakeTypeInfo picks a Kind by the
 * traits below and, for containers, pointers, references and literals, hangs on a table of
 * functions over void*, so that code without templates can read and fill a value. Records go
 * through FillRecord, which turns the member pointers in Described into FieldInfos. Names are cut
 * out of __PRETTY_FUNCTION__. Fields and elements refer to other types by the address of the
 * TypeOf function, not by its result, which lets a type contain itself; a base is built at once.
 */
#pragma once
// How TypeOf looks into a type. Callers need only type_info.h.
#include <type_traits>
#include <utility>

namespace engine {
namespace detail {

// "... [with T = puzzle::LevelData]" -> "LevelData"
std::string_view NameInSignature(std::string_view signature);
void RegisterRecord(const TypeInfo& type);
// Signature and values run in step: the first enumerator in the text belongs to values[0], the
// next to values[1], and so on.
std::vector<EnumMember> MembersInSignature(std::string_view signature, const std::int64_t* values,
                                           std::size_t count);

// The compiler writes the template argument into __PRETTY_FUNCTION__. That text is a static array,
// so a view cut from it stays good for the whole run.
template <class T>
constexpr const char* TypeSignature() {
  return __PRETTY_FUNCTION__;
}
template <auto Member>
constexpr const char* MemberSignature() {
  return __PRETTY_FUNCTION__;
}
// All values of an enumeration in one function name: one instantiation instead of one a value.
template <class Enum, Enum... Values>
constexpr const char* EnumSignature() {
  return __PRETTY_FUNCTION__;
}

// Finds enumerators by trying candidates: the whole range First to Last, then single powers of two
// for flags. An enumerator outside both is not found, and EnumRange has to be widened for it.
template <class Enum>
struct EnumProbe {
  static constexpr int First = EnumRange<Enum>::First;
  static constexpr int Last = EnumRange<Enum>::Last;
  static constexpr int FirstPower = 8;  // 1 << 8 is the first power above the usual range
  // Both ends belong to the range: -1 to 6 would be 8 candidates.
  static constexpr std::size_t Count = Last - First + 1;
  // Exponents 8 to 30, so 23 more candidates. Narrower enumerations get none, as the larger powers
  // would not fit them.
  static constexpr std::size_t Powers = sizeof(Enum) >= 4 ? 31 - FirstPower : 0;

  // Maps an index to its candidate. Past the range the exponent starts again at FirstPower: index
  // Count gives 1 << 8 = 256, index Count + 4 gives 1 << 12 = 4096.
  static constexpr std::int64_t ValueAt(std::size_t index) {
    return index < Count ? First + static_cast<std::int64_t>(index)
                         : std::int64_t{1} << (FirstPower + index - Count);
  }
  template <std::size_t... Index>
  static std::vector<EnumMember> Find(std::index_sequence<Index...>) {
    static constexpr std::int64_t values[] = {ValueAt(Index)...};
    // The same pack feeds the signature and the array, which keeps their order equal.
    return MembersInSignature(EnumSignature<Enum, static_cast<Enum>(ValueAt(Index))...>(), values,
                              sizeof...(Index));
  }
  static std::vector<EnumMember> Find() {
    return Find(std::make_index_sequence<Count + Powers>());
  }
};

// False for every T, but it depends on T, so a static_assert on it fires only when its branch is
// really instantiated.
template <class T>
inline constexpr bool Always = false;

// The record and the type of a member.
template <class T>
struct MemberParts;
template <class Owner, class Value>
struct MemberParts<Value Owner::*> {
  using Record = Owner;
  using Type = Value;
};

// A type with a RecordRoot is handed around as a void* made from its RecordRoot*, not from a
// pointer to the type itself.
template <class T>
concept HasRoot = requires { typename T::RecordRoot; };

// Goes back from void* by the same type it was made from. A direct cast to T* would be off
// wherever the root does not lie at the start of T.
template <class T>
T* RecordAt(void* address) {
  if constexpr (HasRoot<T>) return static_cast<T*>(static_cast<typename T::RecordRoot*>(address));
  else return static_cast<T*>(address);
}

template <class T>
void CopyValue(void* to, const void* from) {
  *static_cast<T*>(to) = *static_cast<const T*>(from);
}

// Member is either a plain member pointer or a Named, which wraps a pointer together with the text
// to use as its name.
template <class Record, auto Member>
FieldInfo MakeField() {
  if constexpr (std::is_member_object_pointer_v<decltype(Member)>) {
    using Value = typename MemberParts<decltype(Member)>::Type;
    // TypeOf<Value> is stored and not called. Calling it here would enter the static of a
    // self-containing type, such as a Tree with a vector of Trees, while it is still being made.
    FieldInfo field{NameInSignature(MemberSignature<Member>()), &TypeOf<Value>,
                    [](void* record) -> void* { return &(RecordAt<Record>(record)->*Member); }};
    if constexpr (HasRoot<Record>) field.Copy = &CopyValue<Value>;
    return field;
  } else {
    // The wrapped pointer takes the branch above, so address, type and Copy are the same as
    // without a name; only Name is replaced.
    FieldInfo field = MakeField<Record, Member.Field>();
    field.Name = Member.Text.Text;
    return field;
  }
}

template <class Record, class Described>
struct RecordFiller;
template <class Record, auto... Members>
struct RecordFiller<Record, Fields<Members...>> {
  static void Fill(TypeInfo& type) { type.Fields = {MakeField<Record, Members>()...}; }
};
template <class Record, class Base, auto... Members>
struct RecordFiller<Record, Extends<Base, Members...>> {
  static void Fill(TypeInfo& type) {
    type.Fields = {MakeField<Record, Members>()...};
    // Called right away, so the whole chain of bases is complete before the derived record is. The
    // derived Fields hold just its own members.
    type.Base = &TypeOf<Base>();
    // Moves a pointer one step up the chain. Rooted records keep their address, as it is the
    // root's at every level; others may need an offset, which the two casts add.
    type.ToBase = [](void* record) -> void* {
      if constexpr (HasRoot<Record>) return record;
      else return static_cast<Base*>(static_cast<Record*>(record));
    };
  }
};

// A stored name is a record's own: one that it only inherits does not count.
template <class T>
std::string_view StoredNameOf(const TypeInfo& type) {
  // T::StoredName is also found when a base declares it. Then both views start at the same
  // characters, which is why data() is compared and not the text. Killer finds Config's
  // "Game.Config", meets the same pointer in its base and returns nothing, so it stays "Killer".
  if constexpr (requires { T::StoredName; }) {
    for (const TypeInfo* base = type.Base; base; base = base->Base)
      if (base->StoredName.data() == T::StoredName.data()) return {};
    return T::StoredName;
  }
  return {};
}

template <class T>
void FillRecord(TypeInfo& type) {
  type.Kind = Kind::Record;
  if constexpr (requires { T::IsValue; }) type.IsValue = T::IsValue;
  if constexpr (requires(T& record) { record.OnDeserialized(); })
    type.OnDeserialized = [](void* record) { static_cast<T*>(record)->OnDeserialized(); };
  // Must come before StoredNameOf, which walks type.Base; without the base an inherited name would
  // pass for the record's own.
  RecordFiller<T, typename T::Described>::Fill(type);
  type.StoredName = StoredNameOf<T>(type);
  if (!type.StoredName.empty()) type.Name = type.StoredName;
}

// Lists -----------------------------------------------------------------------------------------

template <class T>
struct ListTraits : std::false_type {};
// What the list types share. Fixed arrays derive from it too and hide IsFixed with their own.
template <class T, ListShape S>
struct Growing : std::true_type {
  static constexpr ListShape Shape = S;
  static constexpr bool IsFixed = false;
};
template <class T>
struct ListTraits<std::vector<T>> : Growing<T, ListShape::Array> {
  static_assert(!std::is_same_v<T, bool>, "its elements have no address: use std::deque<bool>");
};
template <class T>
struct ListTraits<std::deque<T>> : Growing<T, ListShape::Array> {};
template <class T>
struct ListTraits<List<T>> : Growing<T, ListShape::List> {};
template <class T>
struct ListTraits<Stack<T>> : Growing<T, ListShape::Stack> {};
template <class T, std::size_t Length>
struct ListTraits<std::array<T, Length>> : Growing<T, ListShape::Array> {
  static constexpr bool IsFixed = true;
};

// One constant table for each list type: shape, size, address of an element, resize. The index is
// not checked here, so callers keep it below the size.
template <class L>
inline constexpr ListAccess ListAccessOf{
    ListTraits<L>::Shape,
    [](const void* list) -> std::size_t { return static_cast<const L*>(list)->size(); },
    [](void* list, std::size_t index) -> void* { return &(*static_cast<L*>(list))[index]; },
    [](void* list, std::size_t count) {
      // An array cannot change its length, so it only tells whether count fits: three elements for
      // a std::array of 3 are accepted, two are refused. Growing lists do as told and report true.
      if constexpr (ListTraits<L>::IsFixed) return static_cast<L*>(list)->size() == count;
      else return static_cast<L*>(list)->resize(count), true;
    }};

// Maps ------------------------------------------------------------------------------------------

template <class T>
struct MapTraits : std::false_type {};
template <class K, class V>
struct MapOf : std::true_type {
  using Key = K;
  using Value = V;
};
template <class K, class V, class Compare>
struct MapTraits<std::map<K, V, Compare>> : MapOf<K, V> {};
template <class K, class V, class Hash>
struct MapTraits<std::unordered_map<K, V, Hash>> : MapOf<K, V> {};
template <class K, class V>
struct MapTraits<OrderedMap<K, V>> : MapOf<K, V> {};

// Table for a map: count, visit, find or add, clear. The visitor gets the addresses of the key and
// value in the map itself, so it can change values in place.
template <class M>
inline constexpr MapAccess MapAccessOf{
    [](const void* map) -> std::size_t {
      const M& m = *static_cast<const M*>(map);
      // Counted through the iterators, which asks no more of a map type than begin and end.
      return static_cast<std::size_t>(std::distance(m.begin(), m.end()));
    },
    [](void* map, MapAccess::Visitor visitor, void* context) {
      for (auto& [key, value] : *static_cast<M*>(map)) visitor(context, &key, &value);
    },
    [](void* map, const void* key) -> void* {
      // operator[] adds a default value for a new key in the standard maps; a key met twice leads
      // to the same value again, and the later write wins.
      return &(*static_cast<M*>(map))[*static_cast<const typename MapTraits<M>::Key*>(key)];
    },
    [](void* map) { *static_cast<M*>(map) = M(); }};

// Optionals and pointers ------------------------------------------------------------------------

template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};

// Get, fill and empty an optional. Get gives null when there is no value; fill drops the old value
// and returns the address of a fresh default one.
template <class O>
inline constexpr OptionalAccess OptionalAccessOf{
    [](void* optional) -> void* {
      O& o = *static_cast<O*>(optional);
      return o ? &*o : nullptr;
    },
    [](void* optional) -> void* { return &static_cast<O*>(optional)->emplace(); },
    [](void* optional) { static_cast<O*>(optional)->reset(); }};

template <class T>
struct PointerTraits : std::false_type {};
template <class T>
struct PointerTraits<std::unique_ptr<T>> : std::true_type {
  static constexpr bool IsShared = false;
};
template <class T>
struct PointerTraits<std::shared_ptr<T>> : std::true_type {
  static constexpr bool IsShared = true;
};

// Table for owning pointers, in this order: sharedness, address of the object, its real type,
// taking over a raw object, joining a shared one, reset.
template <class P>
inline constexpr PointerAccess PointerAccessOf{
    PointerTraits<P>::IsShared,
    [](const void* pointer) -> const void* {
      const auto* object = static_cast<const P*>(pointer)->get();
      // For a polymorphic object this gives the start of the whole object, so two pointers through
      // different bases compare equal when they own the same thing. Null stays null.
      if constexpr (std::is_polymorphic_v<typename P::element_type>)
        return dynamic_cast<const void*>(object);
      else return object;
    },
    [](const void* pointer) -> const TypeInfo* {
      using T = typename P::element_type;
      const auto* object = static_cast<const P*>(pointer)->get();
      if constexpr (std::is_polymorphic_v<T>) {
        // A derived object is looked up by its runtime type, and the result is whatever FindType
        // returns for it. A null pointer answers with the declared type.
        if (object && typeid(*object) != typeid(T)) return FindType(std::type_index(typeid(*object)));
      }
      return &TypeOf<T>();
    },
    [](void* pointer, void* object, const TypeInfo& type) {
      using T = typename P::element_type;
      // Shifts the address from the object's own type to the part the pointer holds. Without such
      // a part nothing is taken over and the caller still owns the object.
      void* part = type.CastTo(object, TypeOf<T>());
      if (!part) return false;
      // Ownership passes here. The object will be deleted as a T, so a derived one needs a virtual
      // destructor in T.
      static_cast<P*>(pointer)->reset(static_cast<T*>(part));
      return true;
    },
    [](void* pointer, const std::shared_ptr<void>& object, const TypeInfo& type) {
      using T = typename P::element_type;
      void* part = type.CastTo(object.get(), TypeOf<T>());
      if constexpr (PointerTraits<P>::IsShared) {
        // Shares the count and deleter of the given owner while pointing at the T part, so the
        // object still dies as the type it was made as.
        if (part) *static_cast<P*>(pointer) = std::shared_ptr<T>(object, static_cast<T*>(part));
        return part != nullptr;
      } else {
        // A unique_ptr cannot share, so it refuses and stays as it was.
        return static_cast<void>(pointer), false;
      }
    },
    [](void* pointer) { static_cast<P*>(pointer)->reset(); }};

// Literals and references -----------------------------------------------------------------------

template <class T>
concept IsLiteral = requires(const T& value, std::string_view text) {
  { T::Parse(text) } -> std::same_as<std::optional<T>>;
  { value.ToText() } -> std::same_as<std::string>;
};

// Parses into a temporary first: a text that does not parse returns false and leaves the old value
// alone.
template <class T>
inline constexpr LiteralAccess LiteralAccessOf{
    [](void* value, std::string_view text) {
      const std::optional<T> parsed = T::Parse(text);
      if (parsed) *static_cast<T*>(value) = *parsed;
      return parsed.has_value();
    },
    [](const void* value) { return static_cast<const T*>(value)->ToText(); }};

template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
  using Target = T;
  static constexpr bool IsOptional = false;
};
template <class T>
struct IsRef<OptionalRef<T>> : std::true_type {
  using Target = T;
  static constexpr bool IsOptional = true;
};

template <class R>
inline constexpr ReferenceAccess ReferenceAccessOf{
    IsRef<R>::IsOptional,
    [](void* reference, Trackable* object) {
      auto* target = dynamic_cast<typename IsRef<R>::Target*>(object);
      // Null is stored as an empty reference and counts as success, even for a plain Ref; whoever
      // calls can look at IsOptional. An object of another type is refused and the old reference
      // stays.
      if (object && !target) return false;
      *static_cast<R*>(reference) = R(target);
      return true;
    },
    [](const void* reference) { return static_cast<const R*>(reference)->Object(); }};

// A name only: what a Ref points at need not be described.
template <class T>
const TypeInfo& NameOnly() {
  // Goes round MakeTypeInfo, whose static_assert would reject a target without Described. Size 0
  // and no New or Delete: this record is good for its name and Id alone.
  static const TypeInfo type{.Kind = Kind::Record,
                             .Name = NameInSignature(TypeSignature<T>()),
                             .Id = typeid(T),
                             .Size = 0};
  return type;
}

template <class T>
TypeInfo MakeTypeInfo() {
  // Record is just the starting Kind; each branch below but the one for records sets its own, and
  // FillRecord sets it again.
  TypeInfo type{.Kind = Kind::Record,
                .Name = NameInSignature(TypeSignature<T>()),
                .Id = typeid(T),
                .Size = sizeof(T)};
  // New and Delete work with a plain T*, while a rooted record travels as its root, so it gets
  // neither.
  if constexpr (!HasRoot<T>) {
    // Abstract types and those without a default constructor get no New. The parentheses in T()
    // set plain numbers to zero.
    if constexpr (std::is_default_constructible_v<T>) type.New = []() -> void* { return new T(); };
    type.Delete = [](void* object) { delete static_cast<T*>(object); };
  }

  // The first match wins, so order counts: bool is also integral and must be asked for first.
  if constexpr (std::is_same_v<T, bool>) {
    type.Kind = Kind::Boolean;
  } else if constexpr (std::is_integral_v<T>) {
    type.Kind = Kind::Integer;
    type.IsSigned = std::is_signed_v<T>;
  } else if constexpr (std::is_floating_point_v<T>) {
    type.Kind = Kind::Real;
    type.IsSigned = true;
  } else if constexpr (std::is_enum_v<T>) {
    type.Kind = Kind::Enumeration;
    type.IsSigned = std::is_signed_v<std::underlying_type_t<T>>;
    type.Members = EnumProbe<T>::Find();
  } else if constexpr (std::is_same_v<T, std::string>) {
    type.Kind = Kind::Text;
  } else if constexpr (std::is_same_v<T, DateTime>) {
    type.Kind = Kind::DateTime;
  } else if constexpr (IsOptional<T>::value) {
    type.Kind = Kind::Optional;
    type.Element = &TypeOf<typename T::value_type>;
    type.Optional = &OptionalAccessOf<T>;
  } else if constexpr (ListTraits<T>::value) {
    type.Kind = Kind::List;
    type.Element = &TypeOf<typename T::value_type>;
    type.List = &ListAccessOf<T>;
  } else if constexpr (MapTraits<T>::value) {
    type.Kind = Kind::Map;
    type.Key = &TypeOf<typename MapTraits<T>::Key>;
    type.Element = &TypeOf<typename MapTraits<T>::Value>;
    type.Map = &MapAccessOf<T>;
  } else if constexpr (PointerTraits<T>::value) {
    type.Kind = Kind::Pointer;
    type.Element = &TypeOf<typename T::element_type>;
    type.Pointer = &PointerAccessOf<T>;
  } else if constexpr (IsRef<T>::value) {
    type.Kind = Kind::Reference;
    type.Element = &NameOnly<typename IsRef<T>::Target>;
    type.Reference = &ReferenceAccessOf<T>;
  } else if constexpr (requires { typename T::Described; }) {
    // Stands before the literals: a type with both Described and Parse/ToText is treated as a
    // record.
    FillRecord<T>(type);
  } else if constexpr (IsLiteral<T>) {
    type.Kind = Kind::Literal;
    type.Literal = &LiteralAccessOf<T>;
  } else {
    static_assert(Always<T>, "this type has no list of fields (Described) and is no literal");
  }
  return type;
}

}  // namespace detail

template <class T>
const TypeInfo& TypeOf() {
  // Made once, on the first call, and the same object afterwards, so TypeInfos can be compared by
  // address. A const T is described like T but has a static of its own, hence another address.
  static const TypeInfo type = detail::MakeTypeInfo<std::remove_cv_t<T>>();
  return type;
}

// Registers in the order written. It returns a value so that a constant at namespace scope can run
// it before main.
template <class... Records>
bool Register() {
  (detail::RegisterRecord(TypeOf<Records>()), ...);
  return true;
}

// A value without a name comes back as its digits, such as "3", so the result is never empty.
template <class Enum>
std::string EnumName(Enum value) {
  const auto number = static_cast<std::int64_t>(value);
  const std::string_view name = TypeOf<Enum>().MemberName(number);
  return name.empty() ? std::to_string(number) : std::string(name);
}

// Gives nullopt for a name that MemberValue does not know.
template <class Enum>
std::optional<Enum> EnumFrom(std::string_view name) {
  const auto value = TypeOf<Enum>().MemberValue(name);
  return value ? std::optional(static_cast<Enum>(*value)) : std::nullopt;
}

// Lists the values that EnumProbe found, in the order of Members. Gaps in the enumeration are left
// out.
template <class Enum>
std::vector<Enum> EnumValues() {
  std::vector<Enum> values;
  for (const EnumMember& member : TypeOf<Enum>().Members)
    values.push_back(static_cast<Enum>(member.Value));
  return values;
}

}  // namespace engine

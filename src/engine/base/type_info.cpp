/*
 * Reads and writes values through a bare address, guided by the size, sign, fields and members
 * that their TypeInfo states. A registry shared by the whole process finds records by name or type
 * id; RegisterRecord fills it and both FindType functions read it under the same lock. The
 * functions in detail cut type and member names out of the text of a function signature.
 */
#include "engine/base/type_info.h"

#include <cxxabi.h>

#include <charconv>
#include <cstdlib>
#include <cstring>
#include <mutex>

namespace engine {
namespace {

// The keys of ByName are views, so the text of a registered name must live as long as the
// registry, and so must the TypeInfo pointed at.
struct Registry {
  std::mutex Lock;
  std::unordered_map<std::string_view, const TypeInfo*> ByName;
  std::unordered_map<std::type_index, const TypeInfo*> ById;
};

// Made at the first call, because records may register while statics are set up, when a plain
// global might not exist yet.
Registry& Registered() {
  static Registry registry;
  return registry;
}

// Copying bytes reads the value whatever its declared type, such as an enumeration, where a cast
// pointer would break the aliasing rules.
template <class Number>
Number Load(const void* value) {
  Number number;
  std::memcpy(&number, value, sizeof number);
  return number;
}

// Leaves the value untouched when the number does not fit: 300 or -1 for a uint8 gives false.
template <class Number>
bool Store(void* value, std::int64_t number) {
  if (!std::in_range<Number>(number)) return false;
  const auto narrow = static_cast<Number>(number);
  std::memcpy(value, &narrow, sizeof narrow);
  return true;
}

// The whole text has to be used up, so "12a" and an empty text both fail.
template <class Number>
bool Parse(std::string_view text, Number& number) {
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

}  // namespace

// Climbs one base at a time and lets ToBase adjust the address at each step, since a base part
// need not start where the record does.
void* TypeInfo::CastTo(void* record, const TypeInfo& base) const {
  if (Id == base.Id) return record;
  return Base ? Base->CastTo(ToBase(record), base) : nullptr;
}

// Own fields come before those of the base, so a derived field hides a base field of the same
// name. When nothing is found, `record` may still have been moved to a base part.
const FieldInfo* TypeInfo::FindField(std::string_view name, void*& record) const {
  for (const FieldInfo& field : Fields)
    if (field.Name == name) return &field;
  if (!Base) return nullptr;
  record = ToBase(record);
  return Base->FindField(name, record);
}

std::int64_t TypeInfo::GetInteger(const void* value) const {
  switch (Size) {
    case 1: return IsSigned ? Load<std::int8_t>(value) : Load<std::uint8_t>(value);
    case 2: return IsSigned ? Load<std::int16_t>(value) : Load<std::uint16_t>(value);
    // Without the cast, both branches would take the common type uint32, and a signed -1 would
    // come out as 4294967295.
    case 4: return IsSigned ? Load<std::int32_t>(value) : std::int64_t{Load<std::uint32_t>(value)};
    default: return Load<std::int64_t>(value);
  }
}

std::string TypeInfo::IntegerText(const void* value) const {
  const std::int64_t number = GetInteger(value);
  // The largest uint64 comes back from GetInteger as -1; the cast turns it into
  // 18446744073709551615 again.
  return IsSigned ? std::to_string(number) : std::to_string(static_cast<std::uint64_t>(number));
}

// The number arrives as an int64, so the upper half of uint64 cannot be set this way; ParseInteger
// has its own path for it.
bool TypeInfo::SetInteger(void* value, std::int64_t number) const {
  switch (Size) {
    case 1: return IsSigned ? Store<std::int8_t>(value, number) : Store<std::uint8_t>(value, number);
    case 2:
      return IsSigned ? Store<std::int16_t>(value, number) : Store<std::uint16_t>(value, number);
    case 4:
      return IsSigned ? Store<std::int32_t>(value, number) : Store<std::uint32_t>(value, number);
    default:
      return IsSigned ? Store<std::int64_t>(value, number) : Store<std::uint64_t>(value, number);
  }
}

bool TypeInfo::ParseInteger(void* value, std::string_view text) const {
  // Parses uint64 directly, since going through int64 would refuse anything above
  // 9223372036854775807. The comma drops the result of memcpy and yields true.
  if (std::uint64_t large = 0; Size == 8 && !IsSigned)
    return Parse(text, large) && (std::memcpy(value, &large, sizeof large), true);
  std::int64_t number = 0;
  return Parse(text, number) && SetInteger(value, number);
}

double TypeInfo::GetReal(const void* value) const {
  return Size == sizeof(float) ? Load<float>(value) : Load<double>(value);
}

void TypeInfo::SetReal(void* value, double number) const {
  if (Size == sizeof(float)) {
    const auto narrow = static_cast<float>(number);
    std::memcpy(value, &narrow, sizeof narrow);
  } else {
    std::memcpy(value, &number, sizeof number);
  }
}

// Where two members share a value, the one listed first gives the name.
std::string_view TypeInfo::MemberName(std::int64_t value) const {
  for (const EnumMember& member : Members)
    if (member.Value == value) return member.Name;
  return {};
}

std::optional<std::int64_t> TypeInfo::MemberValue(std::string_view name) const {
  for (const EnumMember& member : Members)
    if (member.Name == name) return member.Value;
  return std::nullopt;
}

const TypeInfo* FindType(std::string_view name) {
  std::lock_guard lock(Registered().Lock);
  const auto found = Registered().ByName.find(name);
  return found == Registered().ByName.end() ? nullptr : found->second;
}

const TypeInfo* FindType(std::type_index id) {
  std::lock_guard lock(Registered().Lock);
  const auto found = Registered().ById.find(id);
  return found == Registered().ById.end() ? nullptr : found->second;
}

std::string ShortName(const std::type_info& type) {
  int status = 0;
  // The demangled text is allocated with malloc and is null on failure; then the raw name is used.
  char* full = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
  const std::string_view name = full ? full : type.name();
  // Searches only before the first "<", so that "engine::Ref<game::Board>" gives
  // "Ref<game::Board>" and not "Board>".
  const std::size_t colons = name.rfind("::", std::min(name.find('<'), name.size()));
  // Has to be a copy: `name` may look into the buffer that is freed next.
  std::string last(colons == name.npos ? name : name.substr(colons + 2));
  std::free(full);
  return last;
}

namespace detail {

void RegisterRecord(const TypeInfo& type) {
  std::lock_guard lock(Registered().Lock);
  // A later record of the same name takes over the name, while for a type id the first entry
  // stays.
  Registered().ByName[type.Name] = &type;
  Registered().ById.emplace(type.Id, &type);
}

std::string_view NameInSignature(std::string_view signature) {
  // Both compilers end with "= name]". The last part begins behind the last "::" that is not inside the
  // arguments of a template: "Storage<game::Board>" has one part, "&Storage<game::Board>::_boards" two.
  signature.remove_suffix(1);
  signature = signature.substr(signature.rfind("= ") + 2);
  std::size_t start = 0;
  int depth = 0;
  for (std::size_t i = 0; i < signature.size(); ++i) {
    // Depth counts open template brackets, so a "::" among the arguments does not move the start.
    if (signature[i] == '<') ++depth;
    else if (signature[i] == '>') --depth;
    else if (depth == 0 && signature.substr(i, 2) == "::") start = i + 2;
  }
  return signature.substr(start);
}

// The values must stand in the same order as the names in the signature. A bracket style that is
// not found gives npos + 1, which is 0, so the larger position is the one that exists. With values
// 0 and 7, the g++ text below yields only Classic with 0.
std::vector<EnumMember> MembersInSignature(std::string_view signature, const std::int64_t* values,
                                           std::size_t count) {
  // "... = {puzzle::GameMode::Classic, (puzzle::GameMode)7}]" with g++, "<...>]" with clang.
  signature = signature.substr(std::max(signature.rfind("= {") + 1, signature.rfind("= <") + 1) + 2);
  signature.remove_suffix(2);
  std::vector<EnumMember> members;
  for (std::size_t i = 0; i < count; ++i) {
    const std::size_t end = std::min(signature.find(", "), signature.size());
    const std::string_view value = signature.substr(0, end);
    // The last part has no ", " behind it, so the cut is held to what is left.
    signature.remove_prefix(std::min(end + 2, signature.size()));
    // A value without a member is spelled as a cast: in "(puzzle::GameMode)7" the last character
    // that is no digit or minus is the ")". In a name it is a letter and there is no ")", so the
    // positions differ. A bare "7" has neither, and both searches give npos.
    const bool isNumber = value.find_last_not_of("-0123456789") == value.rfind(')');
    if (!isNumber) members.push_back({value.substr(value.rfind("::") + 2), values[i]});
  }
  return members;
}

}  // namespace detail
}  // namespace engine

#pragma once
#include <type_traits>

// Enumerations whose members are bits, of which a value can have several.

namespace engine {

template <class Enum>
concept Flags = std::is_enum_v<Enum>;

template <Flags Enum>
constexpr Enum With(Enum value, Enum flag) {
  using Number = std::underlying_type_t<Enum>;
  return static_cast<Enum>(static_cast<Number>(value) | static_cast<Number>(flag));
}

template <Flags Enum>
constexpr Enum Without(Enum value, Enum flag) {
  using Number = std::underlying_type_t<Enum>;
  return static_cast<Enum>(static_cast<Number>(value) & ~static_cast<Number>(flag));
}

// Whether a value has every bit of a flag: this is how the game tests its flags.
template <Flags Enum>
constexpr bool HasFlagFast(Enum value, Enum flag) {
  return With(value, flag) == value;
}

// Whether a value has any bit of a flag.
template <Flags Enum>
constexpr bool HasFlag(Enum value, Enum flag) {
  return Without(value, flag) != value;
}

}  // namespace engine

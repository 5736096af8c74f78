#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>
#include <vector>

#include "engine/base/type_info.h"

namespace core {

// Whether a value has every bit of a flag: this is how the game tests its flags.
template <class Enum>
constexpr bool HasFlagFast(Enum value, Enum flag) {
  return (static_cast<std::int64_t>(flag) & ~static_cast<std::int64_t>(value)) == 0;
}

// Whether a value has any bit of a flag.
template <class Enum>
constexpr bool HasFlag(Enum value, Enum flag) {
  return (static_cast<std::int64_t>(flag) & static_cast<std::int64_t>(value)) != 0;
}

// All members of an enumeration; negative ones come last.
template <class Enum>
std::vector<Enum> GetEnumValues() {
  auto values = engine::EnumValues<Enum>();
  std::ranges::sort(values, {}, [](Enum value) { return static_cast<std::uint64_t>(value); });
  return values;
}

// How many of the lowest bits of a number are set. Beyond its 64 or 32 bits it is looked at again.
constexpr int CountBits(std::unsigned_integral auto value, int significantBits) {
  constexpr int Positions = sizeof value == 8 ? 64 : 32;
  int count = 0;
  for (int i = 0; i < significantBits; ++i) count += std::uint64_t{value} >> (i % Positions) & 1;
  return count;
}

}  // namespace core

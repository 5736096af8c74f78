#pragma once
#include <algorithm>
#include <concepts>
#include <cstdint>
#include <vector>

#include "engine/base/flags.h"
#include "engine/base/type_info.h"

namespace core {

using engine::HasFlag, engine::HasFlagFast;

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

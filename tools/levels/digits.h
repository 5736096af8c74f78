#pragma once
#include <array>
#include <bit>
#include <cstdint>
#include <span>

namespace levels {

// A set of digits: bit 1 stands for the digit 1, bit 9 for the digit 9.
using Digits = std::uint16_t;

inline constexpr Digits AllDigits = 0b1111111110;

constexpr Digits Only(int digit) { return static_cast<Digits>(1 << digit); }
constexpr int Lowest(Digits digits) { return std::countr_zero(digits); }
constexpr int Highest(Digits digits) { return 15 - std::countl_zero(digits); }
constexpr bool IsSingle(Digits digits) { return digits && !(digits & (digits - 1)); }

// What is known of each set of digits beforehand, since the searches ask for it all the time.
struct DigitTables {
  std::array<std::uint8_t, 1024> Count{};
  std::array<std::uint8_t, 1024> Sum{};
  std::array<Digits, 1024> TenMinus{};  // {1, 2} becomes {9, 8}

  constexpr DigitTables() {
    for (int digits = 0; digits < 1024; ++digits)
      for (int digit = 1; digit <= 9; ++digit) {
        if (!(digits & Only(digit))) continue;
        ++Count[digits];
        Sum[digits] += digit;
        TenMinus[digits] |= Only(10 - digit);
      }
  }
};
inline constexpr DigitTables Tables;

constexpr int CountOf(Digits digits) { return Tables.Count[digits]; }
constexpr int SumOf(Digits digits) { return Tables.Sum[digits]; }

// All sets of so many different digits with this sum: for 2 and 5 {1, 4} and {2, 3}.
std::span<const Digits> Combinations(int count, int sum);

}  // namespace levels

#include "core/packages/hash_value.h"

#include <unicode/unistr.h>

namespace core {
namespace {

// Up to four units side by side in one number. A unit above 255 reaches into its neighbour's byte.
std::uint32_t Packed(const char16_t* units, int count) {
  std::uint32_t packed = 0;
  for (int i = 0; i < count; ++i) packed += static_cast<std::uint32_t>(units[i]) << (8 * i);
  return packed;
}

}  // namespace

void HashValue::Mix(std::uint32_t& a, std::uint32_t& b, std::uint32_t& c) {
  a = (a - b - c) ^ (c >> 13);
  b = (b - c - a) ^ (a << 8);
  c = (c - a - b) ^ (b >> 13);
  a = (a - b - c) ^ (c >> 12);
  b = (b - c - a) ^ (a << 16);
  c = (c - a - b) ^ (b >> 5);
  a = (a - b - c) ^ (c >> 3);
  b = (b - c - a) ^ (a << 10);
  c = (c - a - b) ^ (b >> 15);
}

std::uint32_t HashValue::Hash(std::string_view text) {
  const auto wide = icu::UnicodeString::fromUTF8({text.data(), static_cast<int>(text.size())});
  const char16_t* units = wide.getBuffer();
  int rest = wide.length();
  std::uint32_t a = 0x9E3779B9, b = a, c = 0;

  // Step 1: twelve units at a time.
  for (; rest >= 12; rest -= 12, units += 12) {
    a += Packed(units, 4);
    b += Packed(units + 4, 4);
    c += Packed(units + 8, 4);
    Mix(a, b, c);
  }

  // Step 2: the rest. The lowest byte of c is taken by the length.
  c += static_cast<std::uint32_t>(wide.length());
  if (rest > 8) c += Packed(units + 8, rest - 8) << 8;
  if (rest > 4) b += Packed(units + 4, std::min(rest - 4, 4));
  a += Packed(units, std::min(rest, 4));
  Mix(a, b, c);
  return c;
}

}  // namespace core

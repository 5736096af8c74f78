#pragma once
#include <cstdint>
#include <string_view>

namespace core {

// The number that stands for a name: packages store it in place of the name, and notifications and
// cached pictures take their ids from it.
struct HashValue {
  // The lookup2 hash over the UTF-16 units of a UTF-8 text.
  static std::uint32_t Hash(std::string_view text);

  // Stirs three numbers so that each bit of one reaches all of them.
  static void Mix(std::uint32_t& a, std::uint32_t& b, std::uint32_t& c);
};

}  // namespace core

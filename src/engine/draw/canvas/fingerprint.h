#pragma once
#include <bit>
#include <cstdint>

#include "engine/base/math.h"

namespace engine {

// One number that stands for many, and for their order. Others hardly ever give the same.
struct Fingerprint {
  std::uint64_t Value = 0;

  void Add(std::uint64_t number) {
    Value = (Value ^ number) * 0x9E3779B97F4A7C15u;
    Value ^= Value >> 32;
  }
  void Add(Vec2 point) {
    Add(std::uint64_t{std::bit_cast<std::uint32_t>(point.X)} << 32 |
        std::bit_cast<std::uint32_t>(point.Y));
  }
  bool operator==(const Fingerprint&) const = default;
};

}  // namespace engine

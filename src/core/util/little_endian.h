#pragma once
#include <concepts>
#include <cstdint>
#include <span>

#include "engine/base/files.h"

namespace core {

// A number out of a file, lowest byte first. The caller has measured that it lies within the bytes.
template <std::unsigned_integral Number>
Number ReadLittleEndian(std::span<const std::uint8_t> bytes, std::size_t offset) {
  Number number = 0;
  for (std::size_t i = 0; i < sizeof(Number); ++i)
    number |= static_cast<Number>(static_cast<Number>(bytes[offset + i]) << (8 * i));
  return number;
}

// Adds a number to a file, lowest byte first.
template <std::unsigned_integral Number>
void AppendLittleEndian(engine::Bytes& bytes, Number number) {
  for (std::size_t i = 0; i < sizeof(Number); ++i)
    bytes.push_back(static_cast<std::uint8_t>(number >> (8 * i)));
}

}  // namespace core

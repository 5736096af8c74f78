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

// Puts a number into a file, lowest byte first, where there is room for it.
template <std::unsigned_integral Number>
void WriteLittleEndian(std::span<std::uint8_t> bytes, std::size_t offset, Number number) {
  for (std::size_t i = 0; i < sizeof(Number); ++i)
    bytes[offset + i] = static_cast<std::uint8_t>(number >> (8 * i));
}

// Adds a number to the end of a file.
template <std::unsigned_integral Number>
void AppendLittleEndian(engine::Bytes& bytes, Number number) {
  const std::size_t end = bytes.size();
  bytes.resize(end + sizeof(Number));
  WriteLittleEndian(bytes, end, number);
}

// Runs an action with a number of this many bytes: 1, 2, 4 or 8.
template <class Action>
void WithNumberOf(std::size_t size, Action action) {
  switch (size) {
    case 1: return action(std::uint8_t{0});
    case 2: return action(std::uint16_t{0});
    case 4: return action(std::uint32_t{0});
    default: return action(std::uint64_t{0});
  }
}

}  // namespace core

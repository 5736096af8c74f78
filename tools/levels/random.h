#pragma once
#include <cstdint>
#include <initializer_list>
#include <utility>

namespace levels {

// A stream of random numbers that is the same on every machine and with every compiler.
class Random {
 public:
  // Different keys lead to streams that have nothing to do with each other.
  explicit Random(std::initializer_list<std::uint64_t> keys) {
    for (std::uint64_t key : keys) _state = Mix(_state + Step + key);
  }

  std::uint64_t Next() { return Mix(_state += Step); }

  // A number from 0 to count - 1.
  int Below(int count) {
    return static_cast<int>((Next() >> 32) * static_cast<std::uint64_t>(count) >> 32);
  }

  template <class List>
  void Shuffle(List& list) {
    for (int left = static_cast<int>(list.size()); left > 1; --left)
      std::swap(list[left - 1], list[Below(left)]);
  }

 private:
  static constexpr std::uint64_t Step = 0x9E3779B97F4A7C15;

  static std::uint64_t Mix(std::uint64_t value) {
    value = (value ^ (value >> 30)) * 0xBF58476D1CE4E5B9;
    value = (value ^ (value >> 27)) * 0x94D049BB133111EB;
    return value ^ (value >> 31);
  }

  std::uint64_t _state = 0;
};

}  // namespace levels

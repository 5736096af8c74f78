#pragma once
#include <array>
#include <cstdint>
#include <utility>

namespace math_puzzle {

// Draws the same numbers from the same seed, on every machine and for ever: levels are known by
// their seeds.
class SubtractiveRandom {
 public:
  explicit SubtractiveRandom(std::int32_t seed);

  int Next(int count);             // from 0 to count - 1
  int Next(int least, int above);  // from least to above - 1; draws also when there is no choice

  template <class List>
  void Shuffle(List& list) {
    for (int count = static_cast<int>(list.size()); count > 1; --count)
      std::swap(list[Next(count)], list[count - 1]);
  }

 private:
  double Sample();

  std::array<std::int32_t, 56> _numbers{};  // the first one is not used
  int _first = 0, _second = 21;
};

}  // namespace math_puzzle

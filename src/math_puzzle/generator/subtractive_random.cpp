/*
 * Fills a table of 55 numbers from the seed, mixes it four times, and then makes each new number
 * by subtracting two entries and storing the difference in place of the first. As each draw
 * changes the table, the count of draws before it matters too.
 */
#include "math_puzzle/generator/subtractive_random.h"

#include <cstdlib>
#include <limits>
#include <stdexcept>

namespace math_puzzle {
namespace {

constexpr std::int32_t Largest = std::numeric_limits<std::int32_t>::max();
constexpr std::int32_t FirstNumber = 161803398;
constexpr int Count = 55;

// Large seeds leave the range, and what comes round again at its other end is what counts.
std::int32_t Minus(std::int32_t from, std::int32_t number) {
  return static_cast<std::int32_t>(static_cast<std::uint32_t>(from) -
                                   static_cast<std::uint32_t>(number));
}
std::int32_t NotBelowZero(std::int32_t number) { return number < 0 ? number + Largest : number; }

}  // namespace

SubtractiveRandom::SubtractiveRandom(std::int32_t seed) {
  // The smallest value has no positive counterpart for std::abs, so Largest takes its place.
  // Otherwise 5 and -5 give the same numbers.
  const bool hasOpposite = seed != std::numeric_limits<std::int32_t>::min();
  std::int32_t last = Minus(FirstNumber, hasOpposite ? std::abs(seed) : Largest);
  _numbers[Count] = last;
  std::int32_t next = 1;
  for (int i = 1; i < Count; ++i) {
    // 21 and 55 share no factor, so the places 21, 42, 8 and so on meet each of 1 to 54 once.
    const int place = 21 * i % Count;
    _numbers[place] = next;
    next = NotBelowZero(Minus(last, next));
    last = _numbers[place];
  }
  for (int round = 0; round < 4; ++round)
    for (int i = 1; i <= Count; ++i)
      _numbers[i] = NotBelowZero(Minus(_numbers[i], _numbers[1 + (i + 30) % Count]));
}

double SubtractiveRandom::Sample() {
  _first = _first % Count + 1;
  _second = _second % Count + 1;
  std::int32_t number = Minus(_numbers[_first], _numbers[_second]);
  // Keeps the sample below 1, so that Next(count) stays below count.
  if (number == Largest) --number;
  _numbers[_first] = NotBelowZero(number);
  return _numbers[_first] * (1.0 / Largest);
}

int SubtractiveRandom::Next(int count) { return static_cast<int>(Sample() * count); }

int SubtractiveRandom::Next(int least, int above) {
  if (least > above) throw std::invalid_argument("no number is at least as large and below that");
  return Next(above - least) + least;
}

}  // namespace math_puzzle

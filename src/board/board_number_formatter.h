#pragma once
#include <stdexcept>
#include <string>

namespace board {

// Writes the numbers of a board: 1 to 9, then A to G, so that each takes one letter.
struct BoardNumberFormatter {
  static constexpr int MaxNumber = 16;

  static std::string ToString(int value) {
    if (value < 0 || value > MaxNumber) throw std::out_of_range("no such number on a board");
    return std::string(1, char(value < 10 ? '0' + value : 'A' + value - 10));
  }
};

}  // namespace board

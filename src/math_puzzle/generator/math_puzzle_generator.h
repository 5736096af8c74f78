#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "math_puzzle/generator/mp_gen_params.h"

namespace math_puzzle {

// A level as it is played: the cells of a square, see MathField, and the numbers that were taken
// out of it, in the order of the characters.
struct MpField {
  std::u16string Cells;
  std::u16string Clues;
  int Size = 0;

  bool operator==(const MpField&) const = default;
};

// Makes levels. Each depends on its parameters only.
class MathPuzzleGenerator {
 public:
  static constexpr std::size_t MostClues = 20;

  struct Result {
    MpField Field;
    MpGenParams Params;  // its seed is the one that was good at once
    int Attempts = 0;
    int Fills = 0;  // how often its numbers were chosen anew
  };

  // Nothing where a code is none, or no level comes of it.
  static std::optional<MpField> GenerateLevel(std::string_view code);
  static std::optional<Result> GenerateField(MpGenParams params);
};

}  // namespace math_puzzle

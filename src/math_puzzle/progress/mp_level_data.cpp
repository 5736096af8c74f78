/*
 * Gives the field of a level, read from its own text of cells, clues and size, or made from its
 * code when that text is blank.
 */
#include "math_puzzle/progress/mp_level_data.h"

#include <algorithm>

#include "core/util/text_extensions.h"
#include "math_puzzle/generator/level_text.h"
#include "math_puzzle/generator/math_field.h"

namespace math_puzzle {

std::optional<MpField> MpLevelData::Field() const {
  if (core::WithoutBlanks(CustomLevelCode).empty()) return MathPuzzleGenerator::GenerateLevel(Code);
  const std::u16string text = FromUtf8(CustomLevelCode);
  const auto cellsEnd = text.find(u','), cluesEnd = text.find(u',', cellsEnd + 1);
  // Without a first comma, cellsEnd + 1 wraps to 0 and the second search finds none either.
  if (cellsEnd == text.npos || cluesEnd == text.npos || cluesEnd + 1 == text.size())
    return std::nullopt;
  MpField field{text.substr(0, cellsEnd), text.substr(cellsEnd + 1, cluesEnd - cellsEnd - 1),
                text[cluesEnd + 1] - MathField::FirstNumber};
  const auto holes = std::ranges::count(field.Cells, char16_t(MathField::Hole));
  // For size 11, written L, there must be 121 cells, at least one hole, and one clue for each
  // hole.
  const bool isWhole = field.Size > 0 &&
                       field.Cells.size() == std::size_t(field.Size) * field.Size && holes > 0 &&
                       field.Clues.size() == std::size_t(holes);
  return isWhole ? std::optional(std::move(field)) : std::nullopt;
}

}  // namespace math_puzzle

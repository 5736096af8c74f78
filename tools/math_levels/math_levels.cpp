/*
 * Draws a level's cells row by row, padded to columns of four characters, with its clues in a line
 * below.
 */
#include "math_levels.h"

#include <iomanip>
#include <sstream>

#include "math_puzzle/generator/level_text.h"
#include "math_puzzle/generator/math_field.h"

namespace math_levels {

using math_puzzle::MathField;

std::string Draw(const math_puzzle::MpField& level) {
  std::ostringstream picture;
  for (int i = 0; i < level.Size * level.Size; ++i) {
    const int x = i % level.Size, y = i / level.Size;
    // Numbers are stored as characters counted from FirstNumber and stand where x and y are both
    // even: FirstNumber + 12 at (2, 0) is drawn as 12, while a sign at (1, 0) is written as it is.
    const char16_t cell = level.Cells[i];
    if (cell == MathField::Hole)
      picture << "  __";
    else if (cell != MathField::Empty && x % 2 == 0 && y % 2 == 0)
      picture << std::setw(4) << cell - MathField::FirstNumber;
    else
      picture << "   " << math_puzzle::ToUtf8({&cell, 1});
    if (x == level.Size - 1) picture << '\n';
  }
  for (const char16_t clue : level.Clues) picture << ' ' << clue - MathField::FirstNumber;
  picture << '\n';
  return picture.str();
}

}  // namespace math_levels

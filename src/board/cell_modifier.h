#pragma once

namespace board {

// How the ground of a cell looks.
enum class CellModifier {
  None,
  Selected,
  NearSelected,  // in line with the selected cell
  SameNumber,    // shows its digit
  Error,         // repeats a digit where it may not
};

}  // namespace board

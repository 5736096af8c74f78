#pragma once

namespace menus {

// Which rules a tutorial explains.
enum class TutorialType {
  ClassicSudoku = 1,
  KillerSudoku,
  JigsawSudoku,
  MoreLessSudoku,
  Kakuro,
  EvenOddSudoku,
  MathPuzzle,
};

}  // namespace menus

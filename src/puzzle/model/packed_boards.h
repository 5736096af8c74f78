/*
 * Plain records of the puzzles in the level packs, one class for each kind of board over a shared
 * Id. Each class names itself in StoredName and lists its own members in Described, on top of
 * those of its base. No board holds its height, width or largest digit, so whoever turns one into
 * a LevelConfig must supply them.
 */
#pragma once
#include <string>
#include <vector>

#include "engine/base/type_info.h"

namespace puzzle {

// Levels as they lie in the packs. Class names and members are part of the packs' form.
struct BoardBase {
  int Id = 0;
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardBase";
  using Described = engine::Fields<&BoardBase::Id>;
};

struct ClassicBoard : BoardBase {
  std::vector<int> ConstValues;  // not 0 where the digit is given
  std::vector<int> IdealValues;  // the solution
  // Declared anew in each board: without it the name of BoardBase would be inherited.
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardCollectionClassic+Board";
  using Described =
      engine::Extends<BoardBase, &ClassicBoard::ConstValues, &ClassicBoard::IdealValues>;
};

struct KillerBoard : BoardBase {
  std::vector<int> ConstValues;
  std::vector<int> IdealValues;
  std::vector<std::vector<int>> Groups;  // the cages
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardCollectionKiller+Board";
  using Described = engine::Extends<BoardBase, &KillerBoard::ConstValues, &KillerBoard::IdealValues,
                                    &KillerBoard::Groups>;
};

struct MoreLessBoard : BoardBase {
  std::vector<int> ConstValues;
  std::vector<int> IdealValues;
  std::string SignsInfo;
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardCollectionMoreLess+Board";
  using Described = engine::Extends<BoardBase, &MoreLessBoard::ConstValues,
                                    &MoreLessBoard::IdealValues, &MoreLessBoard::SignsInfo>;
};

// Unlike EvenOddLevelConfig, it has no list of even cells; that must come from elsewhere.
struct EvenOddBoard : BoardBase {
  std::vector<int> ConstValues;
  std::vector<int> IdealValues;
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardCollectionEvenOdd+Board";
  using Described =
      engine::Extends<BoardBase, &EvenOddBoard::ConstValues, &EvenOddBoard::IdealValues>;
};

// Regions are not stored here, only PatternId, while JigsawLevelConfig needs them as Groups.
struct JigsawBoard : BoardBase {
  std::vector<int> ConstValues;
  std::vector<int> IdealValues;
  int PatternId = 0;
  int Difficulty = 0;
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardCollectionJigsaw+Board";
  using Described = engine::Extends<BoardBase, &JigsawBoard::ConstValues, &JigsawBoard::IdealValues,
                                    &JigsawBoard::PatternId, &JigsawBoard::Difficulty>;
};

// The two strings differ in length: a 9 by 9 board has 8 * 8 = 64 characters of CellsData but 81
// of VisibilityData, so one index doesn't serve both. The sums of the runs are not stored.
struct KakuroBoard : BoardBase {
  std::string CellsData;  // digits of the cells beyond the first row and column; others are dark
  std::string VisibilityData;  // a character for every cell: '/' and '0' are not given
  static constexpr std::string_view StoredName = "Sudoku.Game.Levels.BoardCollectionKakuro+Board";
  using Described =
      engine::Extends<BoardBase, &KakuroBoard::CellsData, &KakuroBoard::VisibilityData>;
};

// A new board class belongs in this list too.
inline const bool PackedBoardsKnown = engine::Know<ClassicBoard, KillerBoard, MoreLessBoard,
                                                       EvenOddBoard, JigsawBoard, KakuroBoard>();

}  // namespace puzzle

#pragma once
#include <string>
#include <vector>

#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// A puzzle: what it looks like at the start, and its solution. Never changes while it is played.
//
// Class names, members and their order are those of stored games and level packs.
struct LevelConfig {
  virtual ~LevelConfig() = 0;

  GameMode Mode = GameMode::Classic;
  LevelDifficulty Difficulty = LevelDifficulty::Undefined;
  int MaxMistakesCount = 0;              // so many lose the level, when that is switched on
  int LevelId = 0;                       // within its collection
  std::vector<int> CellsData;            // the solution, row by row
  std::vector<int> CellsVisibilityData;  // not 0 where the digit is given
  int Height = 0;
  int Width = 0;
  int MaxNumber = 0;

  int CellCount() const { return Height * Width; }
  // Which part of the board a cell belongs to, such as its box. Bold lines are where parts meet.
  virtual int RegionOf(int cell) const = 0;
  std::vector<std::vector<int>> Regions() const;  // their cells

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Base.Data.LevelConfig";
  using Described =
      engine::Fields<&LevelConfig::Mode, &LevelConfig::Difficulty, &LevelConfig::MaxMistakesCount,
                     &LevelConfig::LevelId, &LevelConfig::CellsData,
                     &LevelConfig::CellsVisibilityData, &LevelConfig::Height, &LevelConfig::Width,
                     &LevelConfig::MaxNumber>;
};
inline LevelConfig::~LevelConfig() = default;

// A board with boxes.
struct ClassicLikeLevelConfig : LevelConfig {
  ~ClassicLikeLevelConfig() override = 0;

  int NonetHeight = 0;
  int NonetWidth = 0;

  int RegionOf(int cell) const override {
    return cell / Width / NonetHeight * (Width / NonetWidth) + cell % Width / NonetWidth;
  }

  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.Base.ClassicLikeLevelConfig";
  using Described = engine::Extends<LevelConfig, &ClassicLikeLevelConfig::NonetHeight,
                                    &ClassicLikeLevelConfig::NonetWidth>;
};
inline ClassicLikeLevelConfig::~ClassicLikeLevelConfig() = default;

struct ClassicLevelConfig : ClassicLikeLevelConfig {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Classic.ClassicLevelConfig";
  using Described = engine::Extends<ClassicLikeLevelConfig>;
};

struct KillerLevelConfig : ClassicLikeLevelConfig {
  std::vector<std::vector<int>> Groups;  // the cages, as indexes of their cells

  // What a cage shows: the sum of its solution.
  int CalcGroupSum(int groupIndex) const {
    int sum = 0;
    for (const int cell : Groups[groupIndex]) sum += CellsData[cell];
    return sum;
  }

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Killer.KillerLevelConfig";
  using Described = engine::Extends<ClassicLikeLevelConfig, &KillerLevelConfig::Groups>;
};

struct MoreLessLevelConfig : ClassicLikeLevelConfig {
  // Four characters a cell; the third stands between it and its right neighbour, the fourth between
  // it and the one below: '<', '>' or anything else for none.
  std::string SignsInfo;

  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.MoreLess.MoreLessLevelConfig";
  using Described = engine::Extends<ClassicLikeLevelConfig, &MoreLessLevelConfig::SignsInfo>;
};

struct EvenOddLevelConfig : ClassicLikeLevelConfig {
  std::vector<int> EvenCells;  // the cells that take even digits only

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.EvenOdd.EvenOddLevelConfig";
  using Described = engine::Extends<ClassicLikeLevelConfig, &EvenOddLevelConfig::EvenCells>;
};

struct JigsawLevelConfig : LevelConfig {
  int PatternId = 0;
  std::vector<std::vector<int>> Groups;  // the regions that stand in for boxes

  int RegionOf(int cell) const override;

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Jigsaw.JigsawLevelConfig";
  using Described =
      engine::Extends<LevelConfig, &JigsawLevelConfig::PatternId, &JigsawLevelConfig::Groups>;
};

struct KakuroLevelConfig : LevelConfig {
  std::vector<int> DeadPoints;               // dark cells; some stand there twice
  std::vector<int> CellsKeysVerticalData;    // the sum of the run below a dark cell, or 0
  std::vector<int> CellsKeysHorizontalData;  // the sum of the run to its right, or 0

  // Each dark cell stands for itself.
  int RegionOf(int cell) const override { return CellsData[cell] == 0 ? cell + 1 : 0; }

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Kakuro.KakuroLevelConfig";
  using Described = engine::Extends<LevelConfig, &KakuroLevelConfig::DeadPoints,
                                    &KakuroLevelConfig::CellsKeysVerticalData,
                                    &KakuroLevelConfig::CellsKeysHorizontalData>;
};

inline const bool LevelConfigsKnown =
    engine::Know<ClassicLevelConfig, KillerLevelConfig, MoreLessLevelConfig, EvenOddLevelConfig,
                 JigsawLevelConfig, KakuroLevelConfig>();

}  // namespace puzzle

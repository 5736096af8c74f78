#pragma once
#include <deque>
#include <memory>
#include <optional>

#include "puzzle/model/level_analytics.h"
#include "puzzle/model/level_config.h"
#include "puzzle/model/level_statistics.h"
#include "puzzle/model/local_level_settings.h"

namespace puzzle {

// The selected cell; (-1, -1) is none.
struct SelectedCellPosition {
  int x = 0;
  int y = 0;

  SelectedCellPosition() = default;
  SelectedCellPosition(int x, int y) : x(x), y(y) {}
  SelectedCellPosition(GridPoint point) : x(point.x), y(point.y) {}
  operator GridPoint() const { return {x, y}; }
  bool operator==(const SelectedCellPosition&) const = default;

  static constexpr bool IsValue = true;
  static constexpr std::string_view StoredName =
      "Sudoku.Game.Mechanics.Base.Undo.SelectedCellPosition";
  using Described = engine::Fields<&SelectedCellPosition::x, &SelectedCellPosition::y>;
};

// The board as it was before a move.
struct BoardSnapshot {
  std::vector<int> Cells;
  std::vector<int> Edits;
  puzzle::SelectedCellPosition SelectedCellPosition{-1, -1};
  bool operator==(const BoardSnapshot&) const = default;

  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Base.Undo.BoardSnapshot";
  using Described = engine::Fields<&BoardSnapshot::Cells, &BoardSnapshot::Edits,
                                   &BoardSnapshot::SelectedCellPosition>;
};

// A player's state of a level, stored after every move.
class LevelData : public engine::Trackable {
 public:
  std::unique_ptr<LocalLevelSettingsBase> LocalSettings;
  LevelStatistics Statistics;
  LevelAnalytics Analytics;

  // A cell holds 0, a digit, or a digit + MaxNumber: one that a hint or autocomplete has locked.
  std::vector<int> Cells;
  // Bit d is note d; bit MaxNumber + 1 says that a hint wrote the notes.
  std::vector<int> Edits;
  std::deque<bool> RewardedCells;  // those that have earned their points
  puzzle::SelectedCellPosition SelectedCellPosition;

  bool EditEnabled = false;      // notes are written, not digits
  std::optional<bool> FastMode;  // nothing where the game does not offer it
  engine::Stack<BoardSnapshot> History;
  // So many boards of the history, from the oldest one, are the same as when the level was saved
  // last.
  std::size_t StoredMoves = 0;

  int HintsCount() const { return _hintsCount; }
  void SetHintsCount(int count) {
    _hintsCount = count;
    HintsCountChanged.Raise(count);
  }
  engine::Event<int> HintsCountChanged;

  // Must run after a level was read, before it is played.
  void OnDeserialized() {
    if (LocalSettings) LocalSettings->OnDeserialized();
  }
  // Whether the level makes sense, and its boards, also those of the history, are boards of that
  // level. The rules rely on that; a store may be damaged.
  bool Fits(const LevelConfig& config) const;

 private:
  int _hintsCount = 1;

 public:
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Base.Data.LevelData";
  using Described =
      engine::Fields<&LevelData::LocalSettings, &LevelData::Statistics, &LevelData::Analytics,
                     &LevelData::Cells, &LevelData::Edits, &LevelData::RewardedCells,
                     &LevelData::SelectedCellPosition, &LevelData::EditEnabled,
                     &LevelData::FastMode, &LevelData::History, &LevelData::_hintsCount>;
};

// Whether a puzzle can be played: known rules, a known size, and every value in its range.
bool IsSound(const LevelConfig& config);

// One class for each mode; it tells which rules a stored level belongs to.
struct ClassicLevelData : LevelData {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Classic.ClassicLevelData";
  using Described = engine::Extends<LevelData>;
};
struct KillerLevelData : LevelData {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Killer.KillerLevelData";
  using Described = engine::Extends<LevelData>;
};
struct JigsawLevelData : LevelData {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Jigsaw.JigsawLevelData";
  using Described = engine::Extends<LevelData>;
};
struct MoreLessLevelData : LevelData {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.MoreLess.MoreLessLevelData";
  using Described = engine::Extends<LevelData>;
};
struct KakuroLevelData : LevelData {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.Kakuro.KakuroLevelData";
  using Described = engine::Extends<LevelData>;
};
struct EvenOddLevelData : LevelData {
  static constexpr std::string_view StoredName = "Sudoku.Game.Mechanics.EvenOdd.EvenOddLevelData";
  using Described = engine::Extends<LevelData>;
};

inline const bool LevelDataKnown =
    engine::Know<LevelData, ClassicLevelData, KillerLevelData, JigsawLevelData,
                     MoreLessLevelData, KakuroLevelData, EvenOddLevelData, BoardSnapshot,
                     SelectedCellPosition, LevelStatistics, LevelAnalytics>();

}  // namespace puzzle

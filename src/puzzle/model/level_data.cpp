/*
 * Decides whether a puzzle and a stored game of it hold together before the rules index into them.
 * IsSound goes in an order where later steps rely on earlier ones: class and size first, then the
 * lengths and digits of the lists, and only then cages, regions and boxes. Fits starts with
 * IsSound, then holds the current board and the history against the solution.
 */
#include "puzzle/model/level_data.h"

#include <algorithm>
#include <cmath>

namespace puzzle {
namespace {

constexpr int LongestSide = 25;  // also the largest digit: notes are bits of one number

bool IsBetween(int value, int least, int most) { return value >= least && value <= most; }

template <class Config>
const Config* As(const LevelConfig& config) {
  return dynamic_cast<const Config*>(&config);
}

// The cast gives null for another class, which turns into false here, so a killer puzzle marked
// Classic is refused.
bool IsOfItsMode(const LevelConfig& config) {
  switch (config.Mode) {
    case GameMode::Classic:
      return As<ClassicLevelConfig>(config);
    case GameMode::Killer:
      return As<KillerLevelConfig>(config);
    case GameMode::Jigsaw:
      return As<JigsawLevelConfig>(config);
    case GameMode::MoreLess:
      return As<MoreLessLevelConfig>(config);
    case GameMode::Kakuro:
      return As<KakuroLevelConfig>(config);
    case GameMode::EvenOdd:
      return As<EvenOddLevelConfig>(config);
    default:
      return false;
  }
}

// Every cell lies in one cage or region.
bool CoverOnce(const std::vector<std::vector<int>>& groups, int cellCount) {
  std::vector<bool> isCovered(cellCount);
  int covered = 0;
  for (const std::vector<int>& group : groups) {
    if (group.empty()) return false;
    for (const int cell : group) {
      if (!IsBetween(cell, 0, cellCount - 1) || isCovered[cell]) return false;
      isCovered[cell] = true;
      ++covered;
    }
  }
  // Duplicates are out by now, so the count alone shows whether a cell was left out: 80 of 81
  // fails.
  return covered == cellCount;
}

// The boxes fill the board, and no digit stands twice in a row, column or box.
bool IsSolution(const ClassicLikeLevelConfig& config) {
  const int boxWidth = config.NonetWidth, boxHeight = config.NonetHeight;
  if (!IsBetween(boxWidth, 1, config.Width) || !IsBetween(boxHeight, 1, config.Height) ||
      config.Width % boxWidth != 0 || config.Height % boxHeight != 0)
    return false;
  // One int per row, column and box, where bit d records digit d. The caller has already checked
  // the length of CellsData and the range of its digits, which keeps the shifts within an int.
  std::vector<int> rows(config.Height), columns(config.Width), boxes(config.CellCount());
  // Sets the digit's bit and looks at the mask as it was before: the first 4 turns 0 into 16 and
  // passes, a second finds 16 and fails.
  const auto isNew = [](int& digits, int digit) {
    return !(std::exchange(digits, digits | 1 << digit) & 1 << digit);
  };
  for (int i = 0; i < config.CellCount(); ++i) {
    const int x = i % config.Width, y = i / config.Width, digit = config.CellsData[i];
    // Box numbers have a stride of Width, wider than needed yet unique: with 3 by 3 boxes on a 9
    // by 9 board, x 7 and y 4 give 1 * 9 + 2 = 11.
    if (!isNew(rows[y], digit) || !isNew(columns[x], digit) ||
        !isNew(boxes[y / boxHeight * config.Width + x / boxWidth], digit))
      return false;
  }
  return true;
}

}  // namespace

bool IsSound(const LevelConfig& config) {
  if (!IsOfItsMode(config) || !IsBetween(config.Width, 1, LongestSide) ||
      !IsBetween(config.Height, 1, LongestSide) || !IsBetween(config.MaxNumber, 1, LongestSide))
    return false;
  const int count = config.CellCount();
  // Kakuro marks its dark cells with 0 in the solution.
  const int leastDigit = config.Mode == GameMode::Kakuro ? 0 : 1;
  if (std::ssize(config.CellsData) != count || std::ssize(config.CellsVisibilityData) != count ||
      !std::ranges::all_of(config.CellsData, [&](int digit) {
        return IsBetween(digit, leastDigit, config.MaxNumber);
      }))
    return false;
  const auto* killer = As<KillerLevelConfig>(config);
  const auto* jigsaw = As<JigsawLevelConfig>(config);
  const auto* kakuro = As<KakuroLevelConfig>(config);
  const auto* boxed = As<ClassicLikeLevelConfig>(config);
  if (kakuro && (std::ssize(kakuro->CellsKeysHorizontalData) != count ||
                 std::ssize(kakuro->CellsKeysVerticalData) != count))
    return false;
  return (!killer || CoverOnce(killer->Groups, count)) &&
         (!jigsaw || CoverOnce(jigsaw->Groups, count)) && (!boxed || IsSolution(*boxed));
}

bool LevelData::Fits(const LevelConfig& config) const {
  if (!IsSound(config)) return false;
  const int count = config.CellCount(), maxNumber = config.MaxNumber;
  // Bits 1 to MaxNumber + 1: for 9 it is 2048 - 2 = 2046, so bit 0 and those above bit 10 must be
  // clear.
  const int noteBits = (2 << (maxNumber + 1)) - 2;
  const auto isBoard = [&](const std::vector<int>& cells, const std::vector<int>& notes,
                           GridPoint selected) {
    if (std::ssize(cells) != count || std::ssize(notes) != count ||
        !IsBetween(selected.x, -1, config.Width - 1) ||
        !IsBetween(selected.y, -1, config.Height - 1))
      return false;
    for (int i = 0; i < count; ++i) {
      // What the player can't change is right, or the level could never be solved.
      const int answer = config.CellsData[i];
      // A given must equal its answer. Above MaxNumber a cell is locked and must hold the answer
      // too: with 9 and an answer of 4, 13 passes and 12 fails. From 0 to MaxNumber right and
      // wrong both pass, as the player can still change them.
      const bool isRight = config.CellsVisibilityData[i] != 0 ? cells[i] == answer
                           : cells[i] > maxNumber             ? cells[i] == answer + maxNumber
                                                              : cells[i] >= 0;
      if (!isRight || (notes[i] & ~noteBits) != 0) return false;
    }
    return true;
  };
  return std::ssize(RewardedCells) == count && std::isfinite(Statistics.TimePlayed) &&
         isBoard(Cells, Edits, SelectedCellPosition) &&
         std::ranges::all_of(History, [&](const BoardSnapshot& board) {
           return isBoard(board.Cells, board.Edits, board.SelectedCellPosition);
         });
}

}  // namespace puzzle

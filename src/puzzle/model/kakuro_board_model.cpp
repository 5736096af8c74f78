/*
 * Runs a board where a run of white cells, not a whole line, is the unit. GetBlocksData grows the
 * two runs through a cell, and what the cell sees, what it completes and which digit sets still
 * fit are read from them. The helper lists the sets for a run's sum, then thins them out by the
 * digits already in the run.
 */
#include "puzzle/model/kakuro_board_model.h"

#include <algorithm>

namespace puzzle {

void KakuroBoardModel::InitializeDataSelectedCell() {
  int selected = -1;
  for (int i = 0; i < _config.CellCount(); ++i) {
    if (_config.CellsData[i] == 0) continue;
    // Remembered before the visibility test, so that the last white cell is selected if none has
    // visibility 0. Without any white cell the position is {-1, 0}.
    selected = i;
    if (_config.CellsVisibilityData[i] == 0) break;
  }
  _levelData.SelectedCellPosition =
      selected < 0 ? GridPoint{-1, 0} : GetInverseFlattenIndex(selected);
}

bool KakuroBoardModel::IsCellMutable(int index) const {
  return _config.CellsData[index] != 0 && BoardModelBase::IsCellMutable(index);
}

void KakuroBoardModel::GetBlocksData(GridPoint cell, Run& colBlock, Run& rowBlock) const {
  // Both runs start as the cell alone, and a dark cell keeps them so. In a row 0 5 3 0 the cell at
  // x = 2 grows to First 1 and Last 2. The loops test the board's edge before IsWhite, which would
  // otherwise look up a cell outside the row.
  rowBlock = {cell.y, cell.x, cell.x};
  colBlock = {cell.x, cell.y, cell.y};
  if (!IsWhite(cell)) return;
  while (rowBlock.First > 0 && IsWhite({rowBlock.First - 1, cell.y})) --rowBlock.First;
  while (rowBlock.Last < _config.Width - 1 && IsWhite({rowBlock.Last + 1, cell.y})) ++rowBlock.Last;
  while (colBlock.First > 0 && IsWhite({cell.x, colBlock.First - 1})) --colBlock.First;
  while (colBlock.Last < _config.Height - 1 && IsWhite({cell.x, colBlock.Last + 1}))
    ++colBlock.Last;
}

std::vector<GridPoint> KakuroBoardModel::CellsSeenFrom(GridPoint cell) const {
  Run column, row;
  GetBlocksData(cell, column, row);
  std::vector<GridPoint> seen;
  for (int y = column.First; y <= column.Last; ++y) seen.push_back({cell.x, y});
  for (int x = row.First; x <= row.Last; ++x) seen.push_back({x, cell.y});
  return seen;
}

CellChangedMeta::EventType KakuroBoardModel::CheckFullElement(GridPoint cell, Box&) const {
  Run column, row;
  GetBlocksData(cell, column, row);
  bool isRowFull = true, isColumnFull = true;
  for (int x = row.First; x <= row.Last; ++x) isRowFull &= IsCellFilledAndOk(Index({x, cell.y}));
  for (int y = column.First; y <= column.Last; ++y)
    isColumnFull &= IsCellFilledAndOk(Index({cell.x, y}));

  EventType flags = EventType::None;
  if (isRowFull) flags = With(flags, EventType::HLineComplete);
  if (isColumnFull) flags = With(flags, EventType::VLineComplete);
  return WithAllComplete(flags, With(EventType::HLineComplete, EventType::VLineComplete));
}

// Combinations ----------------------------------------------------------------------------------

std::vector<int> CombinationsHelper::GetCombinations(int numbersCount, int maxNumber,
                                                     int targetSum) {
  std::vector<int> sets, chosen;
  const auto choose = [&](const auto& self, int next, int rest) -> void {
    if (static_cast<int>(chosen.size()) == numbersCount) {
      if (rest == 0) sets.insert(sets.end(), chosen.begin(), chosen.end());
      return;
    }
    // Starting above the last digit keeps a set ascending and without repeats; stopping at rest
    // keeps the remainder from going negative. For two digits with the sum 5, 1 leaves 4 and 2
    // leaves 3, so the result is 1 4 2 3.
    for (int digit = next; digit <= std::min(maxNumber, rest); ++digit) {
      chosen.push_back(digit);
      self(self, digit + 1, rest - digit);
      chosen.pop_back();
    }
  };
  choose(choose, 1, targetSum);
  return sets;
}

void CombinationsHelper::Filter(int numbersCount, std::vector<int>& list, int numberRequired) {
  // Steps set by set, so the list must hold whole sets and numbersCount must be above zero. From 1
  // 4 2 3, requiring 4 erases 2 3; erase returns the place to go on from.
  for (auto set = list.begin(); set != list.end();) {
    const auto end = set + numbersCount;
    set = std::find(set, end, numberRequired) == end ? list.erase(set, end) : end;
  }
}

void CombinationsHelper::GetCombinations(GridPoint cell, const KakuroBoardModel& model,
                                         Combinations& row, Combinations& column) {
  KakuroBoardModel::Run columnRun, rowRun;
  // The column comes first here, while this method's own parameters have the row first. Both are
  // of one type, so a swap would compile.
  model.GetBlocksData(cell, columnRun, rowRun);
  const KakuroLevelConfig& config = model.Config();

  const auto collect = [&](const KakuroBoardModel::Run& run, const std::vector<int>& sums,
                           const auto& cellAt, Combinations& result) {
    result.Size = run.Length();
    result.Digits.clear();
    if (run.First == 0) return;  // the border has no cell before it, and no runs
    result.Digits =
        GetCombinations(run.Length(), config.MaxNumber, sums[model.Index(cellAt(run.First - 1))]);
    // Zero is an empty cell and filters nothing. A digit that fits none of the sets leaves the
    // list empty.
    for (int i = run.First; i <= run.Last; ++i)
      if (const int digit = model.GetCell(model.Index(cellAt(i))))
        Filter(run.Length(), result.Digits, digit);
  };
  const auto inRow = [&](int x) { return GridPoint{x, cell.y}; };
  const auto inColumn = [&](int y) { return GridPoint{cell.x, y}; };
  collect(rowRun, config.CellsKeysHorizontalData, inRow, row);
  collect(columnRun, config.CellsKeysVerticalData, inColumn, column);
}

}  // namespace puzzle

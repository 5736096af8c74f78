/*
 * Adds cages to a board with boxes: their sums, their verdict and their neighbours. The
 * constructor turns the config's lists of cells into one cage number per cell, and look-ups by
 * cell go through that table. GetCellSate judges a cage as a whole, so one digit can change the
 * verdict on its other cells, and OnAfterCellChanged sends these an update.
 */
#include "puzzle/model/killer_board_model.h"

#include <algorithm>
#include <stdexcept>

#include "puzzle/contract/level_meta_info.h"
#include "puzzle/progress/game_constants.h"
#include "services/config/config_controller.h"

namespace puzzle {

// Goes from the last cage to the first, so that the first one writes last and wins. A cell index
// outside the board throws.
KillerBoardModel::KillerBoardModel(KillerLevelData& data, const KillerLevelConfig& config)
    : ClassicLikeBoardModelBase(data, config),
      _killerConfig(config),
      _groupOfCell(config.CellCount(), -1) {
  // A cell that stands in two cages belongs to the first.
  for (int group = static_cast<int>(config.Groups.size()) - 1; group >= 0; --group)
    for (const int cell : config.Groups[group]) _groupOfCell.at(cell) = group;
}

int KillerBoardModel::GetGroupIndexOfACell(int cellIndex) const {
  // An index outside the table throws here, a cell without a cage below.
  const int group = _groupOfCell.at(cellIndex);
  if (group >= 0) return group;
  throw std::out_of_range("No group found for cellIndex = " + std::to_string(cellIndex) +
                          "; KillerBoard:" + engine::EnumName(_config.Difficulty) + ":" +
                          std::to_string(_config.LevelId) + " (cellIndex)");
}

int KillerBoardModel::GetInputSumOfAGroup(const std::vector<int>& cells) const {
  int sum = 0;
  for (const int cell : cells) sum += GetCell(cell);
  return sum;
}

int KillerBoardModel::GetDesiredSumOfAGroup(const std::vector<int>& cells) const {
  // The target is added up from the cells' answers, not read from a sum in the config.
  int sum = 0;
  for (const int cell : cells) sum += GetCellAnswer(cell);
  return sum;
}

bool KillerBoardModel::GroupIsFilled(const std::vector<int>& cells) const {
  return std::ranges::all_of(cells, [&](int cell) { return CellIsFilled(cell); });
}

bool KillerBoardModel::CheckFullCage(GridPoint cell) const {
  return std::ranges::all_of(GetGroupOfACell(Index(cell)),
                             [&](int other) { return IsCellFilledAndOk(other); });
}

// Judging ---------------------------------------------------------------------------------------

bool KillerBoardModel::AreCageSumsChecked() const {
  return GetSettingsValue(SettingsItemType::AutoCheckMistakes) ||
         GetSettingsValue(SettingsItemType::HighlightDuplicates) ||
         services::ConfigValue(ExtendedParams::IsCheckCellsEnabled, 0) == 1;
}

bool KillerBoardModel::IsCageWrong(const std::vector<int>& cells) const {
  // With a target of 6 in a cage of three, 1 and 2 are still open, 1 and 5 leave nothing for the
  // third cell, and 1 and 6 are over.
  const int entered = GetInputSumOfAGroup(cells);
  const int target = GetDesiredSumOfAGroup(cells);
  // Over the sum; full without it; or at the sum with cells still empty.
  return entered > target || GroupIsFilled(cells) != (entered == target);
}

CellState KillerBoardModel::GetCellSate(int index, bool onlyBaseCheck) const {
  const CellState state = ClassicLikeBoardModelBase::GetCellSate(index, onlyBaseCheck);
  // Cells that can't be changed keep the base's verdict even in a wrong cage. These returns also
  // come before the cage look-up, which throws for a cell without one.
  if (onlyBaseCheck || state == CellState::Error || !IsCellMutable(index)) return state;
  if (GameModeHelper::CurrentGameMode != GameMode::Killer) return state;
  return IsCageWrong(GetGroupOfACell(index)) && AreCageSumsChecked() ? CellState::Error : state;
}

CellChangedMeta::EventType KillerBoardModel::CheckFullElement(GridPoint cell, Box& box) const {
  // The base has already run WithAllComplete, so the cage plays no part in that step.
  const EventType flags = ClassicLikeBoardModelBase::CheckFullElement(cell, box);
  return CheckFullCage(cell) ? With(flags, EventType::CageComplete) : flags;
}

void KillerBoardModel::OnAfterCellChanged(CellChangedMeta& meta) {
  ClassicLikeBoardModelBase::OnAfterCellChanged(meta);
  // The loop below sends updates itself; one that came back here would otherwise set off another
  // round among the same cells.
  if (meta.Has(EventType::Update)) return;
  const int changed = Index(meta.CellPosition);
  for (const int cell : GetGroupOfACell(changed)) {
    if (cell == changed) continue;
    CellChangedMeta update(GetInverseFlattenIndex(cell), EventType::Update);
    CallCellChangedEvents(update);
  }
}

// Neighbours ------------------------------------------------------------------------------------

std::vector<int> KillerBoardModel::GetAdjacentCellsOfAGroup(int groupIndex) const {
  const int width = _config.Width;
  std::vector<int> around;
  const auto add = [&](int cell) {
    const bool isInside = cell >= 0 && cell < _config.CellCount();
    if (isInside && _groupOfCell[cell] != groupIndex && !std::ranges::count(around, cell))
      around.push_back(cell);
  };
  for (const int cell : _killerConfig.Groups[groupIndex]) {
    add(cell - width);
    add(cell + width);
    // Left and right need the column as well: on a board 9 wide, 9 - 1 = 8 is inside the board but
    // at the far end of the row above.
    if (cell % width != 0) add(cell - 1);
    if (cell % width != width - 1) add(cell + 1);
  }
  return around;
}

std::vector<int> KillerBoardModel::GetAdjacentGroupsOfAGroup(int groupIndex) const {
  std::vector<int> groups;
  for (const int cell : GetAdjacentCellsOfAGroup(groupIndex)) {
    // Throws if a neighbouring cell lies in no cage.
    const int group = GetGroupIndexOfACell(cell);
    if (!std::ranges::count(groups, group)) groups.push_back(group);
  }
  return groups;
}

}  // namespace puzzle

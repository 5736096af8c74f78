#include "puzzle/model/level_data.h"

#include <algorithm>

namespace puzzle {

bool LevelData::Fits(const LevelConfig& config) const {
  const auto count = static_cast<std::size_t>(config.CellCount());
  const auto isBoard = [&](const std::vector<int>& cells, const std::vector<int>& notes,
                           GridPoint selected) {
    return cells.size() == count && notes.size() == count && selected.x < config.Width &&
           selected.y < config.Height && selected.x >= -1 && selected.y >= -1;
  };
  return config.CellsData.size() == count && config.CellsVisibilityData.size() == count &&
         RewardedCells.size() == count && isBoard(Cells, Edits, SelectedCellPosition) &&
         std::ranges::all_of(History, [&](const BoardSnapshot& board) {
           return isBoard(board.Cells, board.Edits, board.SelectedCellPosition);
         });
}

}  // namespace puzzle

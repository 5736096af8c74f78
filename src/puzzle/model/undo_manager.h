#pragma once
#include <algorithm>
#include <optional>

#include "puzzle/model/level_data.h"

namespace puzzle {

// Keeps the boards before each move in the level's history.
class UndoManager {
 public:
  explicit UndoManager(LevelData& levelData) : _levelData(levelData) {}

  void SaveState() {
    _levelData.History.Push({_levelData.Cells, _levelData.Edits, _levelData.SelectedCellPosition});
  }
  // The newest one, which is taken out; nothing when there is none.
  std::optional<BoardSnapshot> Undo() {
    if (_levelData.History.empty()) return std::nullopt;
    BoardSnapshot newest = _levelData.History.Pop();
    _levelData.StoredMoves = std::min(_levelData.StoredMoves, _levelData.History.size());
    return newest;
  }

 private:
  LevelData& _levelData;
};

}  // namespace puzzle

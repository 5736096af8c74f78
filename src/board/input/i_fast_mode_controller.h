#pragma once
#include "engine/base/event.h"

namespace board {

// What has happened on the board.
enum class BoardUpdateType { None, Select, SetValue, Undo };

// What the number pad has to know of the board for fast input, where its active number follows the
// selected cell.
class IFastModeController : public engine::Trackable {
 public:
  // With the digit of the selected cell, 0 for none, and its answer.
  engine::Event<int, int, BoardUpdateType> BoardUpdated;

  virtual int SelectedCellValue() const = 0;
  virtual int SelectedCellAnswer() const = 0;
  virtual void SaveSelectedCell(int number) = 0;  // selects the first cell with that number
  virtual void ShowPopupIfNeed() = 0;             // explains fast input, the first time
};

}  // namespace board

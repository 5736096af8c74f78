#pragma once
#include "engine/base/event.h"

namespace board {

class IBoardController;

// What has happened on the board.
enum class BoardUpdateType { None, Select, SetValue, Undo };

// What the number pad has to know of the board for fast input, where its active number follows the
// selected cell.
class IFastModeController : public engine::Trackable {
 public:
  // With the digit of the selected cell, 0 for none, and its answer.
  engine::Event<int, int, BoardUpdateType> BoardUpdated;

  // Follows the board of a level, once that is initialised itself: it has to hear of everything
  // before this does.
  virtual void Initialize(IBoardController& boardController) = 0;
  virtual void Unsubscribe() = 0;

  virtual int SelectedCellValue() const = 0;
  virtual int SelectedCellAnswer() const = 0;
  virtual void SaveSelectedCell(int number) = 0;  // selects the first cell with that number
  virtual void ShowPopupIfNeed() = 0;             // explains fast input, the first time
};

}  // namespace board

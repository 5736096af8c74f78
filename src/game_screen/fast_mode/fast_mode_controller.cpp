/*
 * Follows the clicks and cell changes of one board and tells of them as selecting, setting or
 * undoing. Initialize ties it to a board and Unsubscribe lets go again; in between, the last
 * changed cell links the two handlers, so that a click on a cell that has just changed is not told
 * as a new selection. The other methods read or move the selected cell, and show the popup once.
 */
#include "game_screen/fast_mode/fast_mode_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "game_screen/fast_mode/fast_mode_popup_controller.h"
#include "puzzle/model/board_model.h"

namespace game_screen {

using board::BoardUpdateType;

void FastModeController::Initialize(board::IBoardController& boardController) {
  // Lets go of an earlier board first, or its events would still arrive here.
  Unsubscribe();
  _boardController = &boardController;
  boardController.View().CellClick.Add<&FastModeController::OnCellClick>(this);
  boardController.Model().CellChanged.Add<&FastModeController::OnCellChanged>(this);
  // A saved level may have been left in fast input.
  Tell(BoardUpdateType::Select);
}

void FastModeController::Unsubscribe() {
  _lastChangedCell.reset();
  if (!_boardController) return;
  _boardController->View().CellClick.Remove<&FastModeController::OnCellClick>(this);
  _boardController->Model().CellChanged.Remove<&FastModeController::OnCellChanged>(this);
  // Null marks that nothing is subscribed, so a second call returns early and the cell getters
  // fall back to their defaults.
  _boardController = nullptr;
}

// The board ---------------------------------------------------------------------------------------

void FastModeController::OnCellChanged(puzzle::CellChangedMeta& change) {
  using enum puzzle::CellChangedMeta::EventType;
  // Such changes neither mark the cell nor are told on.
  if (change.Has(Update)) return;
  const puzzle::GridPoint selected = _boardController->Model().Data().SelectedCellPosition;
  if (change.CellPosition == selected) _lastChangedCell = selected;
  Tell(change.Has(Undone) ? BoardUpdateType::Undo : BoardUpdateType::SetValue);
}

void FastModeController::OnCellClick(int x, int y) {
  // The exchange forgets the cell whatever was clicked. After a change in the selected cell (4,
  // 2), the first click on (4, 2) is swallowed and the second tells Select; a click on (5, 2)
  // tells Select at once.
  if (std::exchange(_lastChangedCell, std::nullopt) != puzzle::GridPoint{x, y})
    Tell(BoardUpdateType::Select);
}

// The selected cell -------------------------------------------------------------------------------

std::optional<int> FastModeController::SelectedIndex() const {
  if (!_boardController) return std::nullopt;
  const puzzle::IBoardModel& model = _boardController->Model();
  const puzzle::GridPoint cell = model.Data().SelectedCellPosition;
  // A negative coordinate means that no cell is selected.
  return cell.x < 0 || cell.y < 0 ? std::nullopt : std::optional(model.Index(cell));
}

int FastModeController::SelectedCellValue() const {
  const std::optional<int> index = SelectedIndex();
  // Without a board or a selection this gives 0, as does SelectedCellAnswer.
  return index ? _boardController->Model().GetCell(*index) : 0;
}

int FastModeController::SelectedCellAnswer() const {
  const std::optional<int> index = SelectedIndex();
  return index ? _boardController->Model().GetCellAnswer(*index) : 0;
}

void FastModeController::SaveSelectedCell(int number) {
  _lastChangedCell.reset();  // its next tap is about another number
  if (!_boardController) return;
  const puzzle::IBoardModel& model = _boardController->Model();
  const auto& cells = model.Data().Cells;
  // Takes the first cell in board order that holds the number; if none does, the selection stays
  // where it was.
  const auto found = std::ranges::find(cells, number);
  if (found != cells.end())
    model.Data().SelectedCellPosition =
        model.GetInverseFlattenIndex(static_cast<int>(found - cells.begin()));
}

// -------------------------------------------------------------------------------------------------

void FastModeController::ShowPopupIfNeed() {
  auto& data = core::Service<core::IDataProvider>();
  // The stored flag counts as false until it is first written, so the popup opens once and later
  // calls end here.
  if (data.GetValue(PopupKey, false)) return;
  core::Service<ui::IWindowsManager>().Open<FastModePopupController>(true);
  data.SetValue(PopupKey, true);
}

}  // namespace game_screen

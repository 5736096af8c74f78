#include "game_screen/fast_mode/fast_mode_controller.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "game_screen/fast_mode/fast_mode_popup_controller.h"
#include "puzzle/model/board_model.h"

namespace game_screen {

using board::BoardUpdateType;
using Controller = FastModeController;

void Controller::Initialize(board::IBoardController& boardController) {
  Unsubscribe();
  _boardController = &boardController;
  boardController.View().CellClick.Add<&Controller::OnCellClick>(this);
  boardController.Model().CellChanged.Add<&Controller::OnCellChanged>(this);
  // A saved level may have been left in fast input.
  Tell(BoardUpdateType::Select);
}

void Controller::Unsubscribe() {
  _lastChangedCell.reset();
  if (!_boardController) return;
  _boardController->View().CellClick.Remove<&Controller::OnCellClick>(this);
  _boardController->Model().CellChanged.Remove<&Controller::OnCellChanged>(this);
  _boardController = nullptr;
}

// The board ---------------------------------------------------------------------------------------

void Controller::OnCellChanged(puzzle::CellChangedMeta& change) {
  using enum puzzle::CellChangedMeta::EventType;
  if (change.Has(Update)) return;
  const puzzle::GridPoint selected = _boardController->Model().Data().SelectedCellPosition;
  if (change.CellPosition == selected) _lastChangedCell = selected;
  Tell(change.Has(Undone) ? BoardUpdateType::Undo : BoardUpdateType::SetValue);
}

void Controller::OnCellClick(int x, int y) {
  if (std::exchange(_lastChangedCell, std::nullopt) != puzzle::GridPoint{x, y})
    Tell(BoardUpdateType::Select);
}

// The selected cell -------------------------------------------------------------------------------

std::optional<int> Controller::SelectedIndex() const {
  if (!_boardController) return std::nullopt;
  const puzzle::IBoardModel& model = _boardController->Model();
  const puzzle::GridPoint cell = model.Data().SelectedCellPosition;
  return cell.x < 0 || cell.y < 0 ? std::nullopt : std::optional(model.Index(cell));
}

int Controller::SelectedCellValue() const {
  const std::optional<int> index = SelectedIndex();
  return index ? _boardController->Model().GetCell(*index) : 0;
}

int Controller::SelectedCellAnswer() const {
  const std::optional<int> index = SelectedIndex();
  return index ? _boardController->Model().GetCellAnswer(*index) : 0;
}

void Controller::SaveSelectedCell(int number) {
  _lastChangedCell.reset();  // its next tap is about another number
  if (!_boardController) return;
  const puzzle::IBoardModel& model = _boardController->Model();
  const auto& cells = model.Data().Cells;
  const auto found = std::ranges::find(cells, number);
  if (found != cells.end())
    model.Data().SelectedCellPosition =
        model.GetInverseFlattenIndex(static_cast<int>(found - cells.begin()));
}

// -------------------------------------------------------------------------------------------------

void Controller::ShowPopupIfNeed() {
  auto& data = core::Service<core::IDataProvider>();
  if (data.GetValue(PopupKey, false)) return;
  core::Service<ui::IWindowsManager>().Open<FastModePopupController>(true);
  data.SetValue(PopupKey, true);
}

}  // namespace game_screen

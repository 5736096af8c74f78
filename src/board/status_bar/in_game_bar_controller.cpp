/*
 * Hands the model and the pause button's listener from one bar view to the next.
 */
#include "board/status_bar/in_game_bar_controller.h"

namespace board {

void InGameBarController::SetView(InGameBarView* view) {
  // Setting the same view again must not add a second listener to its button.
  if (_view == view) return;
  if (_view) {
    _view->PauseButton().Clicked.Remove<&InGameBarController::OnPauseButtonClick>(this);
    _view->Uninitialize();
  }
  _view = view;
  if (!view) return;
  view->Initialize(_model);
  view->PauseButton().Clicked.Add<&InGameBarController::OnPauseButtonClick>(this);
}

void InGameBarController::OnPauseButtonClick() {
  // Pausing may take the action away.
  if (const auto pause = _pause) pause();
}

}  // namespace board

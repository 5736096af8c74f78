/*
 * Keeps the marks in step with the scroll and turns a page on a click, first forwards and then
 * backwards.
 */
#include "menus/help/pagination_controller.h"

namespace menus {

void PaginationController::Follow(TutorialScroll& scroll) {
  _scroll = &scroll;
  _scroll->PageChanged.Add<&PaginationController::SetToggle>(this);
  _scroll->PageChangeEnded.Add<&PaginationController::OnPageChangeEnd>(this);
  _button->Clicked.Add<&PaginationController::OnClick>(this);
  SetToggle(_scroll->CurrentPage());
}

void PaginationController::SetToggle(int index) {
  if (index < 0 || index >= Count()) return;
  _currentToggle = index;
  _toggles[index]->SetOn(true);
}

void PaginationController::OnClick() {
  if (_isPressed) return;
  // Turns round at the ends: three pages go 0, 1, 2, 1, 0. A single page gives target 1, which is
  // out of range, so nothing is locked.
  if (_currentToggle == Count() - 1) _step = -1;
  if (_currentToggle == 0) _step = 1;
  const int target = _currentToggle + _step;
  if (target < 0 || target >= Count()) return;
  _isPressed = true;
  if (_step > 0)
    _scroll->OnNextButton();
  else
    _scroll->OnPreviousButton();
}

}  // namespace menus

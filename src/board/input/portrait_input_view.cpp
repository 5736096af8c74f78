#include "board/input/portrait_input_view.h"

namespace board {

void PortraitInputView::OnCreate() {
  InputViewBase::OnCreate();
  _scrollRect->Changed.Add<&PortraitInputView::OnPagesMoved>(this);
  _scrollRect->BeginDrag.Add<&PortraitInputView::OnPageTurning>(this);
  _scrollRect->Snapped.Add<&PortraitInputView::OnPageTurned>(this);
  _pagination->IndexChangedByClick.Add<&PortraitInputView::TurnTo>(this);
}

void PortraitInputView::LayOutNumbers(int count) {
  _pagesCount = FillChunks(count, _numbersChunkSize);
  for (NumberButton* button : NumberButtons()) button->DragTarget = _scrollRect.Get();
  _scrollRect->Refresh();
  _scrollRect->SetEnabled(_pagesCount > 1);
  _pagination->Initialize(_pagesCount, 0);
}

void PortraitInputView::ShowUsable(bool isUsable) {
  InputViewBase::ShowUsable(isUsable);
  _scrollRect->SetEnabled(isUsable && _pagesCount > 1);
}

// Pages -----------------------------------------------------------------------------------------

void PortraitInputView::OnPagesMoved(engine::Vec2) {
  if (Model() && _pagesCount > 1) Model()->ResetLongPress.Raise();
}

void PortraitInputView::OnPageTurning() {
  if (_gradients) _gradients->SetActive(true);
}

void PortraitInputView::OnPageTurned() {
  if (_gradients) _gradients->SetActive(false);
  if (_pagesCount > 1) _pagination->SetIndex(_scrollRect->NearestItem());
}

// A finger that was moving a page is gone.
void PortraitInputView::OnFocus(bool isFocused) {
  if (isFocused) TurnTo(_pagination->Index());
}

}  // namespace board

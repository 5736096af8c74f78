/*
 * Spreads the numbers over swiped pages and keeps the scroller and the page dots in step. A swipe
 * reports its page to the dots, a click on a dot scrolls to its page.
 */
#include "board/input/portrait_input_view.h"

namespace board {

void PortraitInputView::OnCreate() {
  InputViewBase::OnCreate();
  _scrollRect->BeginDrag.Add<&PortraitInputView::OnPagesMove>(this);
  _scrollRect->PageChanged.Add(this, [this](int) { OnPagesMove(); });
  _scrollRect->PageChangeEnded.Add<&PortraitInputView::OnPageTurned>(this);
  _pagination->IndexChangedByClick.Add<&PortraitInputView::TurnTo>(this);
}

void PortraitInputView::LayOutNumbers(int count) {
  // With chunks of 9, 16 numbers make two pages and 9 make one, which can't be scrolled.
  _pagesCount = FillChunks(count, _numbersChunkSize);
  for (NumberButton* button : NumberButtons()) button->DragTarget = _scrollRect.Get();
  _scrollRect->SetEnabled(_pagesCount > 1);
  _pagination->Initialize(_pagesCount, 0);
  // A new layout starts at the first page, without the animation TurnTo asks for.
  _scrollRect->SetPage(_pagination->Index());
}

void PortraitInputView::ShowUsable(bool isUsable) {
  InputViewBase::ShowUsable(isUsable);
  _scrollRect->SetEnabled(isUsable && _pagesCount > 1);
}

void PortraitInputView::PlaceNumbers(bool isCentral) {
  _bottomFlexHeight->SetActive(isCentral);
  _bottomFixHeight->SetActive(!isCentral);
}

// Pages -----------------------------------------------------------------------------------------

void PortraitInputView::OnPagesMove() {
  // Pages can move while no model is set.
  if (Model()) Model()->ResetLongPress.Raise();
  if (_gradients) _gradients->SetActive(true);
}

void PortraitInputView::OnPageTurned(int page) {
  if (_gradients) _gradients->SetActive(false);
  _pagination->SetIndex(page);
}

// A finger that was moving a page is gone.
void PortraitInputView::OnFocus(bool isFocused) {
  // Glides back to the page the dots show.
  if (isFocused) TurnTo(_pagination->Index());
}

}  // namespace board

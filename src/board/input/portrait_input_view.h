#pragma once
#include "board/input/input_view_base.h"
#include "ui/controls/pagination.h"
#include "ui/controls/snapped_scroll_rect.h"

namespace board {

// The controls below the board. The number pad has pages of nine numbers, to be swiped.
class PortraitInputView : public InputViewBase {
 public:
  void OnCreate() override;
  void OnFocus(bool isFocused) override;

  // Where the pad stands below the tools: midway, as it does at first, or at the lower edge.
  void PlaceNumbersCentral() { PlaceNumbers(true); }
  void PlaceNumbersBottom() { PlaceNumbers(false); }

 protected:
  void LayOutNumbers(int count) override;
  void ShowUsable(bool isUsable) override;

 private:
  void PlaceNumbers(bool isCentral);
  void OnPagesMove();
  void OnPageTurned(int page);
  void TurnTo(int page) { _scrollRect->SetPage(page, true); }

  engine::Ref<ui::SnappedScrollRect> _scrollRect;
  engine::Ref<ui::Pagination> _pagination;
  engine::OptionalRef<engine::Node> _gradients;  // shade the edges while pages move
  engine::Ref<engine::Node> _bottomFlexHeight, _bottomFixHeight;
  int _numbersChunkSize = 9;

  int _pagesCount = 0;

 public:
  using Described =
      engine::Extends<InputViewBase, &PortraitInputView::_scrollRect,
                      &PortraitInputView::_pagination, &PortraitInputView::_gradients,
                      &PortraitInputView::_bottomFlexHeight, &PortraitInputView::_bottomFixHeight,
                      &PortraitInputView::_numbersChunkSize>;
};
inline const bool PortraitInputViewKnown = engine::Know<PortraitInputView>();

}  // namespace board

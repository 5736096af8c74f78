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

 protected:
  void LayOutNumbers(int count) override;
  void ShowUsable(bool isUsable) override;

 private:
  void OnPagesMove();
  void OnPageTurned(int page);
  void TurnTo(int page) { _scrollRect->SetPage(page, true); }

  engine::Ref<ui::SnappedScrollRect> _scrollRect;
  engine::Ref<ui::Pagination> _pagination;
  engine::OptionalRef<engine::Node> _gradients;  // shade the edges while pages move
  int _numbersChunkSize = 9;

  int _pagesCount = 0;

 public:
  using Described = engine::Extends<InputViewBase, &PortraitInputView::_scrollRect,
                                    &PortraitInputView::_pagination, &PortraitInputView::_gradients,
                                    &PortraitInputView::_numbersChunkSize>;
};
inline const bool PortraitInputViewKnown = engine::Know<PortraitInputView>();

}  // namespace board

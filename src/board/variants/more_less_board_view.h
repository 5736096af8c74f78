#pragma once
#include "board/classic_like_board_view.h"
#include "board/variants/more_less_signs.h"

namespace board {

// A classic board with signs between cells that tell which of them has the greater digit.
class MoreLessBoardView : public ClassicLikeBoardViewBase {
 public:
  void SetPaused(bool isPaused) override;

 protected:
  // The signs need room.
  CellConfig WritingFor(int maxNumber) const override {
    return CellConfig::InMiddle(maxNumber, 8.6f, 8.8f);
  }
  bool MarksEveryMistake() const override { return true; }
  void CreateBoard() override;
  void ApplyHighlights() override;

 private:
  CellModifier GroundOf(const MoreLessSign& sign) const;

  engine::Ref<MoreLessSigns> _signs;

 public:
  using Described = engine::Extends<BoardViewBase, &MoreLessBoardView::_signs>;
};
inline const bool MoreLessBoardViewKnown = engine::Know<MoreLessBoardView>();

}  // namespace board

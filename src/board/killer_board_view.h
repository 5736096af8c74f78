#pragma once
#include "board/cage_colors.h"
#include "board/classic_like_board_view.h"
#include "board/killer_cell.h"
#include "engine/ui/graphics/box.h"

namespace board {

// A board with cages: their seams and sums, and in some themes a colour for each.
class KillerBoardView : public ClassicLikeBoardViewBase {
 public:
  void AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) override;

 protected:
  CellConfig WritingFor(int) const override { return {}; }
  engine::Color ThinLineColor() const override;
  void CreateBoard() override;
  void ApplyHighlights() override;
  void Animate(const puzzle::CellChangedMeta& meta) override;

 private:
  const puzzle::KillerLevelConfig& KillerConfig() const;
  KillerCell& KillerCellAt(int index) const { return static_cast<KillerCell&>(*Cells()[index]); }
  void PaintGroups();
  void AnimationFullCage(puzzle::GridPoint start);
  engine::Node& Frame() const { return _multicolorOverlayCell->Owner(); }

  // Lies over the selected cell where cages have colours, so that its own is told from theirs.
  engine::Ref<engine::Box> _multicolorOverlayCell;
  std::vector<int> primaryColors{1, 2, 3, 4, 5, 6, 7};
  std::vector<int> secondaryColors;
  int fallbackColor = 7;

 public:
  using Described =
      engine::Extends<BoardViewBase, &KillerBoardView::_multicolorOverlayCell,
                      &KillerBoardView::primaryColors, &KillerBoardView::secondaryColors,
                      &KillerBoardView::fallbackColor>;
};
inline const bool KillerBoardViewKnown = engine::Know<KillerBoardView>();

}  // namespace board

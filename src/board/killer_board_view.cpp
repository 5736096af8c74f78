/*
 * Adds cages to the classic board. CreateBoard lets the base make the cells, then gives each caged
 * cell its seam and sum and each cage a colour index. Later calls extend what the base does:
 * highlights also place a frame over the selected cell, fades include that frame, and a completed
 * cage is animated.
 */
#include "board/killer_board_view.h"

#include <algorithm>

#include "puzzle/model/killer_board_model.h"

namespace board {

using puzzle::GridPoint;
using Helper = KillerBoardViewHelper;

const puzzle::KillerLevelConfig& KillerBoardView::KillerConfig() const {
  return dynamic_cast<const puzzle::KillerLevelConfig&>(Config());
}

void KillerBoardView::CreateBoard() {
  // The cells must exist first: KillerCellAt reaches into them by index and casts without a check.
  ClassicLikeBoardViewBase::CreateBoard();
  const puzzle::KillerLevelConfig& config = KillerConfig();
  for (const Helper::GroupInfo& group : Helper::GetGroupsInfo(config))
    for (const Helper::CellInfo& cell : group.CellsInfo)
      KillerCellAt(cell.Index).ShowCage(Helper::GetSeam(config, group, cell), cell.Sum);
  PaintGroups();
  _multicolorOverlayCell->SetAlpha(1);
}

void KillerBoardView::PaintGroups() {
  const auto& model = dynamic_cast<const puzzle::KillerBoardModel&>(Model());
  const auto& groups = KillerConfig().Groups;
  // One index for each group, in the order of the groups, chosen with the neighbours the model
  // names.
  const std::vector<std::uint8_t> colors =
      board::PaintGroups(int(groups.size()), {primaryColors, secondaryColors, fallbackColor},
                         [&](int group) { return model.GetAdjacentGroupsOfAGroup(group); });
  for (std::size_t i = 0; i < groups.size(); ++i)
    for (const int cell : groups[i]) KillerCellAt(cell).SetGroupColorIndex(colors[i]);
}

// The frame -------------------------------------------------------------------------------------

void KillerBoardView::ApplyHighlights() {
  ClassicLikeBoardViewBase::ApplyHighlights();
  // The cast gives null for a palette without cage colours, and the frame stays hidden.
  const bool isColorful = dynamic_cast<const ui::PaletteMulticolorBoard*>(&Palette());
  const bool isSeen = isColorful && IsCellSelected() && !IsPaused();
  if (isSeen) {
    // Read only when a cell is selected; otherwise the frame keeps its old place, unseen.
    const GridPoint selected = Model().Data().SelectedCellPosition;
    Frame().SetPosition(CellAt(selected.x, selected.y).Owner().Position());
  }
  Frame().SetActive(isSeen);
}

engine::Color KillerBoardView::ThinLineColor() const {
  return Palette().BoardPalette().CellsColors.Lines;
}

void KillerBoardView::AnimateBoardAlpha(float boardAlpha, float cellAlpha, float time) {
  ClassicLikeBoardViewBase::AnimateBoardAlpha(boardAlpha, cellAlpha, time);
  engine::FadeTo(*_multicolorOverlayCell, cellAlpha, time);
}

// Animations ------------------------------------------------------------------------------------

void KillerBoardView::Animate(const puzzle::CellChangedMeta& meta) {
  ClassicLikeBoardViewBase::Animate(meta);
  using enum puzzle::CellChangedMeta::EventType;
  // A move that completes everything as well leaves out the cage's own animation.
  if (meta.Has(CageComplete) && !meta.Has(AllComplete)) AnimationFullCage(meta.CellPosition);
}

void KillerBoardView::AnimationFullCage(GridPoint start) {
  const auto& groups = KillerConfig().Groups;
  const int changed = Index(start.x, start.y);
  const auto cage = std::ranges::find_if(
      groups, [&](const auto& cells) { return std::ranges::count(cells, changed) > 0; });
  // A cell that belongs to no cage has nothing to animate.
  if (cage == groups.end()) return;
  AnimateArea(*cage, start);
}

}  // namespace board

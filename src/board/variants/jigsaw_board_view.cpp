#include "board/variants/jigsaw_board_view.h"

#include <algorithm>

namespace board {

const Area& JigsawBoardView::RegionOf(int index) const {
  const auto& regions = dynamic_cast<const puzzle::JigsawLevelConfig&>(Config()).Groups;
  return *std::ranges::find_if(
      regions, [&](const Area& region) { return std::ranges::count(region, index) > 0; });
}

bool JigsawBoardView::IsBoldBetween(puzzle::GridPoint cell, puzzle::GridPoint neighbour) const {
  return &RegionOf(Index(cell.x, cell.y)) != &RegionOf(Index(neighbour.x, neighbour.y));
}

std::vector<Area> JigsawBoardView::AreasOf(int index) const {
  std::vector<Area> areas = BoardViewBase::AreasOf(index);
  areas.push_back(RegionOf(index));
  return areas;
}

}  // namespace board

#include "board/variants/jigsaw_board_view.h"

#include <algorithm>
#include <map>

namespace board {

const puzzle::JigsawLevelConfig& JigsawBoardView::JigsawConfig() const {
  return dynamic_cast<const puzzle::JigsawLevelConfig&>(Config());
}

BoardViewBase::Lines JigsawBoardView::CreateLines() const {
  static std::map<int, Lines> known;
  const auto [pattern, isNew] = known.try_emplace(JigsawConfig().PatternId);
  if (isNew) pattern->second = BoardViewBase::CreateLines();
  return pattern->second;
}

const Area& JigsawBoardView::RegionOf(int index) const {
  return *std::ranges::find_if(JigsawConfig().Groups, [&](const Area& region) {
    return std::ranges::count(region, index) > 0;
  });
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

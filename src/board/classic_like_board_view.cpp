/*
 * Cuts the board into boxes of the size given by the level's config. A box is known by its upper
 * left cell, and both the bold borders and the area added for a cell are found from that.
 */
#include "board/classic_like_board_view.h"

namespace board {

using puzzle::GridPoint;

GridPoint ClassicLikeBoardViewBase::NonetSize() const {
  // A config of another type throws std::bad_cast here.
  const auto& config = dynamic_cast<const puzzle::ClassicLikeLevelConfig&>(Config());
  return {config.NonetWidth, config.NonetHeight};
}

GridPoint ClassicLikeBoardViewBase::NonetStart(GridPoint cell) const {
  const GridPoint size = NonetSize();
  // Integer division drops the rest: in boxes of 3 by 3, cell (7, 4) gives (6, 3). Neither size
  // may be 0.
  return {cell.x / size.x * size.x, cell.y / size.y * size.y};
}

bool ClassicLikeBoardViewBase::IsBoldBetween(GridPoint cell, GridPoint neighbour) const {
  return NonetStart(cell) != NonetStart(neighbour);
}

std::vector<Area> ClassicLikeBoardViewBase::AreasOf(int index) const {
  std::vector<Area> areas = BoardViewBase::AreasOf(index);
  const GridPoint start = NonetStart(Model().GetInverseFlattenIndex(index)), size = NonetSize();
  Area nonet;
  for (int row = 0; row < size.y; ++row)
    for (int column = 0; column < size.x; ++column)
      nonet.push_back(Index(start.x + column, start.y + row));
  areas.push_back(nonet);
  return areas;
}

void ClassicLikeBoardViewBase::AnimateRegion(const Area& box, GridPoint) {
  for (int i = 0; i < int(box.size()); ++i) AnimateCell(box[i], i);
}

}  // namespace board

#include "board/variants/kakuro_board_view.h"

#include "puzzle/model/kakuro_board_model.h"

namespace board {

std::vector<Area> KakuroBoardView::AreasOf(int index) const {
  puzzle::KakuroBoardModel::Run column, row;
  const puzzle::GridPoint cell = Model().GetInverseFlattenIndex(index);
  dynamic_cast<const puzzle::KakuroBoardModel&>(Model()).GetBlocksData(cell, column, row);
  std::vector<Area> areas(2);
  for (int x = row.First; x <= row.Last; ++x) areas[0].push_back(Index(x, cell.y));
  for (int y = column.First; y <= column.Last; ++y) areas[1].push_back(Index(cell.x, y));
  return areas;
}

}  // namespace board

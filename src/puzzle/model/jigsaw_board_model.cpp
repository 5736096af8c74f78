/*
 * Lists the cells that a cell sees and reports which of its row, column and region are complete,
 * where a region may have any shape. The config gives a region as a list of cell indices, so it is
 * walked cell by cell and not as a rectangle.
 */
#include "puzzle/model/jigsaw_board_model.h"

#include <algorithm>

namespace puzzle {

std::vector<GridPoint> JigsawBoardModel::CellsSeenFrom(GridPoint cell) const {
  std::vector<GridPoint> seen;
  for (int x = 0; x < _config.Width; ++x) seen.push_back({x, cell.y});
  for (int y = 0; y < _config.Height; ++y) seen.push_back({cell.x, y});
  // Regions hold flat indices but the result holds points, hence the conversion; region cells on
  // the same row or column are repeated.
  for (const int other : RegionOf(cell)) seen.push_back(GetInverseFlattenIndex(other));
  return seen;
}

// The box parameter stays untouched, as a region has no rectangle to give back.
CellChangedMeta::EventType JigsawBoardModel::CheckFullElement(GridPoint cell, Box&) const {
  bool isRowFull = true, isColumnFull = true;
  for (int x = 0; x < _config.Width; ++x) isRowFull &= IsCellFilledAndOk(Index({x, cell.y}));
  for (int y = 0; y < _config.Height; ++y) isColumnFull &= IsCellFilledAndOk(Index({cell.x, y}));
  const bool isRegionFull =
      std::ranges::all_of(RegionOf(cell), [&](int other) { return IsCellFilledAndOk(other); });

  EventType flags = EventType::None;
  if (isRowFull) flags = With(flags, EventType::HLineComplete);
  if (isColumnFull) flags = With(flags, EventType::VLineComplete);
  if (isRegionFull) flags = With(flags, EventType::NonetComplete);
  constexpr EventType all =
      With(With(EventType::HLineComplete, EventType::VLineComplete), EventType::NonetComplete);
  return WithAllComplete(flags, all);
}

}  // namespace puzzle

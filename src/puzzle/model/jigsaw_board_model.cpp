#include "puzzle/model/jigsaw_board_model.h"

#include <algorithm>

namespace puzzle {

const std::vector<int>* JigsawBoardModel::RegionOf(int index) const {
  for (const auto& region : _jigsawConfig.Groups)
    if (std::ranges::count(region, index)) return &region;
  return nullptr;
}

void JigsawBoardModel::RemoveEditsAfterSet(GridPoint cell, int value) {
  const auto remove = [&](GridPoint other) {
    if (other != cell) RemoveEditAndTell(other, value);
  };
  for (int x = 0; x < _config.Width; ++x) remove({x, cell.y});
  for (int y = 0; y < _config.Height; ++y) remove({cell.x, y});
  if (const auto* region = RegionOf(Index(cell)))
    for (const int other : *region) remove(GetInverseFlattenIndex(other));
}

CellChangedMeta::EventType JigsawBoardModel::CheckFullElement(GridPoint cell, Box&) const {
  bool isRowFull = true, isColumnFull = true;
  for (int x = 0; x < _config.Width; ++x) isRowFull &= IsCellFilledAndOk(Index({x, cell.y}));
  for (int y = 0; y < _config.Height; ++y) isColumnFull &= IsCellFilledAndOk(Index({cell.x, y}));
  const auto* region = RegionOf(Index(cell));
  const bool isRegionFull =
      region && std::ranges::all_of(*region, [&](int other) { return IsCellFilledAndOk(other); });

  EventType flags = EventType::None;
  if (isRowFull) flags = With(flags, EventType::HLineComplete);
  if (isColumnFull) flags = With(flags, EventType::VLineComplete);
  if (isRegionFull) flags = With(flags, EventType::NonetComplete);
  constexpr EventType all =
      With(With(EventType::HLineComplete, EventType::VLineComplete), EventType::NonetComplete);
  return WithAllComplete(flags, all);
}

}  // namespace puzzle

/*
 * Works out, for boards with rectangular boxes, which cells a cell shares a line or box with and
 * which of these a digit has completed. BoxOf finds the rectangle for both, and CheckFullArea
 * treats row, column and box alike as a rectangle whose end is excluded. The even-odd board puts
 * its parity test in front of the inherited SetCell and ToggleEdit.
 */
#include "puzzle/model/classic_like_board_model.h"

namespace puzzle {

BoardModelBase::Box ClassicLikeBoardModelBase::BoxOf(GridPoint cell) const {
  // Integer division rounds down to the box's first cell: with boxes of 3 by 3, {4, 7} gives {3,
  // 6} to {6, 9}.
  const GridPoint start{_boxSize.x * (cell.x / _boxSize.x), _boxSize.y * (cell.y / _boxSize.y)};
  return {start, {start.x + _boxSize.x, start.y + _boxSize.y}};
}

std::vector<GridPoint> ClassicLikeBoardModelBase::CellsSeenFrom(GridPoint cell) const {
  // The cell itself gets into the list three times, its box mates on the same row or column twice.
  std::vector<GridPoint> seen;
  for (int x = 0; x < _config.Width; ++x) seen.push_back({x, cell.y});
  for (int y = 0; y < _config.Height; ++y) seen.push_back({cell.x, y});
  const Box box = BoxOf(cell);
  for (int x = box.Start.x; x < box.End.x; ++x)
    for (int y = box.Start.y; y < box.End.y; ++y) seen.push_back({x, y});
  return seen;
}

bool ClassicLikeBoardModelBase::CheckFullArea(GridPoint start, GridPoint end) const {
  for (int y = start.y; y < end.y; ++y)
    for (int x = start.x; x < end.x; ++x)
      if (!IsCellFilledAndOk(Index({x, y}))) return false;
  return true;
}

CellChangedMeta::EventType ClassicLikeBoardModelBase::CheckFullElement(GridPoint cell,
                                                                       Box& box) const {
  box = BoxOf(cell);
  EventType flags = EventType::None;
  if (CheckFullArea({0, cell.y}, {_config.Width, cell.y + 1}))
    flags = With(flags, EventType::HLineComplete);
  if (CheckFullArea(box.Start, box.End)) flags = With(flags, EventType::NonetComplete);
  if (CheckFullArea({cell.x, 0}, {cell.x + 1, _config.Height}))
    flags = With(flags, EventType::VLineComplete);
  constexpr EventType all =
      With(With(EventType::HLineComplete, EventType::VLineComplete), EventType::NonetComplete);
  return WithAllComplete(flags, all);
}

void EvenOddBoardModel::SetCell(GridPoint cell, int value, bool hint, bool) {
  // A digit of the wrong parity is dropped silently. The caller's last argument isn't passed on:
  // the base gets false.
  if (Takes(cell, value)) ClassicLikeBoardModelBase::SetCell(cell, value, hint, false);
}

void EvenOddBoardModel::ToggleEdit(GridPoint cell, int value, bool hint) {
  if (Takes(cell, value)) ClassicLikeBoardModelBase::ToggleEdit(cell, value, hint);
}

}  // namespace puzzle

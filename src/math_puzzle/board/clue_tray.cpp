/*
 * Lays clues out row by row in equal places, working on one axis per call.
 */
#include "math_puzzle/board/clue_tray.h"

#include <algorithm>

#include "engine/scene/node.h"

namespace math_puzzle {

void ClueTray::Place(engine::Axis axis) {
  const int count = static_cast<int>(Children().size());
  if (count == 0) return;
  const Grid& wanted = grid.Value();
  // Rounds up: ten clues with at most 7 columns need 2 rows, which then take 5 each unless the
  // columns are fixed.
  const int rows = (count + wanted.mostColumns - 1) / wanted.mostColumns;
  const int columns = wanted.areColumnsFixed ? wanted.mostColumns : (count + rows - 1) / rows;

  const bool isAcross = axis == engine::Axis::Horizontal;
  const int places = isAcross ? columns : rows;
  const float gap = Along(wanted.spacing, axis), room = Along(Owner().Size(), axis);
  const float share = (room + gap) / static_cast<float>(places) - gap;
  const float length = isAcross ? share : std::min(share, wanted.mostHeight);
  // Half of the room left over goes before the first place, which matters when mostHeight cuts the
  // rows down.
  const float start = (room + gap - (length + gap) * static_cast<float>(places)) / 2;
  for (int i = 0; i < count; ++i) {
    const int place = isAcross ? i % columns : i / columns;
    PlaceChild(Children()[i], axis, start + (length + gap) * static_cast<float>(place), length);
  }
}

}  // namespace math_puzzle

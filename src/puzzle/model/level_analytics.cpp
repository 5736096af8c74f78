/*
 * Handles copying and the list of cells filled in fast mode, whose length serves as their count.
 */
#include "puzzle/model/level_analytics.h"

#include <algorithm>

namespace puzzle {

LevelAnalytics::LevelAnalytics(const LevelAnalytics& other)
    : engine::Trackable(other),
      _erases(other._erases),
      _hintsUsed(other._hintsUsed),
      _hintClicks(other._hintClicks),
      _notesFilled(other._notesFilled),
      _pencilOffCount(other._pencilOffCount),
      _pencilOnCount(other._pencilOnCount),
      _undos(other._undos),
      _attempts(other._attempts) {}

void LevelAnalytics::AddFastModeFillCell(int cellIndex) {
  // A second entry for the same cell would count it twice.
  if (!std::ranges::count(_fastModeFilledCell, cellIndex)) _fastModeFilledCell.push_back(cellIndex);
}

void LevelAnalytics::UndoneFastModeFillCell(int cellIndex) {
  // An index that isn't in the list changes nothing.
  std::erase(_fastModeFilledCell, cellIndex);
}

}  // namespace puzzle

/*
 * Keeps the pencil marks of a solver consistent: every digit written is at once struck from the
 * unknown cells that see it.
 */
#include "notes.h"

namespace levels {

Notes::Notes(const Level& level) : _cages(CagesOf(level)), _cageOf(level.Cages) {
  _possible.fill(AllDigits);
  for (int cell = 0; cell < CellCount; ++cell) {
    _rivals[cell] = Peers(cell) | _cages[_cageOf[cell]].Cells;
    _rivals[cell].Remove(cell);
  }
  // Needs the finished rivals from the loop above, because Write strikes through them.
  for (int cell : level.Givens) Write(cell, level.Solution[cell]);
}

Digits Notes::PossibleIn(const CellSet& cells) const {
  Digits digits = 0;
  for (int cell : cells) digits |= _possible[cell];
  return digits;
}

CellSet Notes::CellsWith(int digit, const CellSet& cells) const {
  CellSet result;
  for (int cell : cells)
    if (_possible[cell] & Only(digit)) result.Add(cell);
  return result;
}

Cage Notes::Rest(const Cage& cage) const {
  Cage rest{cage.Cells - _known, cage.Sum};
  // A cage of 15 with 4 and 6 known leaves 5.
  for (int cell : cage.Cells& _known) rest.Sum -= _found[cell];
  return rest;
}

// The set must not be empty. No cell is its own rival, so none of the given cells is in the
// result.
CellSet Notes::CommonRivals(const CellSet& cells) const {
  CellSet common = _rivals[cells.First()];
  for (int cell : cells) common &= _rivals[cell];
  return common;
}

void Notes::Write(int cell, int digit) {
  _found[cell] = static_cast<std::uint8_t>(digit);
  _known.Add(cell);
  _possible[cell] = Only(digit);
  for (int rival : _rivals[cell] - _known) Strike(rival, Only(digit));
}

}  // namespace levels

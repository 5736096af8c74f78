/*
 * Keeps one highlight per cell of a board in layers and merges them when asked. `Show` records the
 * digits; `Select` wipes the old marks, notes the cell and its areas, then marks equal digits and
 * after them repeated ones, so that an error overwrites a plain match. Digits changed by `Show`
 * leave existing marks as they are, so a highlighting call has to follow. On reading, the selected
 * cell wins over a digit's mark, and that over nearness.
 */
#include "board/board_highlights.h"

#include <algorithm>

namespace board {

BoardHighlights::BoardHighlights(int width, int height, AreasOfCell areasOf, bool marksEveryMistake)
    : _width(width),
      _areasOf(std::move(areasOf)),
      _marksEveryMistake(marksEveryMistake),
      _shown(width * height),
      _modifiers(width * height),
      _isNear(width * height) {}

void BoardHighlights::Show(int index, int number, bool isWrong) {
  _shown[index] = {number, isWrong};
}

void BoardHighlights::Clear() {
  std::ranges::fill(_modifiers, CellModifier::None);
  _isNear.assign(_isNear.size(), false);
  _selected = -1;
  _highlightedNote = 0;
}

void BoardHighlights::Select(int x, int y, const Settings& settings) {
  Clear();
  _selected = x + y * _width;
  const int number = _shown[_selected].Number;
  if (settings.Areas)
    for (const Area& area : AreasOf(x, y))
      for (const int cell : area) _isNear[cell] = true;
  if (number != 0 && settings.IdenticalNumbers) HighlightSameNumbers(x, y, number);
  if (number != 0 && settings.Duplicates) HighlightRepeatErrorNumbers(x, y, number);
}

void BoardHighlights::HighlightSameNumbers(int x, int y, int number) {
  _highlightedNote = number;
  for (int cell = 0; cell < int(_shown.size()); ++cell) {
    if (_shown[cell].Number != number) continue;
    // With x = -1 no cell matches, so unless every mistake is marked, even wrong digits get
    // `SameNumber`. On a board 9 wide, (2, 1) is cell 11.
    const bool isMarked = _marksEveryMistake || (x >= 0 && cell == x + y * _width);
    _modifiers[cell] =
        isMarked && _shown[cell].IsWrong ? CellModifier::Error : CellModifier::SameNumber;
  }
}

void BoardHighlights::HighlightRepeatErrorNumbers(int x, int y, int number) {
  for (const int cell : FindRepeatNumbers(x, y, number)) _modifiers[cell] = CellModifier::Error;
}

bool BoardHighlights::IsHasMistake(int x, int y, int number) const {
  return std::ranges::any_of(AreasOf(x, y), [&](const Area& area) {
    // The cell itself is counted if it shows the digit, hence more than one.
    return std::ranges::count_if(area, [&](int cell) { return _shown[cell].Number == number; }) > 1;
  });
}

std::vector<int> BoardHighlights::FindRepeatNumbers(int x, int y, int number) const {
  std::vector<int> found;
  // Areas overlap, as a row and a box do, so a cell found before is skipped.
  for (const Area& area : AreasOf(x, y))
    for (const int cell : area)
      if (_shown[cell].Number == number && std::ranges::count(found, cell) == 0)
        found.push_back(cell);
  return found;
}

CellModifier BoardHighlights::WithoutDigits(int index) const {
  if (index == _selected) return CellModifier::Selected;
  return _isNear[index] ? CellModifier::NearSelected : CellModifier::None;
}

CellModifier BoardHighlights::At(int index) const {
  const bool isMarked = index != _selected && _modifiers[index] != CellModifier::None;
  return isMarked ? _modifiers[index] : WithoutDigits(index);
}

std::vector<Area> BoardHighlights::AreasOf(int x, int y) const { return _areasOf(x + y * _width); }

}  // namespace board

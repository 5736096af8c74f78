/*
 * Lays out the skeleton of a level: open places for numbers and the signs that join them. Places
 * are chosen on one side of the mirrors, thinned out and then copied across. Make next tries to
 * centre an equation on each place, writing its mirrored signs along with it, and a last pass over
 * the field settles which signs are equals signs. The field is empty only after construction, so
 * Make is for one call on each object.
 */
#include "math_puzzle/generator/equation_layout.h"

#include <algorithm>

namespace math_puzzle {

using enum MpGenParams::SymOptions;
using enum MathField::Mark;

// Where numbers stand -----------------------------------------------------------------------------

// With a mirror only one side of it is chosen.
EquationLayout::Places EquationLayout::ChooseNumbers() {
  const int size = _params.size;
  Places places;
  // At size 11 with a mirror the columns 0, 2 and 4 are chosen, and 10, 8 and 6 come from copying.
  // At size 13 column 6 lies on the middle and is kept too.
  for (int y = 0; y < size; y += 2)
    for (int x = 0; x < size; x += 2)
      if (!(Has(SymX) && 2 * x > size) && !(Has(SymY) && 2 * y > size)) places.push_back({x, y});
  // Thinning out comes before mirroring; the other way round it would break the symmetry.
  ThinOut(places);
  Mirror(places);
  return places;
}

void EquationLayout::ThinOut(Places& places) {
  const float share = static_cast<float>(_params.emptyPerc) * MpGenParams::EmptyPercMul;
  const int count = static_cast<int>(share * static_cast<float>(places.size()));
  for (int i = 0; i < count && places.size() > 1; ++i)
    places.erase(places.begin() + _random.Next(0, static_cast<int>(places.size())));
}

void EquationLayout::Mirror(Places& places) const {
  const auto addCopies = [&](const auto& copyOf) {
    // The count is taken before the loop, because the list grows while it is copied and the copies
    // must not be copied again.
    for (std::size_t i = 0, count = places.size(); i < count; ++i)
      places.push_back(copyOf(places[i]));
  };
  if (Has(SymX))
    addCopies([&](GridPoint place) {
      // With both mirrors the first step adds quarter turns and the second turns everything by
      // half. At size 11 the place (2, 0) gives (10, 2), then (8, 10) and (0, 8).
      const bool isQuarterTurn = Has(SymOptB) && Has(SymY);
      return isQuarterTurn ? GridPoint{_params.size - 1 - place.y, place.x}
                           : _field.SetGetSymCoord(place, true, Has(SymOptB));
    });
  if (Has(SymY))
    addCopies([&](GridPoint place) { return _field.SetGetSymCoord(place, Has(SymOptB), true); });
}

// Where signs join them ---------------------------------------------------------------------------

MathField EquationLayout::Make() {
  const Places places = ChooseNumbers();
  for (const GridPoint place : places) _field.SetVal(place, OpenNumber);

  auto directions = Directions;
  // One more lets the places just past the middle take part under SymOptB: at size 11 column 6
  // passes, since 12 is not above 12.
  const int middle = _params.size + (Has(SymOptB) ? 1 : 0);
  for (const GridPoint place : places) {
    const int last = _random.Next(2);  // drawn also where nothing is to be placed
    if ((Has(SymX) && 2 * place.x > middle) || (Has(SymY) && 2 * place.y > middle)) continue;
    _random.Shuffle(directions);
    // Starting at 0 tries both directions and stops at the first that fits; starting at 1 tries
    // only one. A place is thus the centre of at most one equation from its own turn.
    for (int i = last; i <= 1; ++i)
      if (ChekExpression(place, directions[i])) break;
  }
  FixEquationDirections();
  return _field;
}

// The cell becomes the second operand of an equation, if there is room for one.
bool EquationLayout::ChekExpression(GridPoint cell, GridPoint direction) {
  const auto at = [&](int steps) { return _field.GetVal(Further(cell, direction, steps)); };
  if (at(0) != OpenNumber || at(2) != OpenNumber || at(-2) != OpenNumber) return false;
  // A sign there means that the result would be the first operand of another equation.
  if (at(3) == OpenSign) return false;
  // Going on from an equation that ends or continues at the first number would make one of at
  // least four numbers.
  if (_params.maxLenght < 4 && (at(-3) == Equal || at(-3) == OpenSign)) return false;
  PutSigns(cell, direction);
  PutMirroredSigns(cell, direction);
  return true;
}

void EquationLayout::PutSigns(GridPoint cell, GridPoint direction) {
  _field.SetVal(Further(cell, direction, 1), Equal);
  _field.SetVal(Further(cell, direction, -1), OpenSign);
}

void EquationLayout::PutMirroredSigns(GridPoint cell, GridPoint direction) {
  const auto put = [&](bool mirrorX, bool mirrorY) {
    PutSigns(_field.SetGetSymCoord(cell, mirrorX, mirrorY), direction);
  };
  if (Has(SymX) && Has(SymY)) {
    if (Has(SymOptB)) {
      const int last = _params.size - 1;
      // The signs are turned one by one, as they stand. In one of the two quarter turns the equals
      // sign lands before the other sign; FixEquationDirections puts that right.
      for (const int steps : {1, -1}) {
        const GridPoint from = Further(cell, direction, steps);
        const char16_t sign = _field.GetVal(from);
        _field.SetVal({from.y, last - from.x}, sign);
        _field.SetVal({last - from.y, from.x}, sign);
      }
    } else {
      put(false, true);
      put(true, false);
    }
    put(true, true);
  } else if (Has(SymX)) {
    put(true, Has(SymOptB));
  } else if (Has(SymY)) {
    put(Has(SymOptB), true);
  }
}

// Equations that touch are one, with its result at the end.
void EquationLayout::FixEquationDirections() {
  // An equals sign with more behind its next number becomes an open sign, and an open sign before
  // the last number becomes an equals sign. So 0#0=0=0 turns into 0#0#0=0, and 0=0#0 into 0#0=0.
  // Looking both right and down does no harm, as a sign has numbers beside it in one direction
  // only.
  for (int index = 0; index < _field.Count(); ++index) {
    const GridPoint cell = _field.CoordFromIndex(index);
    const auto leadsTo = [&](bool isLastNumber) {
      return std::ranges::any_of(Directions, [&](GridPoint direction) {
        return _field.GetVal(Further(cell, direction, 1)) == OpenNumber &&
               _field.IsEmpty(Further(cell, direction, 2)) == isLastNumber;
      });
    };
    if (_field.GetVal(cell) == Equal && leadsTo(false)) _field.SetVal(cell, OpenSign);
    if (_field.GetVal(cell) == OpenSign && leadsTo(true)) _field.SetVal(cell, Equal);
  }
}

}  // namespace math_puzzle

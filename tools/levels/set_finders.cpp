/*
 * Finds steps that strike out digits by looking at several cells of one house together. Each
 * search goes through the houses in order and ends at the first choice that strikes something.
 * Choices that strike nothing may leave values in step, so a caller must clear it before the next
 * search and read it only after true.
 */
#include "finders.h"

namespace levels {
namespace {

// Calls the function with every choice of so many of the cells until it returns true.
template <class Function>
bool AnyChoice(const std::vector<int>& cells, int count, Function function, CellSet chosen = {},
               std::size_t from = 0) {
  if (count == 0) return function(chosen);
  // Cells are taken in rising order, so no choice comes twice. The bound leaves enough cells for
  // the rest: 2 of 4 start at index 2 at the latest.
  for (std::size_t i = from; i + count <= cells.size(); ++i) {
    CellSet next = chosen;
    next.Add(cells[i]);
    if (AnyChoice(cells, count - 1, function, next, i + 1)) return true;
  }
  return false;
}

}  // namespace

bool FindPointing(const Notes& notes, const Scales&, Step& step) {
  for (int house = 0; house < HouseCount; ++house)
    for (int digit = 1; digit <= 9; ++digit) {
      const CellSet places = notes.CellsWith(digit, House(house) - notes.Known());
      // Two houses share at most three cells, so more places than that can't all lie in another
      // one.
      if (places.Count() < 2 || places.Count() > 3) continue;
      for (int other : HousesOf(places.First())) {
        if (other == house || !places.IsWithin(House(other))) continue;
        step.StrikeFrom(notes, House(other) - places, Only(digit));
        if (step.Struck.empty()) continue;
        step.Cells = places;
        step.About = Only(digit);
        step.House = house;
        step.OtherHouse = other;
        return true;
      }
    }
  return false;
}

// As many cells as digits: the digits are spent there.
template <int Count>
bool FindNakedSet(const Notes& notes, const Scales&, Step& step) {
  for (int house = 0; house < HouseCount; ++house) {
    const CellSet open = House(house) - notes.Known();
    std::vector<int> narrow;
    for (int cell : open)
      if (CountOf(notes.Possible(cell)) <= Count) narrow.push_back(cell);
    // With no open cell beyond the set there is nothing to strike.
    if (open.Count() <= Count) continue;
    const bool isFound = AnyChoice(narrow, Count, [&](const CellSet& cells) {
      step.About = notes.PossibleIn(cells);
      // Cells with {1,2}, {2,3} and {1,3} make a triple, though none of them holds all three
      // digits.
      if (CountOf(step.About) != Count) return false;
      step.StrikeFrom(notes, open - cells, step.About);
      step.Cells = cells;
      step.House = house;
      return !step.Struck.empty();
    });
    if (isFound) return true;
  }
  return false;
}

// As many digits as cells: the cells are spent on them.
template <int Count>
bool FindHiddenSet(const Notes& notes, const Scales&, Step& step) {
  for (int house = 0; house < HouseCount; ++house) {
    const CellSet open = House(house) - notes.Known();
    if (open.Count() <= Count) continue;
    const std::vector<int> cells(open.begin(), open.end());
    const bool isFound = AnyChoice(cells, Count, [&](const CellSet& chosen) {
      const Digits elsewhere = notes.PossibleIn(open - chosen);
      // Say two cells hold {1,2,5} and {1,2,7}, and 5 and 7 also fit elsewhere: own is {1,2}, so
      // the 5 and the 7 are struck.
      const Digits own = notes.PossibleIn(chosen) & ~elsewhere;
      if (CountOf(own) != Count) return false;
      step.StrikeFrom(notes, chosen, ~own);
      step.Cells = chosen;
      step.About = own;
      step.House = house;
      return !step.Struck.empty();
    });
    if (isFound) return true;
  }
  return false;
}

// The templates are defined in this source file, so other files can link only to the sizes named
// here; a new size needs its own line.
template bool FindNakedSet<2>(const Notes&, const Scales&, Step&);
template bool FindNakedSet<3>(const Notes&, const Scales&, Step&);
template bool FindNakedSet<4>(const Notes&, const Scales&, Step&);
template bool FindHiddenSet<2>(const Notes&, const Scales&, Step&);
template bool FindHiddenSet<3>(const Notes&, const Scales&, Step&);

}  // namespace levels

#include "arrangement.h"
#include "finders.h"

namespace levels {
namespace {

// The combinations of different digits that the unknown cells of a cage can still hold.
std::vector<Digits> CombinationsFor(const Notes& notes, const Cage& rest) {
  const Digits possible = notes.PossibleIn(rest.Cells);
  std::vector<Digits> result;
  for (Digits digits : Combinations(rest.Cells.Count(), rest.Sum)) {
    if (digits & ~possible) continue;
    bool fits = true;
    for (int cell : rest.Cells) fits &= (notes.Possible(cell) & digits) != 0;
    if (fits) result.push_back(digits);
  }
  return result;
}

// Calls the function with what is left of each cage until it returns true, small cages first.
template <class Function>
bool AnyRest(const Notes& notes, Function function) {
  for (int count = 2; count <= LargestCage; ++count)
    for (const Cage& cage : notes.Cages())
      if (const Cage rest = notes.Rest(cage); rest.Cells.Count() == count && function(rest))
        return true;
  return false;
}

}  // namespace

bool FindCageCombination(const Notes& notes, const Scales&, Step& step) {
  return AnyRest(notes, [&](const Cage& rest) {
    Digits wanted = 0;
    for (Digits digits : CombinationsFor(notes, rest)) wanted |= digits;
    step.StrikeFrom(notes, rest.Cells, ~wanted);
    step.Cells = rest.Cells;
    step.About = wanted;
    step.Sum = {rest.Cells, {}, rest.Sum};
    return !step.Struck.empty();
  });
}

bool FindCageClaim(const Notes& notes, const Scales&, Step& step) {
  return AnyRest(notes, [&](const Cage& rest) {
    Digits needed = AllDigits;
    for (Digits digits : CombinationsFor(notes, rest)) needed &= digits;
    for (; needed; needed &= needed - 1) {
      const CellSet places = notes.CellsWith(Lowest(needed), rest.Cells);
      step.StrikeFrom(notes, notes.CommonRivals(places) - rest.Cells, needed & -needed);
      step.Cells = rest.Cells;
      step.About = needed & -needed;
      step.Sum = {rest.Cells, {}, rest.Sum};
      if (!step.Struck.empty()) return true;
    }
    return false;
  });
}

// Nobody keeps the arrangements of five cells in mind.
bool FindCageOrder(const Notes& notes, const Scales&, Step& step) {
  return AnyRest(notes, [&](const Cage& rest) {
    if (rest.Cells.Count() > 4) return false;
    step.Sum = {rest.Cells, {}, rest.Sum};
    step.Cells = rest.Cells;
    for (const Fitting& fitting : FittingDigits(notes, step.Sum))
      step.StrikeFrom(notes, CellSet(fitting.Cell), ~fitting.Which);
    return !step.Struck.empty();
  });
}

// Two cages that lie in one house hold different digits: a combination of one that leaves the
// other none falls away, and what they always need together is spent for the rest of the house.
bool FindCageInterplay(const Notes& notes, const Scales&, Step& step) {
  struct Entry {
    CellSet Cells;
    std::vector<Digits> Combinations;
  };
  for (int house = 0; house < HouseCount; ++house) {
    const CellSet open = House(house) - notes.Known();
    std::vector<Entry> entries;
    for (const Cage& cage : notes.Cages())
      if (const Cage rest = notes.Rest(cage); rest.Cells.Count() > 1 && rest.Cells.IsWithin(open))
        entries.push_back({rest.Cells, CombinationsFor(notes, rest)});
    for (std::size_t i = 0; i < entries.size(); ++i)
      for (std::size_t j = 0; j < i; ++j) {
        const Entry &first = entries[j], &second = entries[i];
        Digits inFirst = 0, inSecond = 0, needed = AllDigits;
        for (Digits one : first.Combinations)
          for (Digits other : second.Combinations)
            if (!(one & other)) inFirst |= one, inSecond |= other, needed &= one | other;
        step.StrikeFrom(notes, first.Cells, ~inFirst);
        step.StrikeFrom(notes, second.Cells, ~inSecond);
        step.StrikeFrom(notes, open - first.Cells - second.Cells, needed);
        if (step.Struck.empty()) continue;
        step.Cells = first.Cells;
        step.OtherCells = second.Cells;
        step.About = needed;
        step.House = house;
        return true;
      }
  }
  return false;
}

}  // namespace levels

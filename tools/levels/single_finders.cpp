/*
 * Finds steps that write one digit, from what is known in a house or cage or from the notes. Each
 * search stops at the first cell that fits, and fills step only then.
 */
#include "finders.h"

namespace levels {

bool FindLastFreeCell(const Notes& notes, const Scales&, Step& step) {
  for (int house = 0; house < HouseCount; ++house) {
    const CellSet open = House(house) - notes.Known();
    if (open.Count() != 1) continue;
    step.House = house;
    Digits digits = AllDigits;
    // Eight known digits leave one: with 1 to 8 taken out, 9 stays.
    for (int cell : House(house) & notes.Known()) digits &= ~Only(notes.Found()[cell]);
    step.Write(open.First(), Lowest(digits));
    return true;
  }
  return false;
}

bool FindLastCageCell(const Notes& notes, const Scales&, Step& step) {
  for (const Cage& cage : notes.Cages()) {
    const Cage rest = notes.Rest(cage);
    // With 5 and 4 known in a cage of 12, the rest is one cell and 3.
    if (rest.Cells.Count() != 1) continue;
    step.Sum = {cage.Cells, {}, cage.Sum};
    step.Write(rest.Cells.First(), rest.Sum);
    return true;
  }
  return false;
}

bool FindOnlyPlace(const Notes& notes, const Scales&, Step& step) {
  for (int house = HouseCount; house-- > 0;) {  // boxes are easiest to survey
    Digits once = 0, twice = 0;
    const CellSet open = House(house) - notes.Known();
    for (int cell : open) {
      // This must come before once is widened, or every digit would count as twice. Notes of {1,2}
      // and {2,3} give once {1,2,3} and twice {2}, so 1 and 3 have one place.
      twice |= once & notes.Possible(cell);
      once |= notes.Possible(cell);
    }
    once &= ~twice;
    if (!once) continue;
    step.House = house;
    step.Write(notes.CellsWith(Lowest(once), open).First(), Lowest(once));
    return true;
  }
  return false;
}

bool FindOnlyDigit(const Notes& notes, const Scales&, Step& step) {
  for (int cell = 0; cell < CellCount; ++cell) {
    if (notes.Known().Has(cell) || !IsSingle(notes.Possible(cell))) continue;
    step.Write(cell, Lowest(notes.Possible(cell)));
    return true;
  }
  return false;
}

}  // namespace levels

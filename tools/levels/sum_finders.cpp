/*
 * Finds steps that follow from adding up houses. The four finders differ only in two flags, which
 * tell FindSum whether to take blocks of one house or of several, and whether just one cell or a
 * few are open. The first block that leads on ends the search.
 */
#include "arrangement.h"
#include "finders.h"

namespace levels {
namespace {

// More houses than this nobody adds up by eye, more open cells say too little.
constexpr int MostHouses = 4, MostCells = 3;

bool FindSum(const Notes& notes, const Scales& scales, bool ofOneHouse, bool ofOneCell,
             Step& step) {
  for (int index = 0; index < static_cast<int>(Blocks().size()); ++index) {
    const Block& block = Blocks()[index];
    if ((block.HouseCount == 1) != ofOneHouse || block.HouseCount > MostHouses) continue;
    const Balance balance = scales.Weigh(index, notes.Known(), notes.Found());
    const int count = balance.Cells().Count();
    if (count == 0 || (count == 1) != ofOneCell || count > MostCells) continue;

    step.Block = index;
    step.Sum = balance;
    step.Cells = balance.Cells();
    // With one open cell the total is its digit, whichever sign it carries.
    if (ofOneCell) {
      step.Write(step.Cells.First(), std::abs(balance.Total));
      return true;
    }
    // With two or three cells, the digits outside what fits a cell are struck. Where nothing goes,
    // Struck stays empty and the next block is tried.
    for (const Fitting& fitting : FittingDigits(notes, balance))
      step.StrikeFrom(notes, CellSet(fitting.Cell), ~fitting.Which);
    if (!step.Struck.empty()) return true;
  }
  return false;
}

}  // namespace

bool FindHouseSum(const Notes& notes, const Scales& scales, Step& step) {
  return FindSum(notes, scales, true, true, step);
}

bool FindHouseSumOfMany(const Notes& notes, const Scales& scales, Step& step) {
  return FindSum(notes, scales, true, false, step);
}

bool FindBlockSum(const Notes& notes, const Scales& scales, Step& step) {
  return FindSum(notes, scales, false, true, step);
}

bool FindBlockSumOfMany(const Notes& notes, const Scales& scales, Step& step) {
  return FindSum(notes, scales, false, false, step);
}

}  // namespace levels

/*
 * Carries out what steps and techniques have in common: noting struck digits, and looking up a
 * technique's name, effort and finder by its enum value.
 */
#include "technique.h"

#include "finders.h"

namespace levels {

// Known cells and digits already gone are skipped, so Struck stays empty when nothing new is
// learnt, and FindSum goes by that.
void Step::StrikeFrom(const Notes& notes, const CellSet& cells, Digits digits) {
  for (int cell : cells - notes.Known())
    if (const Digits which = notes.Possible(cell) & digits) Struck.push_back({cell, which});
}

const TechniqueInfo& InfoOf(Technique technique) {
  // Indexed by the enum, so the rows have to keep its order: the assertion below only notices a
  // wrong count, not two rows swapped.
  static constexpr TechniqueInfo Infos[] = {
      {"last free cell", 1, FindLastFreeCell},
      {"last cage cell", 1, FindLastCageCell},
      {"only place", 2, FindOnlyPlace},
      {"only digit", 2, FindOnlyDigit},
      {"cage combination", 2, FindCageCombination},
      {"house sum", 4, FindHouseSum},
      {"pointing", 4, FindPointing},
      {"naked pair", 4, FindNakedSet<2>},
      {"cage claim", 5, FindCageClaim},
      {"cage order", 6, FindCageOrder},
      {"house sum of many", 8, FindHouseSumOfMany},
      {"block sum", 8, FindBlockSum},
      {"hidden pair", 8, FindHiddenSet<2>},
      {"naked triple", 8, FindNakedSet<3>},
      {"cage interplay", 12, FindCageInterplay},
      {"block sum of many", 14, FindBlockSumOfMany},
      {"hidden triple", 14, FindHiddenSet<3>},
      {"naked quad", 14, FindNakedSet<4>},
  };
  static_assert(std::size(Infos) == TechniqueCount);
  return Infos[static_cast<int>(technique)];
}

}  // namespace levels

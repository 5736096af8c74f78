/*
 * Declares the searches with one common set of parameters: notes and scales are only read, and
 * what is found goes into the step. Explain later words that step, so a finder has to fill the
 * fields its technique's sentence uses.
 */
#pragma once
#include "technique.h"

// The search for each technique; every one stops at the first place where it leads on.
namespace levels {

bool FindLastFreeCell(const Notes& notes, const Scales& scales, Step& step);
bool FindLastCageCell(const Notes& notes, const Scales& scales, Step& step);
bool FindOnlyPlace(const Notes& notes, const Scales& scales, Step& step);
bool FindOnlyDigit(const Notes& notes, const Scales& scales, Step& step);

bool FindPointing(const Notes& notes, const Scales& scales, Step& step);
// Only declared here, so a Count links only where some source file instantiates it. Explain has
// words for naked sets of 2 to 4 cells.
template <int Count>
bool FindNakedSet(const Notes& notes, const Scales& scales, Step& step);
template <int Count>
bool FindHiddenSet(const Notes& notes, const Scales& scales, Step& step);

bool FindCageCombination(const Notes& notes, const Scales& scales, Step& step);
bool FindCageClaim(const Notes& notes, const Scales& scales, Step& step);
bool FindCageOrder(const Notes& notes, const Scales& scales, Step& step);
bool FindCageInterplay(const Notes& notes, const Scales& scales, Step& step);

// These rest on each house making 45; their sentences are built from the step's Block and Sum.
bool FindHouseSum(const Notes& notes, const Scales& scales, Step& step);
bool FindHouseSumOfMany(const Notes& notes, const Scales& scales, Step& step);
bool FindBlockSum(const Notes& notes, const Scales& scales, Step& step);
bool FindBlockSumOfMany(const Notes& notes, const Scales& scales, Step& step);

}  // namespace levels

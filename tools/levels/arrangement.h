#pragma once
#include <vector>

#include "balance.h"
#include "notes.h"

namespace levels {

// The digits that one of the cells can hold when all of them together keep the balance and cells
// of one house or cage differ.
struct Fitting {
  int Cell;
  Digits Which;
};
std::vector<Fitting> FittingDigits(const Notes& notes, const Balance& balance);

}  // namespace levels

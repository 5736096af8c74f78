/*
 * Sorts the 512 sets of digits by count and sum on the first call and hands out views of these
 * lists, which stay valid until the program ends.
 */
#include "digits.h"

#include <vector>

namespace levels {

std::span<const Digits> Combinations(int count, int sum) {
  static const auto lists = [] {
    std::array<std::array<std::vector<Digits>, 46>, 10> result;
    // Steps by 2 because bit 0 stands for no digit.
    for (int digits = 0; digits <= AllDigits; digits += 2)
      result[Tables.Count[digits]][Tables.Sum[digits]].push_back(static_cast<Digits>(digits));
    return result;
  }();
  if (count < 0 || count > 9 || sum < 0 || sum > 45) return {};
  return lists[count][sum];
}

}  // namespace levels

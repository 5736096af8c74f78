/*
 * Searches depth first for the digits that can stand in the cells of a balance. The constructor
 * works out bounds for the tail of the cell list, Fill uses them to give up early, and each digit
 * that leads to a full arrangement is noted in its cell's Fitting. If nothing comes out even,
 * every Which stays empty.
 */
#include "arrangement.h"

namespace levels {
namespace {

// Tries all arrangements, cell after cell, and notes what takes part in one that comes out even.
class Arrangements {
 public:
  Arrangements(const Notes& notes, const Balance& balance) : _notes(notes), _balance(balance) {
    for (int cell : balance.Cells()) _cells.push_back({cell, 0});
    _least.assign(_cells.size() + 1, 0);
    _most.assign(_cells.size() + 1, 0);
    for (std::size_t i = _cells.size(); i-- > 0;) {
      const Digits digits = notes.Possible(_cells[i].Cell);
      const int low = Signed(_cells[i].Cell, Lowest(digits));
      const int high = Signed(_cells[i].Cell, Highest(digits));
      // Outside cells count negatively, so their highest digit gives the least: digits 2 to 7 add
      // -7 to -2.
      _least[i] = _least[i + 1] + std::min(low, high);
      _most[i] = _most[i + 1] + std::max(low, high);
    }
  }

  std::vector<Fitting> Run() {
    Fill(0, _balance.Total);
    return std::move(_cells);
  }

 private:
  int Signed(int cell, int digit) const { return _balance.Inside.Has(cell) ? digit : -digit; }

  bool Fill(std::size_t index, int total) {
    // Past the last cell both bounds are 0, so this also makes sure that nothing of the total is
    // left before the next line reports success.
    if (total < _least[index] || total > _most[index]) return false;
    if (index == _cells.size()) return true;
    Fitting& fitting = _cells[index];
    Digits free = _notes.Possible(fitting.Cell);
    for (std::size_t i = 0; i < index; ++i)
      if (_notes.Rivals(fitting.Cell).Has(_cells[i].Cell)) free &= ~_chosen[i];
    bool isFound = false;
    // Goes on after a success, since all fitting digits are wanted. Two rival inside cells with
    // digits 1 to 3 and a total of 5 drop 1 at once, as 4 is more than the other can add, and both
    // end with 2 and 3.
    for (; free; free &= free - 1) {
      _chosen[index] = free & -free;
      if (!Fill(index + 1, total - Signed(fitting.Cell, Lowest(free)))) continue;
      fitting.Which |= _chosen[index];
      isFound = true;
    }
    return isFound;
  }

  const Notes& _notes;
  const Balance& _balance;
  std::vector<Fitting> _cells;
  std::vector<int> _least, _most;  // what the cells from here on can add
  std::array<Digits, CellCount> _chosen{};
};

}  // namespace

std::vector<Fitting> FittingDigits(const Notes& notes, const Balance& balance) {
  return Arrangements(notes, balance).Run();
}

}  // namespace levels

/*
 * Fills the equations of a laid out field with numbers and signs, going from one equals sign to
 * the next. Short equations try the available operations in turn, longer ones become sums with
 * plus and minus. Numbers written for one equation are fixed for those that cross it later, so the
 * order of the cells matters and an equation may find no solution. It then loses its signs, while
 * its numbers stay in the field.
 */
#include "math_puzzle/generator/equation_filler.h"

#include <algorithm>
#include <cstdlib>
#include <numeric>

namespace math_puzzle {

using enum MathField::Mark;

int EquationFiller::FillEquations(const std::vector<int>& cells) {
  constexpr int MostPasses = 8;
  const MathField open = _field;
  // Each pass starts from the same open field, but the random numbers go on, so it comes out
  // differently. The eighth pass is kept even if equations were taken out in it. The answer is
  // from 1 to 8.
  for (int pass = 1;; ++pass) {
    if (FillOnce(cells) == 0 || pass == MostPasses) return pass;
    _field = open;
  }
}

// Answers how many equations were taken out.
int EquationFiller::FillOnce(const std::vector<int>& cells) {
  int removed = 0;
  for (const int index : cells) {
    const GridPoint cell = _field.CoordFromIndex(index);
    // Filled numbers start at character 65, above both '=' (61) and '#' (35), so none is taken for
    // an open mark.
    if (_field.GetVal(cell) != Equal) continue;
    bool isFilled = false;
    for (const GridPoint direction : Directions) {
      const auto isThere = [&](int steps) {
        return !_field.IsEmpty(Further(cell, direction, steps));
      };
      // Counted from the equals sign, the numbers are at -3, -1 and 1 and the sign between the
      // operands is at -2.
      if (_field.GetVal(Further(cell, direction, -2)) == OpenSign && isThere(-3) && isThere(-1) &&
          isThere(1))
        isFilled |= GenOperation(cell, direction);
    }
    if (isFilled) continue;
    ++removed;
    RemoveCoord(cell);
  }
  return removed;
}

bool EquationFiller::GenOperation(GridPoint equal, GridPoint direction) {
  const auto place = [&](int steps) { return Further(equal, direction, steps); };
  // A further open sign at -4 with a number before it means at least three operands.
  if (_field.GetVal(place(-4)) == OpenSign && !_field.IsEmpty(place(-5)))
    return GenLongSumOperation(equal, direction);

  const auto number = [&](int steps) {
    return _field.GetVal(place(steps)) - MathField::FirstNumber;
  };
  // A number still open is '0', character 48, and arrives here as 48 - 65 = -17. Chosen numbers
  // keep their value.
  const Triple present{number(-3), number(-1), number(1)};
  for (const auto& [resolve, symbol] : _operations.GetOperationQueue()) {
    // A fresh copy for each operation, so that one that fails leaves no changed numbers to the
    // next.
    Triple numbers = present;
    if (!(_operations.*resolve)(numbers)) continue;
    const auto put = [&](int steps, int value) {
      _field.SetVal(place(steps), static_cast<char16_t>(value + MathField::FirstNumber));
    };
    put(-3, numbers.First);
    put(-1, numbers.Second);
    put(1, numbers.Result);
    _field.SetVal(place(-2), symbol);
    return true;
  }
  // Only the sign between the operands goes here; FillOnce takes out the equals sign when it sees
  // false.
  RemoveCoord(place(-2));
  return false;
}

// Long sums ---------------------------------------------------------------------------------------

// An equation with more than two operands only adds and subtracts. Its numbers are counted from the
// result back to the first operand.
bool EquationFiller::GenLongSumOperation(GridPoint equal, GridPoint direction) {
  // Counts the numbers, with the result among them. In a#b#c=d there is a sign at -4 but none at
  // -6, which makes 4.
  int length = 3;
  while (_field.GetVal(Further(equal, direction, 2 - 2 * length)) == OpenSign) ++length;
  const auto placeOf = [&](int number) { return Further(equal, direction, 1 - 2 * number); };

  std::vector<int> numbers(length);
  for (int i = 0; i < length; ++i)
    numbers[i] = std::max(_field.GetVal(placeOf(i)) - MathField::FirstNumber, 0);
  if (length <= _params.maxLenght) ChooseSummands(numbers);
  // The draws may end in a sum that cannot be written. The first operand has no sign before it, so
  // it cannot be negative, and a 0 would mean a number left open.
  const bool isRight = std::accumulate(numbers.begin() + 1, numbers.end(), 0) == numbers[0];
  if (length > _params.maxLenght || !isRight || numbers.front() < 1 || numbers.back() < 1 ||
      std::ranges::count(numbers, 0) > 0) {
    RemoveChain(equal, direction, length);
    return false;
  }
  for (int i = 0; i < length; ++i) {
    // The minus is carried by the sign before the number, so the cell gets the size alone. A
    // number given by a crossing equation thus stays as it was.
    _field.SetVal(placeOf(i), static_cast<char16_t>(std::abs(numbers[i]) + MathField::FirstNumber));
    if (i > 0 && i < length - 1)
      _field.SetVal(Further(equal, direction, -2 * i), numbers[i] > 0 ? u'+' : u'-');
  }
  return true;
}

// Numbers that are 0 are still open; what is subtracted gets below 0. The last open one is what is
// missing, if there can be such a number.
void EquationFiller::ChooseSummands(std::vector<int>& numbers) {
  const int half = _params.maxValue / 2;
  const auto openCount = [&] { return std::ranges::count(numbers, 0); };
  // With more than one number open the result is drawn first, so that the one left to the end is
  // an operand.
  if (numbers[0] == 0 && openCount() > 1) numbers[0] = _random.Next(1, _params.maxValue + 1);

  // The sum is that of the operands less the result. With result 20 and operands 7, 5 and one
  // open, it goes -20, -13, -8, so the open one is 8. If the result is what is open, the sum
  // itself is the answer.
  int sum = -numbers[0];
  for (int i = static_cast<int>(numbers.size()) - 1; i >= 1; --i) {
    int& number = numbers[i];
    if (number == 0 && openCount() == 1) continue;
    if (number == 0) number = _random.Next(1, half);
    const bool isFirstOperand = i == static_cast<int>(numbers.size()) - 1;
    // Subtracting is ruled out if it would bring the sum to -half or lower. Otherwise it is forced
    // when adding would exceed half, and else happens on a draw of 8 or 9.
    if (!isFirstOperand && sum - number > -half) {
      constexpr int Tenths = 8;
      if (number + sum > half || _random.Next(0, 10) >= Tenths) number = -number;
    }
    sum += number;
  }
  const auto open = std::ranges::find(numbers, 0);
  if (open != numbers.end()) *open = open == numbers.begin() ? sum : -sum;
}

// Taking out --------------------------------------------------------------------------------------

void EquationFiller::RemoveCoord(GridPoint cell) {
  const bool mirrorX = _params.If(MpGenParams::SymX), mirrorY = _params.If(MpGenParams::SymY);
  // Without a mirror both values are false, and the same cell is emptied again.
  for (const bool x : {false, mirrorX})
    for (const bool y : {false, mirrorY}) _field.SetVal(_field.SetGetSymCoord(cell, x, y), Empty);
}

void EquationFiller::RemoveChain(GridPoint equal, GridPoint direction, int length) {
  // The signs are at 0, -2, -4 and so on, one fewer than the numbers: three for a length of 4.
  for (int i = 0; i < length - 1; ++i) RemoveCoord(Further(equal, direction, -2 * i));
}

}  // namespace math_puzzle

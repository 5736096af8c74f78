/*
 * Turns a generated field into cells, equations and clues, and judges the equations as clues come
 * and go. The constructor orders the clues by the seed before it restores their holes, because the
 * saved entries are indexed by that order. After that a move is a Send, a Settle once the clue has
 * arrived, and a CalculateEquations, without which the marks and IsSolved stay as they were. Cells
 * and clues refer to each other by index, and Send keeps both sides in step.
 */
#include "math_puzzle/board/math_board.h"

#include <algorithm>
#include <cmath>
#include <optional>

#include "core/util/collection_extensions.h"
#include "math_puzzle/generator/subtractive_random.h"

namespace math_puzzle {

using enum MathBoard::CellType;

// A level begins ----------------------------------------------------------------------------------

MathBoard::MathBoard(const MpField& field, const SavedData& saved)
    : _size(field.Size), _cells(field.Cells.size()) {
  for (int i = 0; i < static_cast<int>(_cells.size()); ++i) {
    const char16_t character = field.Cells[i];
    const GridPoint place = CoordOf(i);
    // In 2+3=5 the numbers stand in columns 0, 2 and 4 and the signs between them. The place
    // decides before the character is compared with the equals sign, so a number whose character
    // happens to be that of a sign is still a number.
    const bool isNumber = place.x % 2 == 0 && place.y % 2 == 0;
    if (character == MathField::Empty) continue;
    _cells[i] = {.Type = character == MathField::Hole    ? Space
                         : isNumber                      ? Number
                         : character == MathField::Equal ? Equal
                                                         : Operator,
                 .Value = isNumber ? character - MathField::FirstNumber : character};
  }
  FindEquations();

  constexpr int MostSeeds = 254;
  // A drawn seed is at least 1, since 0 means that the clues keep their written order.
  SetupClues(field.Clues, saved.empty()
                              ? static_cast<std::int16_t>(core::RandomIndex(MostSeeds) + 1)
                              : saved[0]);
  // The seed takes one entry, so five clues need six. From a shorter list only the seed is used,
  // and all clues stay in the tray.
  if (saved.size() > _clues.size())
    for (int clue = 0; clue < static_cast<int>(_clues.size()); ++clue) {
      const int cell = saved[clue + 1];
      // An entry that is None, outside the board or not a hole leaves its clue in the tray. If two
      // name the same hole, the later clue gets it, because Send puts the earlier one out.
      const bool isHole = cell >= 0 && cell < int(_cells.size()) && _cells[cell].Type == Space;
      if (!isHole) continue;
      Send(clue, cell);
      Settle(clue);
    }
  CalculateEquations();
}

// Who knows the order of the holes must not find the numbers in it.
void MathBoard::SetupClues(std::u16string_view clues, std::int16_t seed) {
  _shuffleSeed = seed;
  SubtractiveRandom random(seed);
  std::size_t firstOnes = 0;
  for (const char16_t clue : clues) {
    // Clues drawn as 1 form a group in front, and both groups keep their order: A B C D with draws
    // 0 1 0 1 becomes B D A C. The same seed has to give the same order again, or saved holes
    // would go to other clues.
    const bool comesFirst = seed != 0 && random.Next(2) == 1;
    const Clue made{.Value = clue - MathField::FirstNumber};
    _clues.insert(comesFirst ? _clues.begin() + firstOnes++ : _clues.end(), made);
  }
}

void MathBoard::FindEquations() {
  for (int index = 0; index < static_cast<int>(_cells.size()); ++index) {
    if (_cells[index].Type != Equal) continue;
    // From the result back to the first operand; the equation may be written in any direction.
    for (const GridPoint way : {GridPoint{1, 0}, {0, 1}, {-1, 0}, {0, -1}}) {
      const auto at = [&](int steps) -> std::optional<int> {
        const GridPoint place = Further(CoordOf(index), way, steps);
        // Both coordinates are checked before they become an index; otherwise a step past the end
        // of a row would land in the next one.
        const bool isInside = place.x >= 0 && place.x < _size && place.y >= 0 && place.y < _size;
        return isInside ? std::optional(place.x + place.y * _size) : std::nullopt;
      };
      const auto isSign = [&](int steps) {
        return at(steps) && _cells[*at(steps)].Type == Operator;
      };
      const auto isNumber = [&](int steps) {
        return at(steps) && (_cells[*at(steps)].Type == Number || _cells[*at(steps)].Type == Space);
      };
      // The result lies one step along the way, the last operand one step back and its sign two.
      // The first way that fits is taken, so an equals sign yields one equation at most.
      if (!isSign(-2) || !isNumber(-1) || !isNumber(1)) continue;
      Equation equation{{*at(-1), *at(1)}, {index}};
      // For 2 + 3 × 4 = 20 it starts with the numbers 4, 20 and the sign =, then puts 3 and × in
      // front, then 2 and +. So Signs[i - 1] always stands before Numbers[i].
      for (int steps = -2; isSign(steps) && isNumber(steps - 1); steps -= 2) {
        equation.Signs.insert(equation.Signs.begin(), *at(steps));
        equation.Numbers.insert(equation.Numbers.begin(), *at(steps - 1));
      }
      _equations.push_back(std::move(equation));
      break;
    }
  }
}

MathBoard::SavedData MathBoard::GetSavedData() const {
  SavedData saved{_shuffleSeed};
  for (const Clue& clue : _clues) saved.push_back(static_cast<std::int16_t>(clue.Cell));
  return saved;
}

// Moves -------------------------------------------------------------------------------------------

int MathBoard::Send(int clue, int cell) {
  Clue& sent = _clues[clue];
  // The old hole is emptied first, so a clue sent to the hole it is already in does not find
  // itself there and come back as the one put out.
  if (sent.Cell != None) _cells[sent.Cell].Clue = None;
  const int former = cell == None ? None : std::exchange(_cells[cell].Clue, clue);
  // The one put out belongs to the tray from now on, but is marked as on its way until the caller
  // settles it.
  if (former != None) _clues[former] = {_clues[former].Value, None, true};
  sent = {sent.Value, cell, true};
  return former;
}

const MathBoard::Clue* MathBoard::ClueIn(const Cell& cell) const {
  const Clue* clue = cell.Clue == None ? nullptr : &_clues[cell.Clue];
  return clue && !clue->IsOnItsWay ? clue : nullptr;
}

// Equations ---------------------------------------------------------------------------------------

void MathBoard::CalculateEquations() {
  // MarkEquation combines a mark with what is already there, so old marks must be gone first.
  for (Cell& cell : _cells) cell.Correct = 0;
  _isSolved = true;
  for (const Equation& equation : _equations) {
    const int mark = CheckEquality(equation);
    MarkEquation(equation, mark);
    _isSolved = _isSolved && mark > 0;
  }
}

// From left to right, one after the other: 2 + 3 × 4 is 20. 0: there is still a hole.
int MathBoard::CheckEquality(const Equation& equation) const {
  std::vector<float> numbers;
  for (const int index : equation.Numbers) {
    const Cell& cell = _cells[index];
    const Clue* clue = ClueIn(cell);
    // A clue still on its way is not returned by ClueIn, so its hole counts as open.
    if (cell.Type == Space && !clue) return 0;
    numbers.push_back(static_cast<float>(clue ? clue->Value : cell.Value));
  }
  float value = numbers[0];
  // The last number is the result and is left out: 2 + 3 = 5, then 5 × 4 = 20, which is compared
  // with it below.
  for (std::size_t i = 1; i + 1 < numbers.size(); ++i)
    switch (_cells[equation.Signs[i - 1]].Value) {
      case u'+':
        value += numbers[i];
        break;
      case u'-':
        value -= numbers[i];
        break;
      case u'×':
        value *= numbers[i];
        break;
      case u'÷':
        value /= numbers[i];
        break;
    }
  // Division leaves fractions, and 8 ÷ 3 × 3 need not come back to exactly 8. A division by zero
  // gives infinity or no number, fails the comparison and is wrong.
  constexpr float Tolerance = 0.001f;
  return std::abs(value - numbers.back()) < Tolerance ? 1 : -1;
}

// What is given is never wrong. Where equations cross, the wrong one is seen.
void MathBoard::MarkEquation(const Equation& equation, int mark) {
  for (const int index : equation.Signs) _cells[index].Correct = std::max(mark, 0);
  for (const int index : equation.Numbers) {
    Cell& cell = _cells[index];
    const int own = cell.Type == Space ? mark : std::max(mark, 0);
    // An open equation leaves the mark of a crossing one as it is. Otherwise the lower wins: a
    // hole with 1 from its row and -1 from its column shows -1.
    if (own != 0) cell.Correct = cell.Correct == 0 ? own : std::min(cell.Correct, own);
  }
}

}  // namespace math_puzzle

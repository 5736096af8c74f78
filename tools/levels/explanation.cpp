/*
 * Turns a step into an English sentence and a level into a drawing. Explain puts the cause before
 * the effect: Reason words the cause from those fields of the step that its technique uses, and
 * the effect is either a digit written or digits struck. Draw works from the level alone and needs
 * no step.
 */
#include "explanation.h"

#include <cstdlib>
#include <map>

namespace levels {
namespace {

std::string NamesOf(Digits digits) {
  std::string names;
  // Drops the lowest digit each time, so the names come in rising order: {1, 3} gives "1 3".
  for (; digits; digits &= digits - 1)
    names += (names.empty() ? "" : " ") + std::to_string(Lowest(digits));
  return names;
}

std::string SumOf(const CellSet& cells) {
  std::string text;
  for (int cell : cells) text += (text.empty() ? "" : " + ") + NameOf(cell);
  return text;
}

// "r1c1 + r1c2 = 4", "r1c1 = r2c3 + 5"
std::string Equation(const Balance& balance) {
  // A balance says Inside - Outside = Total. Swapping the sides turns the sign, so r9c9 - (r1c1 +
  // r1c2) = -3 is written "r1c1 + r1c2 = r9c9 + 3". An empty inside is swapped too, so that the
  // left side has cells to name.
  const bool isTurned = balance.Total < 0 || balance.Inside.IsEmpty();
  const CellSet& left = isTurned ? balance.Outside : balance.Inside;
  const CellSet& right = isTurned ? balance.Inside : balance.Outside;
  const std::string total = std::to_string(std::abs(balance.Total));
  if (right.IsEmpty()) return SumOf(left) + " = " + total;
  return SumOf(left) + " = " + SumOf(right) + (balance.Total ? " + " + total : "");
}

std::string Reason(const Step& step) {
  const std::string cells = NamesOf(step.Cells), about = NamesOf(step.About);
  // A House below 0 means that the step has none and must not reach NameOfHouse, as this text is
  // made for every step, used or not.
  const std::string house = step.House < 0 ? "" : NameOfHouse(step.House);
  const std::string sum = Equation(step.Sum);
  switch (step.How) {
    case Technique::LastFreeCell:
      return "One cell of " + house + " is free";
    case Technique::LastCageCell:
      return "One cell of the cage " + sum + " is free";
    case Technique::OnlyPlace:
      return "In " + house + " only " + NameOf(step.WrittenCell) + " can hold " +
             std::to_string(step.WrittenDigit);
    case Technique::OnlyDigit:
      return NameOf(step.WrittenCell) + " has one digit left";
    case Technique::CageCombination:
      return "For " + sum + " there are only " + about;
    case Technique::CageClaim:
      return "The cage " + sum + " always takes " + about;
    case Technique::CageOrder:
      return "For " + sum + " not every digit fits every place";
    case Technique::HouseSum:
    case Technique::HouseSumOfMany:
    case Technique::BlockSum:
    case Technique::BlockSumOfMany: {
      // Steps of these four kinds need a valid Block. Each house holds 1 to 9 and makes 45, so two
      // houses make 90.
      const Block& block = Blocks()[step.Block];
      return "The digits of " + block.Name() + " make " + std::to_string(45 * block.HouseCount) +
             ", and the cages there leave " + sum;
    }
    case Technique::Pointing:
      return "In " + house + " the " + about + " lies in " + NameOfHouse(step.OtherHouse) + " too";
    case Technique::NakedPair:
    case Technique::NakedTriple:
    case Technique::NakedQuad:
      return "In " + house + " the cells " + cells + " use up " + about;
    case Technique::HiddenPair:
    case Technique::HiddenTriple:
      return "In " + house + " only the cells " + cells + " can hold " + about;
    case Technique::CageInterplay:
      return "In " + house + " the cages " + SumOf(step.Cells) + " and " + SumOf(step.OtherCells) +
             " share no digit" + (step.About ? " and always take " + about : "");
  }
  return {};
}

}  // namespace

std::string Explain(const Step& step) {
  std::string text = Reason(step) + ": ";
  // When a digit is written, Struck is not looked at.
  if (step.WrittenCell >= 0)
    return text + NameOf(step.WrittenCell) + " is " + std::to_string(step.WrittenDigit) + ".";
  // Groups the cells by the digits they lose: 2 struck from r1c1 and from r1c2 becomes "no 2 in
  // r1c1, r1c2". The map orders the groups by their bit patterns.
  std::map<Digits, CellSet> struck;
  for (const auto& strike : step.Struck) struck[strike.Which].Add(strike.Cell);
  const char* separator = "no ";
  for (const auto& [digits, cells] : struck) {
    text += separator + NamesOf(digits) + " in " + NamesOf(cells);
    separator = "; no ";
  }
  return text + ".";
}

// Every cell is five letters wide: one for the border, three for the sum and one for the given.
// Borders are drawn only between cells of different cages.
std::string Draw(const Level& level) {
  const std::vector<Cage> cages = CagesOf(level);
  const auto areTogether = [&](int row, int column, int otherRow, int otherColumn) {
    // A place off the board belongs with no cell, which draws the outer frame and keeps the
    // indices below within the board.
    const auto isOutside = [](int line) { return line < 0 || line > 8; };
    if (isOutside(row) || isOutside(column) || isOutside(otherRow) || isOutside(otherColumn))
      return false;
    return level.Cages[row * 9 + column] == level.Cages[otherRow * 9 + otherColumn];
  };
  std::string text;
  // Ten border lines enclose nine rows of cells, so row 9 draws only the bottom border.
  for (int row = 0; row <= 9; ++row) {
    for (int column = 0; column < 9; ++column)
      text += areTogether(row - 1, column, row, column) ? "+    " : "+----";
    text += "+\n";
    for (int column = 0; row < 9 && column <= 9; ++column) {
      text += areTogether(row, column - 1, row, column) ? ' ' : '|';
      // Column 9 exists only for the closing border.
      if (column == 9) break;
      const int cell = row * 9 + column;
      const Cage& cage = cages[level.Cages[cell]];
      const std::string sum = cage.Cells.First() == cell ? std::to_string(cage.Sum) : "";
      const std::string given = level.Givens.Has(cell) ? std::to_string(level.Solution[cell]) : " ";
      // The padding cannot go below zero: even one cage over the whole board sums to no more than
      // 81 * 9 = 729, three letters.
      text += sum + std::string(3 - sum.size(), ' ') + given;
    }
    if (row < 9) text += '\n';
  }
  return text;
}

}  // namespace levels

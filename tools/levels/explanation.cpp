#include "explanation.h"

#include <cstdlib>

namespace levels {
namespace {

std::string NamesOf(Digits digits) {
  std::string names;
  for (; digits; digits &= digits - 1)
    names += (names.empty() ? "" : " ") + std::to_string(Lowest(digits));
  return names;
}

// "r1c1 + r1c2 - r2c3 = 4"
std::string Equation(const Balance& balance) {
  const bool isTurned = balance.Inside.IsEmpty();
  std::string text;
  for (int cell : isTurned ? balance.Outside : balance.Inside)
    text += (text.empty() ? "" : " + ") + NameOf(cell);
  if (!isTurned)
    for (int cell : balance.Outside) text += " - " + NameOf(cell);
  return text + " = " + std::to_string(isTurned ? -balance.Total : balance.Total);
}

std::string WeighedBlock(const Step& step) {
  const Block& block = Blocks()[step.Block];
  return "All of " + block.Name() + " makes " + std::to_string(45 * block.HouseCount) +
         "; less the cages there, " + Equation(step.Sum);
}

std::string Reason(const Step& step) {
  const std::string cells = NamesOf(step.Cells), about = NamesOf(step.About);
  const std::string sum = std::to_string(step.Sum.Total);
  const std::string house = step.House < 0 ? "" : NameOfHouse(step.House);
  switch (step.How) {
    case Technique::LastFreeCell: return "Only one cell of " + house + " is free";
    case Technique::LastCageCell: return "Only one cell of the cage " + cells + " is free, and it makes " + sum;
    case Technique::OnlyPlace:
      return "In " + house + " only " + NameOf(step.WrittenCell) + " can hold " +
             std::to_string(step.WrittenDigit);
    case Technique::OnlyDigit: return NameOf(step.WrittenCell) + " has one digit left";
    case Technique::CageCombination:
      return "Together " + cells + " make " + sum + ", which takes digits out of " + about;
    case Technique::HouseSum:
    case Technique::HouseSumOfMany:
    case Technique::BlockSum:
    case Technique::BlockSumOfMany: return WeighedBlock(step);
    case Technique::Pointing:
      return "In " + house + " the " + about + " lies in " + NameOfHouse(step.OtherHouse) + " too";
    case Technique::NakedPair:
    case Technique::NakedTriple:
    case Technique::NakedQuad: return "In " + house + " the cells " + cells + " use up " + about;
    case Technique::CageClaim:
      return "Together " + cells + " make " + sum + ", which always takes a " + about;
    case Technique::CageOrder:
      return "Together " + cells + " make " + sum + ", but not with every digit in every place";
    case Technique::HiddenPair:
    case Technique::HiddenTriple:
      return "In " + house + " only " + cells + " can hold " + about;
    case Technique::CageInterplay:
      return "In " + house + " the cages " + cells + " and " + NamesOf(step.OtherCells) +
             " must not take the same digits" +
             (step.About ? ", and together always take " + about : "");
  }
  return {};
}

}  // namespace

std::string Explain(const Step& step) {
  std::string text = Reason(step) + ". So ";
  if (step.WrittenCell >= 0)
    return text + NameOf(step.WrittenCell) + " is " + std::to_string(step.WrittenDigit) + ".";
  for (const auto& strike : step.Struck)
    text += (&strike == &step.Struck.front() ? "" : ", ") + NameOf(strike.Cell) + " is not " +
            NamesOf(strike.Which);
  return text + ".";
}

std::string Draw(const Level& level) {
  const std::vector<Cage> cages = CagesOf(level);
  const auto areTogether = [&](int row, int column, int otherRow, int otherColumn) {
    const auto isOutside = [](int line) { return line < 0 || line > 8; };
    if (isOutside(row) || isOutside(column) || isOutside(otherRow) || isOutside(otherColumn))
      return false;
    return level.Cages[row * 9 + column] == level.Cages[otherRow * 9 + otherColumn];
  };
  std::string text;
  for (int row = 0; row <= 9; ++row) {
    for (int column = 0; column < 9; ++column)
      text += areTogether(row - 1, column, row, column) ? "+    " : "+----";
    text += "+\n";
    for (int column = 0; row < 9 && column <= 9; ++column) {
      text += areTogether(row, column - 1, row, column) ? ' ' : '|';
      if (column == 9) break;
      const int cell = row * 9 + column;
      const Cage& cage = cages[level.Cages[cell]];
      const std::string sum = cage.Cells.First() == cell ? std::to_string(cage.Sum) : "";
      const std::string given =
          level.Givens.Has(cell) ? std::to_string(level.Solution[cell]) : " ";
      text += sum + std::string(3 - sum.size(), ' ') + given;
    }
    if (row < 9) text += '\n';
  }
  return text;
}

}  // namespace levels

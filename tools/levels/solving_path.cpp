/*
 * Solves a level by reasoning, each time with the first technique in order that leads on, and
 * records the steps. Once the level is solved, the path is gone through backwards to drop steps
 * that later ones do not rely on, and the effort is summed over the rest. The order of the
 * Technique values is both the order of trying and the measure of what is hardest.
 */
#include "solving_path.h"

#include <algorithm>

namespace levels {

Technique SolvingPath::Hardest() const {
  Technique hardest{};
  for (const Step& step : Steps) hardest = std::max(hardest, step.How);
  return hardest;
}

int SolvingPath::CountOf(Technique technique) const {
  return static_cast<int>(std::ranges::count(Steps, technique, &Step::How));
}

int SolvingPath::LongestStall() const {
  int longest = 0, stall = 0;
  for (const Step& step : Steps) {
    // Two strikes, a digit and another strike give a longest stall of 2.
    stall = step.WrittenCell < 0 ? stall + 1 : 0;
    longest = std::max(longest, stall);
  }
  return longest;
}

namespace {

// The notes a step reads: these digits in these cells must have been struck as far as they are.
struct Reading {
  CellSet Cells;
  Digits Which;
};

// Whether the cage's sum alone rules the struck digits out, whatever the notes say.
bool FollowsFromSum(const Step& step) {
  // Two cells of a house that make 4 can only hold 1 and 3, so striking a 2 needs no notes, but
  // striking a 1 does.
  Digits possible = 0;
  for (Digits digits : Combinations(step.Cells.Count(), step.Sum.Total)) possible |= digits;
  return std::ranges::none_of(step.Struck,
                              [&](const auto& strike) { return strike.Which & possible; });
}

Reading ReadingOf(const Step& step) {
  if (step.How == Technique::CageCombination && FollowsFromSum(step)) return {{}, 0};
  switch (step.How) {
    case Technique::LastFreeCell:
    case Technique::LastCageCell:
    case Technique::HouseSum:
    case Technique::BlockSum:
      return {{}, 0};
    case Technique::OnlyPlace:
      return {House(step.House), Only(step.WrittenDigit)};
    case Technique::OnlyDigit:
      return {CellSet(step.WrittenCell), AllDigits};
    case Technique::Pointing:
    case Technique::HiddenPair:
    case Technique::HiddenTriple:
      return {House(step.House), step.About};
    default:
      return {step.Cells | step.OtherCells, AllDigits};
  }
}

// Goes back from the end and drops the steps whose notes nobody read.
void DropIdleSteps(std::vector<Step>& steps) {
  std::array<Digits, CellCount> read{};
  std::vector<Step> needed;
  for (; !steps.empty(); steps.pop_back()) {
    Step& step = steps.back();
    // A strike stays only if a later step reads that digit in that cell. This comes before
    // ReadingOf, which judges a cage combination by the strikes that are left.
    std::erase_if(step.Struck,
                  [&](const auto& strike) { return !(read[strike.Cell] & strike.Which); });
    if (step.WrittenCell < 0 && step.Struck.empty()) continue;
    const Reading reading = ReadingOf(step);
    for (int cell : reading.Cells) read[cell] |= reading.Which;
    needed.push_back(std::move(step));
  }
  std::ranges::reverse(needed);
  steps = std::move(needed);
}

}  // namespace

SolvingPath SolveByReason(const Level& level, Technique hardest) {
  Notes notes(level);
  const Scales scales(notes.Cages());
  SolvingPath path;
  while (!notes.IsSolved()) {
    Step step;
    int technique = 0;
    for (;; ++technique) {
      // No technique leads on: the steps so far go back as they are, idle ones included and no
      // effort summed.
      if (technique > static_cast<int>(hardest)) return path;
      step = {};
      if (InfoOf(static_cast<Technique>(technique)).Find(notes, scales, step)) break;
    }
    step.How = static_cast<Technique>(technique);
    // Each step has to change the notes here, or the same one would be found again without end.
    if (step.WrittenCell >= 0) notes.Write(step.WrittenCell, step.WrittenDigit);
    for (const auto& strike : step.Struck) notes.Strike(strike.Cell, strike.Which);
    path.Steps.push_back(std::move(step));
  }
  path.IsSolved = true;
  // This comes before the sum, so that dropped steps cost no effort.
  DropIdleSteps(path.Steps);
  for (const Step& step : path.Steps) path.Effort += InfoOf(step.How).Effort;
  return path;
}

}  // namespace levels

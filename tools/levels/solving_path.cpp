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

SolvingPath SolveByReason(const Level& level, Technique hardest) {
  Notes notes(level);
  const Scales scales(notes.Cages());
  SolvingPath path;
  while (!notes.IsSolved()) {
    Step step;
    int technique = 0;
    for (;; ++technique) {
      if (technique > static_cast<int>(hardest)) return path;
      step = {};
      if (InfoOf(static_cast<Technique>(technique)).Find(notes, scales, step)) break;
    }
    step.How = static_cast<Technique>(technique);
    path.Effort += InfoOf(step.How).Effort;
    if (step.WrittenCell >= 0) notes.Write(step.WrittenCell, step.WrittenDigit);
    for (const auto& struck : step.Struck) notes.Strike(struck.Cell, struck.Which);
    path.Steps.push_back(std::move(step));
  }
  path.IsSolved = true;
  return path;
}

}  // namespace levels

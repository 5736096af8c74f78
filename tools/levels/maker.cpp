#include "maker.h"

#include <algorithm>
#include <optional>

#include "prover.h"
#include "solved_board.h"

namespace levels {
namespace {

// A pattern that is still ambiguous after so many changes is given up.
constexpr int MostChanges = 30;

// A row or column with more givens is solved before one has begun.
constexpr int MostGivensInLine = 6;

// Half of the patterns are symmetrical.
Symmetry PickSymmetry(Random& random) {
  constexpr Symmetry Choices[] = {Symmetry::None,      Symmetry::None,     Symmetry::None,
                                  Symmetry::None,      Symmetry::HalfTurn, Symmetry::LeftRight,
                                  Symmetry::TopBottom, Symmetry::Diagonal};
  return Choices[random.Below(std::size(Choices))];
}

bool HasCageOfGivens(const Level& level) {
  return std::ranges::any_of(CagesOf(level),
                             [&](const Cage& cage) { return cage.Cells.IsWithin(level.Givens); });
}

bool HasLineOfGivens(const Level& level) {
  for (int line = 0; line < 18; ++line)
    if ((level.Givens & House(line)).Count() > MostGivensInLine) return true;
  return false;
}

// Givens lie as symmetrical as the cages, no box has many more than the others, no line has nearly
// all of its digits, and no cage is given whole.
void PickGivens(Level& level, const Profile& profile, Symmetry symmetry, Random& random) {
  const int count =
      profile.FewestGivens + random.Below(profile.MostGivens - profile.FewestGivens + 1);
  std::array<int, CellCount> order;
  for (int cell = 0; cell < CellCount; ++cell) order[cell] = cell;
  random.Shuffle(order);
  for (int cell : order) {
    const CellSet before = level.Givens;
    level.Givens.Add(cell);
    level.Givens.Add(MirrorOf(symmetry, cell));
    const int inBox = (level.Givens & House(18 + BoxOf(cell))).Count();
    if (level.Givens.Count() > count || inBox > count / 9 + 1 || HasLineOfGivens(level) ||
        HasCageOfGivens(level))
      level.Givens = before;
  }
}

// Moves a cell in which the second solution differs into a neighbouring cage: that changes the
// sums of both cages for the second solution only, and so rules it out.
bool RuleOut(const Grid& other, const Grid& solution, CagePattern& pattern, Random& random) {
  std::vector<std::pair<int, int>> moves;
  for (int cell = 0; cell < CellCount; ++cell)
    if (other[cell] != solution[cell])
      for (int neighbour : Neighbours(cell)) moves.emplace_back(cell, neighbour);
  random.Shuffle(moves);
  return std::ranges::any_of(
      moves, [&](const auto& move) { return pattern.Move(move.first, move.second); });
}

bool MakeUnique(Level& level, CagePattern& pattern, Random& random) {
  for (int changes = 0; changes < MostChanges; ++changes) {
    level.Cages = Renumber(pattern.Cages());
    const auto other = FindOtherSolution(level);
    if (!other) return true;
    if (!RuleOut(*other, level.Solution, pattern, random)) return false;
  }
  return false;
}

// A random level with one solution; its difficulty shows only when somebody solves it.
std::optional<Level> TryLevel(const Profile& profile, Random& random) {
  Level level;
  level.Solution = MakeSolvedBoard(random);
  const Symmetry symmetry = PickSymmetry(random);
  CagePattern pattern(level.Solution, profile.Style, symmetry, random);
  if (!pattern.IsEven()) return std::nullopt;
  level.Cages = Renumber(pattern.Cages());
  PickGivens(level, profile, symmetry, random);
  if (!MakeUnique(level, pattern, random) || !pattern.IsEven() || HasCageOfGivens(level))
    return std::nullopt;
  return level;
}

}  // namespace

std::vector<Level> MakeWave(Difficulty difficulty, int firstId, Random random) {
  const Profile& profile = ProfileOf(difficulty);
  std::vector<Level> wave(WaveLength);
  for (int missing = WaveLength; missing > 0;) {
    const auto level = TryLevel(profile, random);
    if (!level) continue;
    const SolvingPath path = SolveByReason(*level, profile.Ceiling);
    if (!MisfitOf(profile, *level, path).empty()) continue;
    const int place = PlaceInWave(profile, path.Effort);
    if (wave[place].Id) continue;
    wave[place] = *level;
    wave[place].Id = firstId + place;
    --missing;
  }
  return wave;
}

}  // namespace levels

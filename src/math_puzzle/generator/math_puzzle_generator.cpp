/*
 * Generates levels by repeated attempts, each with a seed of its own. An attempt lays out
 * equations, keeps the largest connected part, fills it, looks for the largest part again and
 * copies that alone into a new field, from which numbers are taken out as clues. It is given up if
 * the part is too small, does not reach all sides or has an unsuitable count of clues. One random
 * generator goes through all steps, so changing the order or number of draws changes the level
 * that a seed gives.
 */
#include "math_puzzle/generator/math_puzzle_generator.h"

#include <algorithm>
#include <numeric>
#include <random>
#include <set>
#include <vector>

#include "engine/base/log.h"
#include "math_puzzle/generator/equation_filler.h"
#include "math_puzzle/generator/equation_layout.h"

namespace math_puzzle {

using enum MathField::Mark;

namespace {

using Cells = std::vector<int>;  // by their places in the field

// Finds the largest part of a field that hangs together. The order of its cells decides on what is
// drawn for which.
Cells LongestConnection(const MathField& field, const Cells& cells) {
  constexpr int None = -1;
  constexpr GridPoint Neighbours[] = {{-1, 0}, {1, 0}, {0, -1}, {0, 1}};
  std::vector<Cells> groups;
  // Holds the group of each cell, or None for cells that are empty or not yet visited.
  Cells groupOf(field.Count(), None);
  const auto add = [&](int group, int cell) {
    groups[group].push_back(cell);
    groupOf[cell] = group;
  };
  for (const int cell : cells) {
    const GridPoint place = field.CoordFromIndex(cell);
    if (field.IsEmpty(place)) continue;
    std::set<int> around;
    for (const GridPoint way : Neighbours)
      if (const int next = field.GetCoordIndex(Further(place, way, 1)); next >= 0)
        around.insert(groupOf[next]);
    around.erase(None);
    if (around.empty()) {
      around.insert(static_cast<int>(groups.size()));
      groups.emplace_back();
    }
    // The first one takes the cell, and all others that it joins.
    const int first = *around.begin();
    add(first, cell);
    around.erase(first);
    // A joined group is emptied but keeps its slot, so the numbers of the others stay valid. Its
    // members go behind those of the first group, which is why the result need not be in field
    // order.
    for (const int group : around)
      for (const int member : std::exchange(groups[group], {})) add(first, member);
  }
  // Of several groups of the same size the earliest is taken.
  return groups.empty() ? Cells() : *std::ranges::max_element(groups, {}, &Cells::size);
}

bool SpansAll(const MathField& field, const Cells& cells) {
  const auto spans = [&](auto coordinate) {
    // This needs at least one cell. At size 11 the cells must reach from 0 to 10 in both
    // coordinates.
    const auto [least, most] = std::ranges::minmax(cells, {}, coordinate);
    return coordinate(most) - coordinate(least) == field.Size() - 1;
  };
  return spans([&](int cell) { return field.CoordFromIndex(cell).x; }) &&
         spans([&](int cell) { return field.CoordFromIndex(cell).y; });
}

// Takes a number out of each equation, and another one out of some. Answers them.
std::u16string AddHoles(MathField& field, const Cells& cells, SubtractiveRandom& random) {
  constexpr float ExtraShare = 0.1f;
  Cells equations;
  std::ranges::copy_if(cells, std::back_inserter(equations),
                       [&](int cell) { return field.GetVal(field.CoordFromIndex(cell)) == Equal; });
  Cells chosen = equations;
  // The share is cut to a whole number: 25 equations give 2 extra holes, fewer than 10 give none.
  const int extra = static_cast<int>(ExtraShare * static_cast<float>(equations.size()));
  random.Shuffle(equations);
  chosen.insert(chosen.end(), equations.end() - extra, equations.end());

  std::u16string clues;
  for (const int cell : chosen)
    for (const GridPoint direction : Directions) {
      const auto place = [&](int steps) {
        return Further(field.CoordFromIndex(cell), direction, steps);
      };
      // Only the direction that the equation runs in has numbers at all three places. In a long
      // sum these are the last two operands and the result.
      if (field.IsEmpty(place(-3)) || field.IsEmpty(place(-1)) || field.IsEmpty(place(1))) continue;
      const int first = random.Next(3);
      for (int i = 0; i < 3; ++i) {
        // Maps 0, 1 and 2 to the steps -3, -1 and 1. If the draw is 2, the result is tried first,
        // then the operands. Numbers that a crossing equation already gave up are passed over.
        const GridPoint number = place((first + i) % 3 * 2 - 3);
        if (field.GetVal(number) == Hole) continue;
        clues += field.GetVal(number);
        field.SetVal(number, Hole);
        break;
      }
      if (clues.size() > MathPuzzleGenerator::MostClues) break;
    }
  return clues;
}

// One attempt: a field that may be good enough.
std::optional<MathPuzzleGenerator::Result> Try(const MpGenParams& params) {
  const auto seed =
      params.seed == 0 ? static_cast<std::int32_t>(std::random_device()()) : params.seed;
  SubtractiveRandom random(seed);
  MathField field = EquationLayout(params, random).Make();

  // This is the share used for thinning out with its sign turned. Where 20 percent of the places
  // go, the part must cover more than (-0.2 * 1.5 + 1) * 0.5 = 0.35 of the field, or 43 of 121
  // cells.
  const float emptiness = static_cast<float>(params.emptyPerc) * -MpGenParams::EmptyPercMul;
  const float share = (emptiness * 1.5f + 1) * 0.5f;
  const auto isLarge = [&](const Cells& cells) {
    return share * static_cast<float>(field.Count()) < static_cast<float>(cells.size());
  };
  Cells cells(field.Count());
  std::iota(cells.begin(), cells.end(), 0);
  cells = LongestConnection(field, cells);
  // Filling only takes cells away, so a part too small now need not be filled.
  if (!isLarge(cells)) return std::nullopt;
  const int fills = EquationFiller(params, random, field).FillEquations(cells);
  // Equations taken out while filling can split the part, so it is looked for anew.
  cells = LongestConnection(field, cells);
  if (!isLarge(cells) || !SpansAll(field, cells)) return std::nullopt;

  MathField level(params.size);
  for (const int cell : cells) {
    const GridPoint place = level.CoordFromIndex(cell);
    level.SetVal(place, field.GetVal(place));
  }
  std::u16string clues = AddHoles(level, cells, random);
  if (clues.empty() || clues.size() > MathPuzzleGenerator::MostClues) return std::nullopt;
  // The text is read after the holes were made. The params carry the seed of this attempt, and the
  // 1 is replaced by GenerateField.
  return MathPuzzleGenerator::Result{
      {level.Text(), std::move(clues), params.size}, params, 1, fills};
}

}  // namespace

// Answers nothing if the code cannot be decoded, as well as when all attempts fail.
std::optional<MpField> MathPuzzleGenerator::GenerateLevel(std::string_view code) {
  const auto params = MpGenParams::Decode(code);
  auto result = params ? GenerateField(*params) : std::nullopt;
  if (!result) return std::nullopt;
  return std::move(result->Field);
}

std::optional<MathPuzzleGenerator::Result> MathPuzzleGenerator::GenerateField(MpGenParams params) {
  constexpr int MostAttempts = 150;
  constexpr int LeastValue = 2;  // below that no equation is possible
  if (params.maxValue < LeastValue) return std::nullopt;
  for (int attempt = 1; attempt <= MostAttempts; ++attempt) {
    if (auto result = Try(params)) {
      result->Attempts = attempt;
      return result;
    }
    // No later one is without a seed: its level would be another one each time.
    const auto next = static_cast<std::uint32_t>(params.seed) + (params.seed == 0 ? 2 : 1);
    // Seed 5 is followed by 6, 0 by 2, and -1 by 1, as its sum wraps to 0. Counting unsigned keeps
    // the step past the largest seed from overflowing.
    params.seed = next == 0 ? 1 : static_cast<std::int32_t>(next);
  }
  engine::LogError("Very long attempts to generate. Try another parameters. (" +
                   std::to_string(MostAttempts) + " iterations)");
  return std::nullopt;
}

}  // namespace math_puzzle

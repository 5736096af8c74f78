/*
 * Divides a level into patches, one for each equation. The equations are ranked first, then each
 * takes those of its cells that no earlier one holds, so a later equation falls into pieces where
 * an earlier one crosses it. The map from cells to patches made on the way also shows which
 * patches touch, and the tints are chosen from that.
 */
#include "math_puzzle/board/math_patches.h"

#include <algorithm>
#include <set>

#include "board/cage_colors.h"

namespace math_puzzle {
namespace {

// From the first number to the result.
std::vector<int> CellsOf(const MathBoard::Equation& equation) {
  std::vector<int> cells{equation.Numbers[0]};
  for (std::size_t i = 0; i < equation.Signs.size(); ++i)
    cells.insert(cells.end(), {equation.Signs[i], equation.Numbers[i + 1]});
  return cells;
}

// What reads across comes before what reads down.
std::vector<MathBoard::Equation> SortedEquations(const MathBoard& level) {
  std::vector<MathBoard::Equation> sorted = level.Equations();
  std::ranges::stable_sort(sorted, {}, [&](const MathBoard::Equation& equation) {
    const bool isDown =
        level.CoordOf(equation.Numbers[0]).x == level.CoordOf(equation.Numbers[1]).x;
    // More numbers give a smaller key and so come first; at equal length false sorts before true.
    // Remaining ties keep the level's own order.
    return std::pair(-static_cast<int>(equation.Numbers.size()), isDown);
  });
  return sorted;
}

}  // namespace

MathPatches::MathPatches(const MathBoard& level) {
  const std::vector<MathBoard::Equation> patches = SortedEquations(level);
  std::vector<int> patchOf(level.Cells().size(), MathBoard::None);
  for (int patch = 0; patch < static_cast<int>(patches.size()); ++patch) {
    bool isOthers = true;
    for (const int cell : CellsOf(patches[patch])) {
      // A piece begins at a free cell that follows a taken one, or at the start. With free, taken,
      // free the equation gets two pieces of one cell each.
      const bool wasOthers = std::exchange(isOthers, patchOf[cell] != MathBoard::None);
      if (isOthers) continue;
      if (wasOthers) Pieces.push_back({patch, {}});
      Pieces.back().Cells.push_back(cell);
      patchOf[cell] = patch;
    }
  }

  const auto neighboursOf = [&](int patch) {
    std::set<int> neighbours;
    for (int cell = 0; cell < static_cast<int>(patchOf.size()); ++cell) {
      // At the right end of a row the cell is paired with itself, which adds at most the patch's
      // own number, erased below.
      const int next[] = {(cell + 1) % level.Size() ? cell + 1 : cell, cell + level.Size()};
      for (const int other : next) {
        if (other >= static_cast<int>(patchOf.size())) continue;
        if (patchOf[cell] == patch) neighbours.insert(patchOf[other]);
        if (patchOf[other] == patch) neighbours.insert(patchOf[cell]);
      }
    }
    neighbours.erase(patch);
    neighbours.erase(MathBoard::None);
    return std::vector<int>(neighbours.begin(), neighbours.end());
  };
  Tints = board::PaintGroups(static_cast<int>(patches.size()), {{1, 2, 3, 4, 5, 6, 7}, {}, 7},
                             neighboursOf);
}

}  // namespace math_puzzle

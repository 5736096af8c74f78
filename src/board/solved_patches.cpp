#include "board/solved_patches.h"

#include <algorithm>

#include "board/cage_colors.h"

namespace board {
namespace {

using Groups = std::vector<std::vector<int>>;

constexpr int Linen = 7;  // of cells without a digit

// Of a crossword, the rows: those of digits, and those between them.
Groups RunsOf(const puzzle::LevelConfig& level) {
  Groups runs;
  for (int i = 0; i < level.CellCount(); ++i) {
    const bool goesOn =
        i % level.Width > 0 && (level.CellsData[i] == 0) == (level.CellsData[i - 1] == 0);
    if (!goesOn) runs.emplace_back();
    runs.back().push_back(i);
  }
  return runs;
}

// In the order in which the game's board meets them: it gives cages the same tints.
std::vector<int> NeighboursOf(int group, const puzzle::KillerLevelConfig& cages,
                              const std::vector<int>& groupOfCell) {
  std::vector<int> neighbours;
  for (const int cell : cages.Groups[group]) {
    const int x = cell % cages.Width;
    for (const int next : {cell - cages.Width, cell + cages.Width, x > 0 ? cell - 1 : -1,
                           x + 1 < cages.Width ? cell + 1 : -1}) {
      if (next < 0 || next >= cages.CellCount() || groupOfCell[next] == group) continue;
      if (std::ranges::count(neighbours, groupOfCell[next]) == 0)
        neighbours.push_back(groupOfCell[next]);
    }
  }
  return neighbours;
}

}  // namespace

SolvedPatches::SolvedPatches(const puzzle::LevelConfig& level) {
  if (const auto* killer = dynamic_cast<const puzzle::KillerLevelConfig*>(&level)) {
    Cages = *killer;
  } else {
    static_cast<puzzle::LevelConfig&>(Cages) = level;
    Cages.Groups =
        dynamic_cast<const puzzle::KakuroLevelConfig*>(&level) ? RunsOf(level) : level.Regions();
  }
  std::vector<int> groupOfCell(level.CellCount());
  for (int group = 0; group < static_cast<int>(Cages.Groups.size()); ++group)
    for (const int cell : Cages.Groups[group]) groupOfCell[cell] = group;
  // What is linen already should be told from the patches.
  std::vector<int> tints{1, 2, 3, 4, 5, 6};
  if (std::ranges::count(level.CellsData, 0) == 0) tints.push_back(Linen);
  Tints = PaintGroups(static_cast<int>(Cages.Groups.size()), {tints, {}, Linen},
                      [&](int group) { return NeighboursOf(group, Cages, groupOfCell); });
  for (std::size_t i = 0; i < Tints.size(); ++i)
    if (level.CellsData[Cages.Groups[i][0]] == 0) Tints[i] = Linen;
}

}  // namespace board

/*
 * Turns a per-cell region number into lists of cells, and finds a jigsaw cell's region by
 * searching its groups.
 */
#include "puzzle/model/level_config.h"

#include <algorithm>

namespace puzzle {

std::vector<std::vector<int>> LevelConfig::Regions() const {
  std::vector<std::vector<int>> regions;
  for (int cell = 0; cell < CellCount(); ++cell) {
    const int region = RegionOf(cell);
    // Numbers skipped by the growth stay empty lists until a cell fills them.
    if (region >= std::ssize(regions)) regions.resize(region + 1);
    regions[region].push_back(cell);
  }
  return regions;
}

int JigsawLevelConfig::RegionOf(int cell) const {
  const auto holdsCell = [cell](const auto& group) { return std::ranges::count(group, cell) > 0; };
  // A cell in no group yields Groups.size(), one past the last region.
  return static_cast<int>(std::ranges::find_if(Groups, holdsCell) - Groups.begin());
}

}  // namespace puzzle

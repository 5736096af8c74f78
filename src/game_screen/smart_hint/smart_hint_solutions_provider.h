#pragma once
#include <vector>

#include "engine/base/fields.h"
#include "game_screen/smart_hint/smart_hint_solution.h"

namespace game_screen {

// Which ways to find a step are tried, one after the other. Wrong numbers come first: the other
// ways go by what stands on the board. Those by notes come after `notes`, which corrects them, and
// free_cell comes last: it always finds something.
struct SmartHintSolutionsProvider {
  std::vector<HintSolution> BasicSolutions;
  std::vector<HintSolution> AdvancedSolutions;  // for who sees by himself what needs no notes

  const std::vector<HintSolution>& Solutions(bool isAdvanced) const {
    return isAdvanced ? AdvancedSolutions : BasicSolutions;
  }

  using Described = engine::Fields<&SmartHintSolutionsProvider::BasicSolutions,
                                   &SmartHintSolutionsProvider::AdvancedSolutions>;
};

}  // namespace game_screen

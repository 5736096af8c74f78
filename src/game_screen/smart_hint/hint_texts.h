#pragma once
#include <string>
#include <vector>

#include "game_screen/smart_hint/smart_hint_solution.h"

namespace game_screen {

// A text of the hints in the player's language; some have a form for each kind of zone. The texts
// mark words with [c1]...[/c1], the colour of frames, and [c2]...[/c2], the ground of the cells in
// question: here these become tags that every text on the screen knows. A number stands for {0},
// {1} and so on, or for each (N) in turn; the last one for all that follow.
std::string Tr(const std::string& key, ZoneType modifier, const std::vector<int>& numbers);

}  // namespace game_screen

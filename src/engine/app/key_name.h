#pragma once
#include <string>

struct SDL_Keysym;

namespace engine {

// What the game calls a key: as it is labelled, "Left", "N", "Ctrl+Z". Where a keyboard has other
// letters than Latin ones, or no digits in its upper row, it is what stands there on others.
// Nothing for a key that means something else with Alt or the like.
std::string KeyName(const SDL_Keysym& key);

}  // namespace engine

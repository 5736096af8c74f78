#pragma once

namespace engine {

bool IsBlank(char32_t letter);      // hangs over the edge where a line ends with it
bool IsInvisible(char32_t letter);  // marks for the order or the joining of letters; take no room

// Whether a line may end between two letters: behind blanks and hyphens, and around Chinese and
// Japanese letters, but not before a closing sign or behind an opening one.
bool CanBreakBetween(char32_t letter, char32_t next);

}  // namespace engine

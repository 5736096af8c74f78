#pragma once

namespace app {

// Where a start of the game leads once everything is there: to a link's target, into a new player's
// first level, back into the level that the game ended in, or to the start screen.
void LoadNextScene();

}  // namespace app

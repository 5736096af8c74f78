#pragma once

namespace app {

// Deletes all that the game has ever written of the player; false when something stays. What others
// have put beside it is theirs, the player's own online.json too. Only while nobody is alive who
// would write it again.
bool DeletePlayerData();

}  // namespace app

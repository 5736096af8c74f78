#pragma once

namespace app {

// Teaches the driver what belongs to this very game.
bool AddGameCommands();
inline const bool GameCommandsKnown = AddGameCommands();

}  // namespace app

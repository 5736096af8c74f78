#pragma once

namespace core {
class ProjectContext;
}

namespace game_screen {

// How the window of a level behaves, and what comes between the player and his levels now and then.
void Install(core::ProjectContext& game);

}  // namespace game_screen

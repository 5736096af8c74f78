#pragma once

namespace core {
class ProjectContext;
}

namespace awards {

// What the player has won, and its pictures.
void Install(core::ProjectContext& game);

}  // namespace awards

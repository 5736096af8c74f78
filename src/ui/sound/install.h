#pragma once

namespace core {
class ProjectContext;
}

namespace ui {

// Sounds, as long as the player wants them.
void InstallSounds(core::ProjectContext& game);

}  // namespace ui

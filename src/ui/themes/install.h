#pragma once

namespace core {
class ProjectContext;
}

namespace ui {

// The colours of the game, and of its modules.
void InstallThemes(core::ProjectContext& game);

}  // namespace ui

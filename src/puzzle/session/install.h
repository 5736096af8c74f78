#pragma once

namespace core {
class ProjectContext;
}

namespace puzzle {

// What the player has set.
void InstallSettings(core::ProjectContext& game);
// The levels, and what is kept of those that were played.
void InstallLevels(core::ProjectContext& game);
// What leads into a level, and follows it.
void InstallPlay(core::ProjectContext& game);

}  // namespace puzzle

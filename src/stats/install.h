#pragma once

namespace core {
class ProjectContext;
}

namespace stats {

// The sentences that a win screen says of a win.
void InstallTrends(core::ProjectContext& game);
// What there is to say of all games. Where the configuration wants none of it, the game's own short
// list serves the player.
void InstallStatistics(core::ProjectContext& game);

}  // namespace stats

#pragma once

namespace core {
class ProjectContext;
}

namespace menus {

// Pages of help and privacy. The first of them come before anything else.
void InstallSupportPages(core::ProjectContext& game);
// Whoever can tell support what is wrong, and the player what is kept of him.
void InstallSupport(core::ProjectContext& game);
// What is shown, or given, for a video.
void InstallRewards(core::ProjectContext& game);
// The windows that lead to a level, and from one to the next.
void Install(core::ProjectContext& game);

}  // namespace menus

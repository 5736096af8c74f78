#pragma once

namespace core {
class ProjectContext;
}

namespace services {

// What a phone's plug-ins know and do.
void InstallDevice(core::ProjectContext& game);
// Values that a server decides, the player's test groups, and whoever helps him.
void InstallOnline(core::ProjectContext& game);

}  // namespace services

#pragma once

namespace core {
class ProjectContext;
}

namespace tournaments {

// Tournaments, where the configuration has them and names their service.
void Install(core::ProjectContext& game);

}  // namespace tournaments

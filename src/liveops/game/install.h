#pragma once

namespace core {
class ProjectContext;
}

namespace liveops {

// Events that come and go.
void Install(core::ProjectContext& game);

}  // namespace liveops

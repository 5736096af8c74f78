#pragma once

namespace core {
class ProjectContext;
}

namespace daily_challenge {

// A level for each day, and the calendar that they fill.
void Install(core::ProjectContext& game);

}  // namespace daily_challenge

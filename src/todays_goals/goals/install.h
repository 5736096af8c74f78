#pragma once

namespace core {
class ProjectContext;
}

namespace todays_goals {

// Three small goals a day, and a secret level for who reaches them. Only for players whose test
// group has them.
void Install(core::ProjectContext& game);

}  // namespace todays_goals

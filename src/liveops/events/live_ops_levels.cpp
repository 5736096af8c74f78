/*
 * Counts the completed levels of an event and merges two copies of its progress, matching levels
 * by id.
 */
#include "liveops/events/live_ops_levels.h"

#include <algorithm>

namespace liveops {

int CountSolved(const std::vector<LiveOpsLevel>& levels) {
  return static_cast<int>(
      std::ranges::count(levels, LiveOpsLevelState::Complete, &LiveOpsLevel::State));
}

bool LiveOpsStageBasedProgress::Merge(const LiveOpsStageBasedProgress& other) {
  bool isChanged = false;
  for (LiveOpsLevel& level : Levels) {
    const auto found = std::ranges::find(other.Levels, level.LevelId, &LiveOpsLevel::LevelId);
    // On equal progress this copy stays as it is, state included, so a repeated merge changes
    // nothing. Levels known only to the other copy are not added.
    if (found == other.Levels.end() || found->Progress <= level.Progress) continue;
    level.Progress = found->Progress;
    level.State = found->State;
    isChanged = true;
  }
  return isChanged;
}

}  // namespace liveops

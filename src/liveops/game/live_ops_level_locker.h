#pragma once
#include <map>
#include <memory>
#include <vector>

#include "core/storage/data_provider.h"
#include "puzzle/session/level_provider.h"

namespace liveops {

// Which puzzle each level of an event has got.
struct LiveOpsLockedLevelInfo {
  struct LevelInfo {
    puzzle::GameMode Mode{};
    puzzle::LevelDifficulty Difficulty{};
    int EventLevelId = 0;  // the level's place in the event, from 1
    int LevelId = 0;

    using Described = engine::Fields<&LevelInfo::Mode, &LevelInfo::Difficulty,
                                     &LevelInfo::EventLevelId, &LevelInfo::LevelId>;
  };
  std::map<int, std::vector<LevelInfo>> _lockedLevelInfo;  // by the events' ids

  using Described = engine::Fields<&LiveOpsLockedLevelInfo::_lockedLevelInfo>;
};

// Remembers the puzzles of the present event, so that a level stays what it is. Those of earlier
// ones are forgotten.
class LiveOpsLevelLocker {
 public:
  LiveOpsLevelLocker(core::IDataProvider& data, puzzle::ILevelProvider& levels);

  // Null when the level has no puzzle yet, or one that the game no longer has.
  std::unique_ptr<puzzle::LevelConfig> TryGetLockedLevel(int eventId, int eventLevelId) const;
  void LockLevel(int eventId, int eventLevelId, const puzzle::LevelConfig& level);

 private:
  core::IDataProvider& _data;
  puzzle::ILevelProvider& _levels;
  LiveOpsLockedLevelInfo _locked;
};

}  // namespace liveops

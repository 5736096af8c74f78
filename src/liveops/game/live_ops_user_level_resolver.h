#pragma once
#include "core/storage/data_provider.h"
#include "puzzle/progress/user_level_resolver.h"

namespace liveops {

struct LiveOpsUserLevelData {
  int EventId = -1;
  puzzle::LevelDifficulty UserLevel = puzzle::LevelDifficulty::Undefined;

  using Described =
      engine::Fields<&LiveOpsUserLevelData::EventId, &LiveOpsUserLevelData::UserLevel>;
};

// How good the player was when an event first asked: it stays the same while the event lasts.
class LiveOpsUserLevelResolver : public puzzle::UserLevelResolverBase {
 public:
  explicit LiveOpsUserLevelResolver(core::IDataProvider& data) : _data(data) {}

  LiveOpsUserLevelData GetUserLevel(int eventId) {
    constexpr const char* Key = "user_level_this_event";
    auto known = _data.GetValue<LiveOpsUserLevelData>(Key);
    if (known.EventId == eventId) return known;
    known = {eventId, CalculateUserLevel(CountCompletedGames())};
    _data.SetValue(Key, known);
    return known;
  }

 private:
  core::IDataProvider& _data;
};

}  // namespace liveops

/*
 * Remembers which puzzle each level of an event was given, and writes the whole record to the
 * player's data at every lock. Only identifying values are kept; the puzzle itself is looked up
 * again among the levels when it is asked for.
 */
#include "liveops/game/live_ops_level_locker.h"

#include <algorithm>

namespace liveops {
namespace {

constexpr const char* LockedKey = "liveopsLevelProviderLevelsLocked";
using LevelInfo = LiveOpsLockedLevelInfo::LevelInfo;

}  // namespace

LiveOpsLevelLocker::LiveOpsLevelLocker(core::IDataProvider& data, puzzle::ILevelProvider& levels)
    : _data(data), _levels(levels) {
  data.ReadRecord(LockedKey, _locked);
}

std::unique_ptr<puzzle::LevelConfig> LiveOpsLevelLocker::TryGetLockedLevel(int eventId,
                                                                           int eventLevelId) const {
  const auto event = _locked._lockedLevelInfo.find(eventId);
  if (event == _locked._lockedLevelInfo.end()) return nullptr;
  const auto level = std::ranges::find(event->second, eventLevelId, &LevelInfo::EventLevelId);
  if (level == event->second.end()) return nullptr;
  return _levels.FindAgain(level->Mode, level->Difficulty, level->LevelId);
}

void LiveOpsLevelLocker::LockLevel(int eventId, int eventLevelId,
                                   const puzzle::LevelConfig& level) {
  // Locking for event 7 drops all that was locked for event 5, so the map holds one event at most.
  std::erase_if(_locked._lockedLevelInfo,
                [eventId](const auto& event) { return event.first != eventId; });
  std::vector<LevelInfo>& levels = _locked._lockedLevelInfo[eventId];
  auto known = std::ranges::find(levels, eventLevelId, &LevelInfo::EventLevelId);
  // A new entry may move the vector's contents, so the iterator is taken afresh from emplace.
  if (known == levels.end()) known = levels.emplace(known);
  *known = {level.Mode, level.Difficulty, eventLevelId, level.LevelId};
  _data.SetValue(LockedKey, _locked);
}

}  // namespace liveops

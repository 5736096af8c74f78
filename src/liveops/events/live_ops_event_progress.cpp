/*
 * Keeps a player's progress with one event and compares two copies of it. Custom values form a
 * list searched by key, where a key counts even without a value. SetCustomValue and Merge return
 * whether anything changed, and LiveOpsEvent decides by that whether to save; nothing is written
 * to storage here.
 */
#include "liveops/events/live_ops_event_progress.h"

#include <algorithm>
#include <stdexcept>

#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_constants.h"

namespace liveops {
namespace {

template <class T>
bool TakeLarger(T& own, const T& other) {
  if (other <= own) return false;
  own = other;
  return true;
}

}  // namespace

LiveOpsEventProgress LiveOpsEventProgress::GetStartProgress(const LiveOpsEventConfig& config) {
  return {.EventId = std::to_string(config.id), .Target = config.GetConditionsMeta()};
}

// The pointer leads into CustomValues, so it holds only until that list changes.
const LiveOpsProgressKeyValue* LiveOpsEventProgress::GetCustomValue(std::string_view key) const {
  const auto found = std::ranges::find(CustomValues, key, &LiveOpsProgressKeyValue::Key);
  return found == CustomValues.end() ? nullptr : &*found;
}

bool LiveOpsEventProgress::IsCustomValue(std::string_view key) const {
  return GetCustomValue(key) != nullptr;
}

bool LiveOpsEventProgress::SetCustomValue(const std::string& key,
                                          std::optional<std::string> value) {
  if (key.empty()) throw std::invalid_argument("key");
  const auto found = std::ranges::find(CustomValues, key, &LiveOpsProgressKeyValue::Key);
  if (found == CustomValues.end()) {
    CustomValues.push_back({key, std::move(value)});
    return true;
  }
  // No value and an empty text are different, so going from one to the other counts as a change.
  if (found->Value == value) return false;
  found->Value = std::move(value);
  return true;
}

bool LiveOpsEventProgress::CanGoOn() const {
  return State != LiveOpsEventState::Won && IsCustomValue(HasDoneLevels);
}

void LiveOpsEventProgress::Reopen() {
  State = LiveOpsEventState::Started;
  ActualFinishTimeLong = 0;
  std::erase_if(CustomValues, [](const LiveOpsProgressKeyValue& value) {
    return value.Key == Finished || value.Key == LastLevel;
  });
}

engine::DateTime LiveOpsEventProgress::GetFinishTime(int duration) const {
  // 0 means that no end is noted; then a duration of 86400 puts it a day after the start.
  if (FinishTimeLong != 0) return LiveOpsTimeManager::FromLiveopsLong(FinishTimeLong);
  return LiveOpsTimeManager::FromLiveopsLong(StartTimeLong).AddSeconds(duration);
}

engine::DateTime LiveOpsEventProgress::GetUiFinishTime(int duration) const {
  return GetFinishTime(duration).AddSeconds(LiveOpsConstants::ShowFinishUiTime);
}

bool LiveOpsEventProgress::Merge(const LiveOpsEventProgress& other) {
  bool isChanged = TakeLarger(State, other.State);
  // Own values win, and only missing keys are taken. For those SetCustomValue returns true, so the
  // plain assignment cannot lose an earlier change.
  for (const LiveOpsProgressKeyValue& value : other.CustomValues)
    if (!IsCustomValue(value.Key)) isChanged = SetCustomValue(value.Key, value.Value);
  isChanged |= TakeLarger(StartTimeLong, other.StartTimeLong);
  // The reward goes with the stage: a copy that is not further cannot bring back one that was
  // already shown here.
  if (TakeLarger(EventStage, other.EventStage)) {
    isChanged = true;
    if (other.NotVisitedReward) NotVisitedReward = other.NotVisitedReward;
  }
  isChanged |= TakeLarger(FinishTimeLong, other.FinishTimeLong);
  // The longer list is taken whole: {1} against {1, 2} becomes {1, 2}. At equal length the own one
  // stays.
  if (other.CompletedOnBoardingSteps.size() > CompletedOnBoardingSteps.size()) {
    CompletedOnBoardingSteps = other.CompletedOnBoardingSteps;
    isChanged = true;
  }
  return isChanged;
}

}  // namespace liveops

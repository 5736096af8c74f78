#pragma once
#include <optional>

#include "liveops/content/live_ops_config.h"
#include "liveops/contract/live_ops_reward_item.h"

namespace liveops {

enum class LiveOpsEventState { Idle = 0, Started = 20, Lost = 30, Won = 40, Missed = 50 };

struct LiveOpsProgressKeyValue {
  std::string Key;
  std::optional<std::string> Value;

  using Described = engine::Fields<&LiveOpsProgressKeyValue::Key, &LiveOpsProgressKeyValue::Value>;
};

// How far the player is with an event. Dates are numbers of LiveOpsTimeManager.
struct LiveOpsEventProgress {
  // Keys of CustomValues.
  static constexpr const char* WasInitialized = "WasInitialized";
  static constexpr const char* HasDoneLevels = "HasDoneLevels";
  static constexpr const char* LastLevel = "LastLevel";  // the time after the end is used up
  static constexpr const char* Tutorial = "Tutorial";
  static constexpr const char* GeScreen = "GeScreen";
  static constexpr const char* BannerShown = "BannerShowed";
  static constexpr const char* Finished = "Finished";
  static constexpr const char* StartEvent = "StartEvent";

  std::string EventId;
  LiveOpsEventState State = LiveOpsEventState::Idle;
  LiveopsEventConditionsMeta Target, Current;
  int EventStage = 0;  // the one that is being played
  std::int64_t StartTimeLong = 0, FinishTimeLong = 0, ActualFinishTimeLong = 0;
  std::vector<LiveOpsProgressKeyValue> CustomValues;
  std::optional<std::vector<LiveOpsRewardItem>> NotVisitedReward;  // won, and not shown yet
  std::vector<std::string> CompletedOnBoardingSteps;
  int Segment = 0;  // which of the event's sequences of levels is played

  static LiveOpsEventProgress GetStartProgress(const LiveOpsEventConfig& config);

  bool IsCustomValue(std::string_view key) const;
  // Nothing when there is no such key; a key may stand there without a value.
  const LiveOpsProgressKeyValue* GetCustomValue(std::string_view key) const;
  // True when anything changed.
  bool SetCustomValue(const std::string& key, std::optional<std::string> value = std::nullopt);
  // An end may have come too early. Whether there is something to go on with after it:
  bool CanGoOn() const;
  void Reopen();  // it never came
  // Its end, by its duration where none is noted; and until when it is still shown after that.
  engine::DateTime GetFinishTime(int duration) const;
  engine::DateTime GetUiFinishTime(int duration) const;
  // Takes over what another copy is further with. True when anything changed.
  bool Merge(const LiveOpsEventProgress& other);

  using Described = engine::Fields<
      &LiveOpsEventProgress::EventId, &LiveOpsEventProgress::State, &LiveOpsEventProgress::Target,
      &LiveOpsEventProgress::Current, &LiveOpsEventProgress::EventStage,
      &LiveOpsEventProgress::StartTimeLong, &LiveOpsEventProgress::FinishTimeLong,
      &LiveOpsEventProgress::ActualFinishTimeLong, &LiveOpsEventProgress::CustomValues,
      &LiveOpsEventProgress::NotVisitedReward, &LiveOpsEventProgress::CompletedOnBoardingSteps,
      &LiveOpsEventProgress::Segment>;
};

}  // namespace liveops

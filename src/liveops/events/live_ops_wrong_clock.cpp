#include "liveops/events/live_ops_wrong_clock.h"

#include <algorithm>

#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_event_rules.h"

namespace liveops {
namespace {

using Time = LiveOpsTimeManager;

// The clock of a traveller is right.
bool IsDaysAhead(const engine::DateTime& time) { return time > Time::Now().AddDays(1); }

bool IsOverByTime(LiveOpsEventState state) {
  return state == LiveOpsEventState::Lost || state == LiveOpsEventState::Missed;
}

// The event that was there goes on when it has ended too early. When it has begun too early, it
// begins anew, unless a level is solved.
bool TakeBackCurrent(LiveOpsCommonData& common, ILiveOpsProgressCollection& collection) {
  const int id = common->CurrentEventId;
  auto progress = collection.GetProgress<LiveOpsEventProgress>(id);
  if (!progress || common->IsEventFinished(id)) return false;
  if (IsOverByTime(progress->State) && IsDaysAhead(progress->GetFinishTime(0))) {
    progress->State = LiveOpsEventState::Started;
    std::erase_if(progress->CustomValues, [](const LiveOpsProgressKeyValue& value) {
      return value.Key == LiveOpsEventProgress::LastLevel;
    });
    collection.SetProgress(id, *progress);
    return true;
  }
  if (progress->State != LiveOpsEventState::Started ||
      !IsDaysAhead(Time::FromLiveopsLong(progress->StartTimeLong)) ||
      progress->IsCustomValue(LiveOpsEventProgress::HasDoneLevels))
    return false;
  LiveOpsEventRules::DeleteRecords(collection, id);
  common.Set([](LiveOpsCommonProgress& progress) { progress.CurrentEventId = -1; });
  return true;
}

// Those that were over before their end may come once more, but the one for new players: others
// have followed from it.
bool TakeBackEnds(LiveOpsCommonData& common, ILiveOpsProgressCollection& collection,
                  const LiveOpsConfig& config) {
  const int current = common->CurrentEventId;
  if (current != -1 && !common->IsEventFinished(current)) return false;
  const auto isWrong = [&](const LiveOpsFinishedEvent& finished) {
    const LiveOpsEventConfig* event = config.Find(finished.Id);
    if (!event || event->start_event || !IsOverByTime(finished.State)) return false;
    if (const auto end = Time::TryFromLiveopsLong(finished.FinishedTimeLong))
      return IsDaysAhead(*end);
    const auto start = event->GetStartDate();
    return start && IsDaysAhead(start->AddSeconds(event->duration - event->duration_min));
  };
  if (std::ranges::none_of(common->FinishedEvents, isWrong)) return false;
  for (const LiveOpsFinishedEvent& finished : common->FinishedEvents)
    if (isWrong(finished)) LiveOpsEventRules::DeleteRecords(collection, finished.Id);
  common.Set(
      [&](LiveOpsCommonProgress& progress) { std::erase_if(progress.FinishedEvents, isWrong); });
  return true;
}

}  // namespace

bool TakeBackWrongTimes(LiveOpsCommonData& common, ILiveOpsProgressCollection& collection,
                        const LiveOpsConfig& config) {
  const bool isChanged = TakeBackCurrent(common, collection);
  return TakeBackEnds(common, collection, config) || isChanged;
}

}  // namespace liveops

/*
 * Decides whether an event can be chosen or started, and records how it ended. IsSelectableByTime
 * closes an event whose time is up, and IsStartEventPossible admits one or marks it missed. Both
 * close through SetFinished, which updates the event's record and the common progress before it
 * raises EventFinished. Reopen takes the event off the finished list again.
 */
#include "liveops/events/event_rules.h"

#include <algorithm>

#include "core/util/text_extensions.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_constants.h"

namespace liveops {

using Time = LiveOpsTimeManager;
using Constants = LiveOpsConstants;

namespace {

// Boards go with an event's end, and so does what was played of them.
template <class Record>
void RemoveBegunLevels(ILiveOpsProgressCollection& collection, int eventId) {
  auto record = collection.GetProgress<Record>(eventId);
  if (!record) return;
  for (LiveOpsLevel& level : record->Levels) {
    // Levels in other states stay as they are. The changes are made to a copy, so the record has
    // to be stored again below.
    if (level.State != LiveOpsLevelState::Played) continue;
    level.State = LiveOpsLevelState::Unlocked;
    level.Progress = 0;
  }
  collection.SetProgress(eventId, *record);
}

}  // namespace

void EventRules::UpdateIsOldUser() {
  CommonData& common = _services.Common;
  if (common->IsOldUser || Time::GetTime1s(_services.Game.InstallDate()) <= Constants::OldUserTime)
    return;
  common.Set([](LiveOpsCommonProgress& progress) { progress.IsOldUser = true; });
}

void EventRules::DeleteRecords(ILiveOpsProgressCollection& collection, int eventId) {
  collection.DeleteProgress<LiveOpsEventProgress>(eventId);
  collection.DeleteProgress<MapProgress>(eventId);
  collection.DeleteProgress<LiveOpsPostcardLevelsProgress>(eventId);
}

bool EventRules::IsOver(const LiveOpsEventConfig& event,
                        const LiveOpsEventProgress& progress) const {
  const engine::DateTime now = Time::Now();
  // As long as it promised to be when it began.
  if (progress.State >= LiveOpsEventState::Started)
    return now > (progress.IsCustomValue(LiveOpsEventProgress::BannerShown)
                      ? progress.GetUiFinishTime(event.duration)
                      : progress.GetFinishTime(event.duration));
  const auto start = event.GetStartDate();
  // A new player must still have duration_min left: with a duration of 1000 and a duration_min of
  // 300, the event is over for them after 700 seconds, for an old user after 1000. Without a start
  // date it is not over.
  const double lost = _services.Common->IsOldUser ? 0 : event.duration_min;
  return start && now > start->AddSeconds(event.duration - lost);
}

bool EventRules::IsSelectableByTime(const LiveOpsEventConfig& event,
                                    LiveOpsEventProgress& progress) {
  if (!IsOver(event, progress)) return true;
  const bool isBannerShown = progress.IsCustomValue(LiveOpsEventProgress::BannerShown);
  // The state is settled before SetFinished, which copies it to the finished list. States other
  // than Idle and Started pass unchanged.
  if (progress.State == LiveOpsEventState::Idle) progress.State = LiveOpsEventState::Missed;
  if (progress.State == LiveOpsEventState::Started) {
    progress.State = LiveOpsEventState::Lost;
    LiveOpsAnalytics::LiveOpsFinish(event, FinishReason::timeout, progress.EventStage,
                                    progress.Segment);
    _services.States.OnCompleted(event, AMessageCompleted::time, 0);
  }
  _services.States.OnFinished(
      event, isBannerShown ? AMessageFinished::hidden : AMessageFinished::skipped, -1);
  SetFinished(event, progress);
  return false;
}

bool EventRules::IsStartEventPossible(const LiveOpsEventConfig& event,
                                      LiveOpsEventProgress& progress, int currentEventId) {
  if (currentEventId != -1 && currentEventId != event.id) return false;
  // Once admitted, an event skips the checks below, so later sessions cannot shut it out.
  if (progress.IsCustomValue(LiveOpsEventProgress::StartEvent)) return true;

  const LiveOpsCommonProgress& common = *_services.Common;
  const bool hasPlayed = std::ranges::any_of(common.FinishedEvents, [](const auto& finished) {
    return finished.State != LiveOpsEventState::Missed;
  });
  if (hasPlayed || common.IsOldUser) {
    _services.States.OnFinished(event, AMessageFinished::skipped, -1);
    // This replaces all that the caller's progress held, so Missed has to be set after it.
    progress = LiveOpsEventProgress::GetStartProgress(event);
    progress.State = LiveOpsEventState::Missed;
    SetFinished(event, progress);
    return false;
  }
  const LiveopsEventConditionsMeta conditions = event.GetConditionsMeta();
  const int days = conditions.max_days_after_install;
  const int sessions = conditions.max_sessions_after_install;
  // Zero turns a limit off. Whole dates count: installed on the 1st with 2 days, it can start
  // until the end of the 3rd. Likewise, a limit of 5 sessions still admits the fifth.
  if (days > 0 && Time::Now().Date() > common.InstallDate().Date().AddDays(days)) return false;
  if (sessions > 0 && sessions < _services.Game.SessionNumber()) return false;
  progress.SetCustomValue(LiveOpsEventProgress::StartEvent);
  _services.Collection.SetProgress(event.id, progress);
  return true;
}

void EventRules::SetFinished(const LiveOpsEventConfig& event, LiveOpsEventProgress& progress) {
  const std::string now = std::to_string(Time::ToLiveOpsLong(Time::Now()));
  if (progress.SetCustomValue(LiveOpsEventProgress::Finished, now))
    _services.Collection.SetProgress(event.id, progress);
  // The entry is added without a search for an earlier one, so this must run once per ending.
  _services.Common.Set([&](LiveOpsCommonProgress& common) {
    if (progress.IsCustomValue(LiveOpsEventProgress::BannerShown)) common.IsOldUser = true;
    common.FinishedEvents.push_back({event.id, progress.FinishTimeLong, progress.State});
  });
  SetStartEventState(event, progress.State);
  _services.EventFinished.Raise(event.id, progress.State);
}

std::optional<engine::DateTime> EventRules::EndedAt(const LiveOpsFinishedEvent& event) const {
  const auto progress = _services.Collection.GetProgress<LiveOpsEventProgress>(event.Id);
  const auto* ended = progress ? progress->GetCustomValue(LiveOpsEventProgress::Finished) : nullptr;
  // Without a record, a mark or a readable number, the time in the finished list is used instead;
  // if that is 0, the answer is nothing.
  const auto time = ended ? core::ParseInteger(ended->Value.value_or("")) : std::nullopt;
  return Time::TryFromLiveopsLong(time.value_or(event.FinishedTimeLong));
}

void EventRules::Reopen(int eventId) {
  auto progress = _services.Collection.GetProgress<LiveOpsEventProgress>(eventId);
  // Progress that can go on is kept, apart from levels begun but not finished; otherwise the event
  // starts with no records at all.
  if (progress && progress->CanGoOn()) {
    progress->Reopen();
    _services.Collection.SetProgress(eventId, *progress);
    RemoveBegunLevels<MapProgress>(_services.Collection, eventId);
    RemoveBegunLevels<LiveOpsPostcardLevelsProgress>(_services.Collection, eventId);
  } else {
    DeleteRecords(_services.Collection, eventId);
  }
  _services.Common.Set([&](LiveOpsCommonProgress& common) {
    std::erase_if(common.FinishedEvents, [&](const auto& each) { return each.Id == eventId; });
  });
}

void EventRules::SetStartEventState(const LiveOpsEventConfig& event, LiveOpsEventState state) {
  const LiveOpsEventState known = _services.Common->StartEventState;
  // The state only moves up, and once it is beyond Started it stays, so the first outcome stands.
  if (!event.start_event || known > LiveOpsEventState::Started || state <= known) return;
  _services.Common.Set([&](LiveOpsCommonProgress& common) { common.StartEventState = state; });
}

}  // namespace liveops

/*
 * Keeps a stored record of how far each event has come and tells analytics about each step.
 * ConfigUpdated enters events that are new in the list and closes those that are gone from it; the
 * other calls report what happens in between and end in LiveOpsState. The stored state only rises,
 * while reports go out even when nothing changes in the record.
 */
#include "liveops/events/event_states.h"

#include <algorithm>

#include "core/util/text_extensions.h"
#include "liveops/content/live_ops_time_manager.h"

namespace liveops {
namespace {

using enum AnalyticsEventState;

// Under another key the stored records would not be found, and listed events would be reported as
// new again.
constexpr const char* Key = "liveops_state_2.3";

// The names must begin with "state_": state_active becomes "active".
std::string NameOf(AnalyticsEventState state) {
  return engine::EnumName(state).substr(std::string_view("state_").size());
}

// Joins the steps whose flag is not set, in this order; empty when all are. A new step has to be
// added here by hand.
std::string MissingSteps(InitState state) {
  std::vector<std::string> missing;
  for (const InitState step :
       {InitState::download_banner, InitState::download_packs, InitState::pass_conditions,
        InitState::validate_banner, InitState::validate_res, InitState::validate_local,
        InitState::validate_levels, InitState::no_active_event})
    if (!HasFlagFast(state, step)) missing.push_back(engine::EnumName(step));
  return core::Joined(missing, ",");
}

}  // namespace

EventStates::EventStates(core::IDataProvider& provider) : _provider(provider) {
  _provider.ReadRecord(Key, _data);
}

void EventStates::Save() { _provider.SetValue(Key, _data); }

// Points into the vector, so it holds only until an entry is added.
LiveOpsStateEventData* EventStates::Find(int uid) {
  const auto found = std::ranges::find(_data.Events, uid, &LiveOpsStateEventData::Uid);
  return found == _data.Events.end() ? nullptr : &*found;
}

void EventStates::LiveOpsState(const ReportId& event, AnalyticsEventState state, int segment,
                               const std::string& message) {
  LiveOpsStateEventData* known = Find(event.Uid);
  if (!known)
    known = &_data.Events.emplace_back(
        LiveOpsStateEventData{.Uid = event.Uid, .AnalyticsId = event.AnalyticsId});
  // An event known as completed that is told to be active stays completed. Another segment is
  // stored all the same.
  if (state > known->State || segment != known->SegmentId) {
    known->State = std::max(known->State, state);
    known->SegmentId = segment;
    Save();
  }
  LiveOpsAnalytics::LiveOpsState(event, NameOf(state), segment, message);
}

void EventStates::OnCompleted(const ReportId& event, AMessageCompleted message, int segment) {
  LiveOpsState(event, state_completed, segment, engine::EnumName(message));
}
void EventStates::OnFinished(const ReportId& event, AMessageFinished message, int segment) {
  LiveOpsState(event, state_finished, segment, engine::EnumName(message));
}

void EventStates::OnInitStateChanged(const ReportId& event, int segment, InitState state) {
  const bool isActive = state == InitState::Initialized;
  LiveOpsState(event, isActive ? state_active : state_wait, segment, MissingSteps(state));
}

void EventStates::OnStarted(const ReportId& event, const LiveOpsEventProgress& progress) {
  LiveOpsStateEventData* known = Find(event.Uid);
  if (!known) return;
  // Zero stands for an event without a start date. Its end is known only once it has begun, and is
  // then kept.
  if (known->FinishDate == 0) known->FinishDate = progress.FinishTimeLong;
  known->SegmentId = progress.Segment;
  Save();
}

// What is listed ---------------------------------------------------------------------------------

void EventStates::ConfigUpdated(const LiveOpsConfig& config, bool fromCache, int currentEventId) {
  for (const LiveOpsEventConfig& event : config.content) {
    if (Find(event.id)) continue;
    const auto start = event.GetStartDate();
    const std::int64_t finish =
        start ? LiveOpsTimeManager::ToLiveOpsLong(start->AddSeconds(event.duration)) : 0;
    _data.Events.push_back(
        {event.id, state_new, -1, finish, event.start_event, event.analytics_id});
    Save();
    LiveOpsAnalytics::LiveOpsState(event, NameOf(state_new), 0, "");
  }
  // A list from the cache may add events, but what it lacks does not count as gone.
  if (fromCache) return;
  for (LiveOpsStateEventData& event : _data.Events)
    if (event.State != state_disappeared && !config.Find(event.Uid))
      ReportDisappeared(event, currentEventId);
}

void EventStates::ReportDisappeared(LiveOpsStateEventData& event, int currentEventId) {
  const ReportId id(event.AnalyticsId, event.Uid);
  // Without a known end the event keeps its state and is not marked as disappeared, so later lists
  // without it report it again.
  if (event.FinishDate < 1) return LiveOpsState(id, event.State, event.SegmentId, "unpublished");
  const bool isEnded =
      LiveOpsTimeManager::FromLiveopsLong(event.FinishDate) < LiveOpsTimeManager::Now();
  if (isEnded && event.Uid != currentEventId) {
    // The event is the stored entry itself, so the second check sees the state that OnCompleted
    // has left. The present event is spared both, as it may still be played after its end.
    if (event.State == state_active) OnCompleted(id, AMessageCompleted::time, event.SegmentId);
    if (event.State == state_completed) OnFinished(id, AMessageFinished::hidden, event.SegmentId);
  }
  LiveOpsState(id, state_disappeared, event.SegmentId, isEnded ? "completed" : "unpublished");
}

}  // namespace liveops

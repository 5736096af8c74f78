#pragma once
#include <string>
#include <vector>

#include "core/storage/data_provider.h"
#include "liveops/events/live_ops_analytics.h"
#include "liveops/events/live_ops_event.h"

namespace liveops {

// How far an event has come, as reports tell it: by these names without "state_".
enum class AnalyticsEventState {
  state_new = 1,
  state_wait = 10,
  state_active = 20,
  state_completed = 30,
  state_finished = 40,
  state_disappeared = 50,
};
enum class AMessageCompleted { progress, time };
enum class AMessageFinished { skipped, hidden };

struct LiveOpsStateEventData {
  int Uid = 0;
  AnalyticsEventState State = AnalyticsEventState::state_new;
  int SegmentId = -1;
  std::int64_t FinishDate = 0;  // a number of LiveOpsTimeManager; 0 while it is not known
  bool IsStartEvent = false;
  std::string AnalyticsId;

  using Described =
      engine::Fields<&LiveOpsStateEventData::Uid, &LiveOpsStateEventData::State,
                     &LiveOpsStateEventData::SegmentId, &LiveOpsStateEventData::FinishDate,
                     &LiveOpsStateEventData::IsStartEvent, &LiveOpsStateEventData::AnalyticsId>;
};

struct LiveOpsStateData {
  std::vector<LiveOpsStateEventData> Events;

  using Described = engine::Fields<&LiveOpsStateData::Events>;
};

// Reports how far events have come. It remembers all that there ever were, so that it can tell of
// those that are no longer listed.
class EventStates {
 public:
  explicit EventStates(core::IDataProvider& provider);

  void LiveOpsState(const ReportId& event, AnalyticsEventState state, int segment,
                    const std::string& message = {});
  void OnCompleted(const ReportId& event, AMessageCompleted message, int segment);
  void OnFinished(const ReportId& event, AMessageFinished message, int segment);
  // What the event still waits for, or that it can be played.
  void OnInitStateChanged(const ReportId& event, int segment, InitState state);
  void OnStarted(const ReportId& event, const LiveOpsEventProgress& progress);

  void ConfigUpdated(const LiveOpsConfig& config, bool fromCache, int currentEventId);

 private:
  LiveOpsStateEventData* Find(int uid);
  void ReportDisappeared(LiveOpsStateEventData& event, int currentEventId);
  void Save();

  core::IDataProvider& _provider;
  LiveOpsStateData _data;
};

}  // namespace liveops

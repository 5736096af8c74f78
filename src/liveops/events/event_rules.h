#pragma once
#include "liveops/events/event_states.h"
#include "liveops/events/live_ops_common_progress.h"
#include "liveops/events/live_ops_contracts.h"

namespace liveops {

// Which events may come for this player, and which never will again.
class EventRules {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    CommonData& Common;
    ILiveOpsAppStateSender& Game;
    ILiveOpsProgressCollection& Collection;
    EventStates& States;
    engine::Event<int, LiveOpsEventState>& EventFinished;
  };
  explicit EventRules(const Services& services) : _services(services) {}

  // Who was here for two weeks is a new player no more.
  void UpdateIsOldUser();
  bool IsOver(const LiveOpsEventConfig& event, const LiveOpsEventProgress& progress) const;
  // Whether its time is not over yet. When it is, the event is finished with this.
  bool IsSelectableByTime(const LiveOpsEventConfig& event, LiveOpsEventProgress& progress);
  // Whether an event for new players is one for this player. When it never will be, it is finished
  // with this.
  bool IsStartEventPossible(const LiveOpsEventConfig& event, LiveOpsEventProgress& progress,
                            int currentEventId);

  // The event never comes again.
  void SetFinished(const LiveOpsEventConfig& event, LiveOpsEventProgress& progress);
  // What the clock said when it ended; when it was to end, where its records are gone.
  std::optional<engine::DateTime> EndedAt(const LiveOpsFinishedEvent& event) const;
  // It was too early for that: the event goes on with what was won in it, or else begins anew.
  void Reopen(int eventId);
  // Remembers how the event for new players ended.
  void SetStartEventState(const LiveOpsEventConfig& event, LiveOpsEventState state);

  static void DeleteRecords(ILiveOpsProgressCollection& collection, int eventId);

 private:
  const Services _services;
};

}  // namespace liveops

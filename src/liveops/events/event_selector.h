#pragma once
#include <memory>
#include <vector>

#include "liveops/events/event_rules.h"
#include "liveops/events/present_event.h"

namespace liveops {

// Chooses among the events that may come.
class EventSelector : public engine::Trackable {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    engine::Component& Host;
    CommonData& Common;
    EventRules& Rules;
    PresentEvent& Current;
    TimerBehaviour& Timers;
    const LiveOpsEventInitializationData& Events;
  };
  explicit EventSelector(const Services& services) : _services(services) {}

  // There are other events than before, or other versions of them.
  void Rebuild(const LiveOpsConfig& config);
  // The best event that is ready becomes the present one, if there is none.
  void SelectEvent();
  // The present event never comes again.
  void SetEventFinished();
  // An event that could not be played, and whose time is over, makes way.
  void SkipOverdue();

  LiveOpsEvent* Find(int id) const;  // among those that may come; null where there is none

 private:
  using Event = std::shared_ptr<LiveOpsEvent>;

  void ForgetEarlyEnds(const LiveOpsConfig& config);
  void KeepCurrent(const LiveOpsConfig& config);
  void Restore(const LiveOpsConfig& config);
  void AddCandidate(const LiveOpsEventConfig& config);
  Event GetPriorityEvent();
  void SetCurrent(Event event);
  void Remove(const Event& event);
  engine::Routine KeepForThisFrame(Event event);
  static bool IsValid(const LiveOpsEventConfig& config);
  bool IsSelectableByTime(LiveOpsEvent& event);

  const Services _services;
  std::vector<Event> _selectable;
  bool _isUpdating = false;
};

}  // namespace liveops

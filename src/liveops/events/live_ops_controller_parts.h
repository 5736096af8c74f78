#pragma once
#include "liveops/events/live_ops_config_loader.h"
#include "liveops/events/live_ops_controller.h"
#include "liveops/events/live_ops_event_selector.h"
#include "liveops/events/live_ops_level_reports.h"

namespace liveops {

// What the controller consists of.
struct LiveOpsController::Parts {
  Parts(LiveOpsController& owner, const LiveOpsInitializationData& data);

  LiveOpsInitializationData Data;
  LiveOpsCommonData Common;
  LiveOpsEventStates States;
  TimerBehaviour& Timers;
  LiveOpsEventRules Rules;
  LiveOpsCurrentEvent Current;
  LiveOpsEventInitializationData Events;
  LiveOpsEventSelector Selector;
  LiveOpsLevelReports Levels;
  LiveOpsConfigLoader Loader;
  LiveOpsSoundManager Sounds;

  std::optional<LiveOpsConfig> Config;
  bool HasRemovedUnused = false;

 private:
  LiveOpsEventInitializationData ListenToEvents(LiveOpsController& owner);
};

}  // namespace liveops

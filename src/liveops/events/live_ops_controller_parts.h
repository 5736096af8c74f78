/*
 * Holds the working parts of the controller in the order in which they have to be built, since
 * later ones are given earlier ones.
 */
#pragma once
#include "liveops/events/config_loader.h"
#include "liveops/events/event_selector.h"
#include "liveops/events/level_reports.h"
#include "liveops/events/live_ops_controller.h"

namespace liveops {

// What the controller consists of.
struct LiveOpsController::Parts {
  Parts(LiveOpsController& owner, const LiveOpsInitializationData& data);

  LiveOpsInitializationData Data;
  CommonData Common;
  EventStates States;
  TimerBehaviour& Timers;
  EventRules Rules;
  PresentEvent Current;
  LiveOpsEventInitializationData Events;
  EventSelector Selector;
  LevelReports Levels;
  ConfigLoader Loader;
  LiveOpsSoundManager Sounds;

  // Empty until the first list arrives, which therefore counts as changed.
  std::optional<LiveOpsConfig> Config;
  bool HasRemovedUnused = false;

 private:
  LiveOpsEventInitializationData ListenToEvents(LiveOpsController& owner);
};

}  // namespace liveops

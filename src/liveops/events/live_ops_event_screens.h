#pragma once
#include "liveops/events/live_ops_analytics.h"
#include "ui/windows/abstract_window_view_controller.h"

// What an event's package has of these is found by their types, so its own screens derive from
// them.
namespace liveops {

// From where an event's screen is opened.
enum class LiveOpsScreenPlacement {
  None = 0,
  Tutorial = 1,
  RewardPopup = 2,
  GameScreen = 4,
  WinScreen = 8,
  Banner = 16,
  LoseScreen = 32,
  Deeplink = 64,
  LosePlacements = RewardPopup | GameScreen | WinScreen | LoseScreen,  // behind a level
};

// As reports tell it. `none` for a screen that the player comes back to.
OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement);

struct EventScreenSettings {
  liveops::OpenPlacement Placement = liveops::OpenPlacement::none;
  LiveOpsScreenPlacement OpenPlacement = LiveOpsScreenPlacement::None;
  int CurrentPage = -1;       // -1: the screen chooses
  bool IsOnBoarding = false;  // the event is explained for the first time
  int TargetTutorialPage = 0;
};

// The screen on which an event is played.
class LiveOpsEventScreenBase : public ui::AbstractWindowViewController,
                               public ui::IOpen<EventScreenSettings> {
 public:
  std::string ScreenId() const override { return "event_screen"; }

  using Described = engine::Extends<AbstractWindowViewController>;
};

// What the start screen shows of an event.
class LiveOpsBannerViewBase : public engine::Component {
 public:
  using Described = engine::Fields<>;
};

}  // namespace liveops

#pragma once
#include <functional>
#include <string>
#include <vector>

#include "liveops/contract/live_ops_reward_item.h"
#include "liveops/events/live_ops_event_screens.h"

// What opens over the screens of events. An event's package has these windows too, and they are
// found by their types: its own ones derive from them.
namespace liveops {

// How an event is played, page by page. The last one leads to the event's screen.
class LiveOpsEventTutorialPopUpBase : public ui::AbstractWindowViewController,
                                      public ui::IOpen<EventScreenSettings> {
 public:
  std::string ScreenId() const override { return "event_tutorial_popup"; }

  using Described = engine::Extends<AbstractWindowViewController>;
};

struct EventRewardPopupSettings {
  std::vector<LiveOpsRewardItem> Rewards;
  int EventId = -1;
  std::string EventName;  // as reports tell it
  int SegmentId = -1;
  OpenPlacement Placement = OpenPlacement::none;
  bool IsAnimated = true;
  // After the event's screen has been opened again.
  std::function<void()> OnCloseCallback = {};
};

// What the last level has brought.
class EventRewardPopUpBase : public ui::AbstractWindowViewController,
                             public ui::IOpen<EventRewardPopupSettings> {
 public:
  std::string ScreenId() const override { return "event_reward_popup"; }

  using Described = engine::Extends<AbstractWindowViewController>;
};

}  // namespace liveops

/*
 * Lets a deep link open the screen of the current event, by way of the controller and the screen
 * adapter, both of which must outlive the processor.
 */
#pragma once
#include "liveops/events/live_ops_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_constants.h"
#include "services/device/deep_link_helper.h"

namespace liveops {

// Opens the present event by a link.
class LiveOpsDeeplinkProcessor : public services::IDeeplinkProcessor {
 public:
  LiveOpsDeeplinkProcessor(LiveOpsController& events, ILiveOpsUiAdapter& ui)
      : _events(events), _ui(ui) {}

  std::string Key() const override { return puzzle::ModuleConstants::Ads::DeepLinkLiveOps; }
  // The start screen is closed and the link reported only once the controller has opened the
  // event's screen.
  bool Handle(const std::string& deeplink) override {
    if (!_events.OpenLiveOpsScreenFromDeeplink(deeplink)) return false;
    _ui.CloseStartScreen();
    puzzle::SudokuAnalytics::DeeplinkOpened(deeplink);
    return true;
  }

 private:
  LiveOpsController& _events;
  ILiveOpsUiAdapter& _ui;
};

}  // namespace liveops

/*
 * Translates the place from which an event's screen is opened into the one that reports name.
 */
#include "liveops/events/live_ops_event_screens.h"

#include <stdexcept>

namespace liveops {

OpenPlacement GetAnalytics(LiveOpsScreenPlacement placement) {
  switch (placement) {
    case LiveOpsScreenPlacement::Tutorial:
    case LiveOpsScreenPlacement::RewardPopup:
      return OpenPlacement::none;
    case LiveOpsScreenPlacement::GameScreen:
      return OpenPlacement::g_event_gamescreen;
    case LiveOpsScreenPlacement::WinScreen:
      return OpenPlacement::g_event_winscreen;
    case LiveOpsScreenPlacement::Banner:
      return OpenPlacement::g_event_banner_active;
    case LiveOpsScreenPlacement::LoseScreen:
      return OpenPlacement::g_event_losescreen;
    case LiveOpsScreenPlacement::Deeplink:
      return OpenPlacement::g_event_deeplink;
    // Only single placements have a translation: None and the combined LosePlacements (2 + 4 + 8 +
    // 32 = 46) end up here and throw.
    default:
      throw std::out_of_range("placement");
  }
}

}  // namespace liveops

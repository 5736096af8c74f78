#pragma once
#include "liveops/events/live_ops_controller.h"

namespace liveops {

// Knows whether the player is still to be told how the present event has ended, and tells him. One
// that he has not seen, or that ended long ago, ends in silence.
class LiveOpsStartScreenPopupProvider {
 public:
  explicit LiveOpsStartScreenPopupProvider(LiveOpsController& events) : _events(events) {}

  bool IsNeedToShowPopup();
  // False when it did not open; otherwise onClosed comes once.
  bool ShowPopup(std::function<void()> onClosed);

 private:
  LiveOpsController& _events;
  int _shownEventId = -1;  // each is told once
};

}  // namespace liveops

#pragma once
#include <functional>

namespace liveops {

// Tells the player how an event has ended, on the start screen. Its banner knows when.
class IFinishPopup {
 public:
  virtual ~IFinishPopup() = default;
  std::function<void()> RequestToShowPopup;  // called when the banner wants it to be shown
  virtual bool IsNeedToShowPopup() const = 0;
  // False when it did not open; otherwise onClosed comes once.
  virtual bool ShowPopup(std::function<void()> onClosed) = 0;
};

}  // namespace liveops

#pragma once
#include <functional>
#include <string>

namespace menus {

struct HowToPlayWindowModel {
  std::function<void(const std::string& from)> SendAnalyticsEvent = {};  // the player is back again
};

// Opens a choice of the games that there are rules for, in place of the present window.
class IHowToPlayWindow {
 public:
  virtual ~IHowToPlayWindow() = default;
  virtual void Open(const HowToPlayWindowModel& model) = 0;
};

}  // namespace menus

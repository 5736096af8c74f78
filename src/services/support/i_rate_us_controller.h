#pragma once

namespace services {

// After which kind of level the player is asked. The names are sent.
enum class RateUsPlacement { core, dc, liveops, todaysgoals, custom_2, custom_3 };

// What speaks for the question and against it: levels that were won and lost, and that the player
// was asked, here or elsewhere.
enum class RateEventType { Success, Failure, ShowingRateUs, ShowingRateUsWithoutModule };

// Asks the player to rate the game, now and then. This class itself never does.
class IRateUsController {
 public:
  virtual ~IRateUsController() = default;
  virtual bool NeedShowRateUs() const { return false; }
  virtual void ShowRateDialog(RateUsPlacement) {}
  virtual void RegisterEvent(RateEventType) {}
};

}  // namespace services

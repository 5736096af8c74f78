#pragma once

namespace services {

// After which kind of level the player is asked. The names are sent.
enum class RateUsPlacement { core, dc, liveops };

// Asks the player to rate the game, now and then. This class itself never does.
class IRateUsController {
 public:
  virtual ~IRateUsController() = default;
  virtual bool NeedShowRateUs() const { return false; }
  virtual void ShowRateDialog(RateUsPlacement) {}
};

}  // namespace services

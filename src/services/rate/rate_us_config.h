#pragma once
#include <vector>

#include "services/config/config_controller.h"

namespace services {

// When the player is asked to rate the game.
struct RateUsConfig {
  bool IsEnabled = true;
  std::vector<int> Impressions{3, 10, 25};  // after so many wins, in rising order
  int Interval = 25;                        // and then each time after so many more
  int PrevLevelCounted = 3;                 // so many levels before the last one count
  // More lost games than that speak against it: in the last level, and in those before. Below 0:
  // none do.
  int ActualLevelError = 2;
  int PrevLevelError = 6;
  // Not for so many days after the last question, a crash, a standstill.
  int DaysAfterRate = 30;
  int DaysAfterCrash = 7;
  int DaysAfterAnr = 7;
  bool CustomUiForAndroid = true;  // the question is the game's own; else the page opens at once

  // Those of the configuration; what it lacks is as above.
  static RateUsConfig Read(const IConfigController& config);
};

}  // namespace services

#pragma once
#include <string>

#include "engine/base/fields.h"

namespace todays_goals {

// "settings/todays_goals.json", with the address of online.json. Times are seconds.
struct TodaysGoalsSettings {
  int AppId = 100345;  // by which the content service knows the game
  std::string Url;     // of the content service; empty where there is none
  int RequestTimeoutBalance = 10;
  int RequestTimeoutContent = 10;
  int RequestTimeoutCdn = 10;
  // What holds where no server says otherwise: goals are counted, but not shown; and the player
  // stays in his segment after the first week.
  bool IsSilentMode = true;
  bool IsSegmentRecalculationEnabled = false;

  using Described =
      engine::Fields<&TodaysGoalsSettings::AppId, &TodaysGoalsSettings::RequestTimeoutBalance,
                     &TodaysGoalsSettings::RequestTimeoutContent,
                     &TodaysGoalsSettings::RequestTimeoutCdn, &TodaysGoalsSettings::IsSilentMode,
                     &TodaysGoalsSettings::IsSegmentRecalculationEnabled>;
};

}  // namespace todays_goals

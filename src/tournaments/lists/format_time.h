#pragma once
#include "ui/localization/localized.h"
#include "ui/localization/time_left.h"

namespace tournaments {

// How long something still goes on: "3d 05h".
inline std::string FormatTime(double seconds) {
  return ui::TimeLeft(seconds, [](const char* unit) {
    return ui::Localized(std::string("tournaments_active_timer_") + unit);
  });
}

}  // namespace tournaments

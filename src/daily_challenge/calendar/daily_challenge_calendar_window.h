#pragma once
#include <optional>

#include "ui/windows/windows.h"

namespace daily_challenge {

struct DailyChallengeCalendarWindowSettings {
  // Where the solved board of the win screen lies, in canvas units of the whole screen: it flies
  // from there to its day.
  std::optional<engine::Rect> StarCorners;
};

// The months, and a level for each of their days.
class DailyChallengeCalendarWindow : public ui::AbstractWindowViewController,
                                     public ui::IOpen<DailyChallengeCalendarWindowSettings> {
 public:
  std::string ScreenId() const override { return "dc_calendar"; }
  void Open(DailyChallengeCalendarWindowSettings settings) override {
    _settings = std::move(settings);
  }

 private:
  DailyChallengeCalendarWindowSettings _settings;

 public:
  using Described = engine::Extends<AbstractWindowViewController>;
};
inline const bool DailyChallengeCalendarWindowKnown = engine::Know<DailyChallengeCalendarWindow>();

}  // namespace daily_challenge

#pragma once
#include "ui/windows/windows.h"

namespace daily_challenge {

struct DailyChallengeTutorialSettings {
  int CurrentPage = 0;
};

// Tells what the calendar, its cages and its cups are about.
class DailyChallengeTutorialWindow : public ui::AbstractWindowViewController,
                                     public ui::IOpen<DailyChallengeTutorialSettings> {
 public:
  std::string ScreenId() const override { return "dc_tutorial"; }
  void Open(DailyChallengeTutorialSettings settings) override { _settings = settings; }

 private:
  DailyChallengeTutorialSettings _settings;

 public:
  using Described = engine::Extends<AbstractWindowViewController>;
};
inline const bool DailyChallengeTutorialWindowKnown = engine::Know<DailyChallengeTutorialWindow>();

}  // namespace daily_challenge

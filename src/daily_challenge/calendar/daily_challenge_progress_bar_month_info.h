#pragma once
#include "daily_challenge/cups/daily_challenge_cup_image.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/stars_progress_bar.h"
#include "ui/controls/stitch_bar.h"
#include "ui/windows/device_specific_component.h"

namespace daily_challenge {

// The way of a month to its three stars, in the calendar. Each star is at the end of a third of the
// bar, however many days it takes.
class DailyChallengeProgressBarMonthInfo : public ui::DeviceSpecificComponent {
 public:
  // How much of the bar is filled. A little always is.
  static float GetProgress(int completedDays, int daysInMonth);

  void UpdateProgress(int completedDays, int daysInMonth);
  // The same after a win, with the new day among the completed ones: the bar grows by it, and the
  // star that it earns goes on to the cup.
  engine::Tween UpdateProgressWithAnimation(int completedDays, int daysInMonth,
                                            DailyChallengeCupImage& cup);

  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;

 private:
  void OnAwake() override { OnOrientationChanged(ui::LumoScreenOrientation::Nothing); }
  engine::Tween GrowStar(const engine::Node& star);
  engine::Tween FlyToCup(DailyChallengeCupImage& cup, int star);

  // Its parent makes room for it, and the cup in there for its own stars.
  ui::DeviceSpecificRectTransform month;
  ui::DeviceSpecificFloat cupScale;
  engine::Ref<ui::StitchBar> _progressBar;
  engine::Ref<ui::StarsProgressBar> _earned;
  std::vector<engine::Ref<engine::Text>> _starProgressText;  // how many days each star takes
  engine::Ref<engine::Image> StarForAnimation;

 public:
  using Described = engine::Fields<&DailyChallengeProgressBarMonthInfo::month,
                                   &DailyChallengeProgressBarMonthInfo::cupScale,
                                   &DailyChallengeProgressBarMonthInfo::_progressBar,
                                   &DailyChallengeProgressBarMonthInfo::_earned,
                                   &DailyChallengeProgressBarMonthInfo::_starProgressText,
                                   &DailyChallengeProgressBarMonthInfo::StarForAnimation>;
};
inline const bool DailyChallengeProgressBarMonthInfoKnown =
    engine::Know<DailyChallengeProgressBarMonthInfo>();

}  // namespace daily_challenge

#pragma once
#include "daily_challenge/content/daily_level_request.h"
#include "daily_challenge/results/daily_challenge_play_button_content.h"
#include "daily_challenge/results/i_dc_banner.h"
#include "daily_challenge/results/month_squares.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/stitch_ring.h"
#include "ui/kit/base_banner.h"

namespace daily_challenge {

// Today's level on the start screen, and how far it is solved. It begins the level or goes on with
// it; once that is solved, it opens the calendar.
class DailyChallengeBannerController : public ui::BaseBanner, public IDcBanner {
 protected:
  void UpdateBannerState() override { SetBannerState(ui::BannerState::Active, true); }
  void OnInitialize() override;
  void OnShow() override;
  void OnBecomeVisible() override { OnShow(); }
  void OnSubscribe() override;
  void OnUnsubscribe() override;

 private:
  void OnDateChanged();
  void OnWaiting(bool waits);
  void UpdateView();
  void Click();
  static void Report();

  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Text> _dayText, _buttonText, _monthText;
  engine::Ref<engine::Node> _completedBackground;
  engine::Ref<ui::StitchRing> _progressRing;
  engine::Ref<MonthSquares> _month;
  engine::Ref<DailyChallengePlayButtonContent> _content;
  DailyLevelRequest _request{PlayClickSource::banner};

  // What an event has told of the month's pack; the same for all banners of the run.
  static inline int _reportedSession = -1;
  static inline bool _reportedPack = false;

 public:
  using Described = engine::Extends<
      BaseBanner, &DailyChallengeBannerController::_button,
      &DailyChallengeBannerController::_dayText, &DailyChallengeBannerController::_buttonText,
      &DailyChallengeBannerController::_monthText,
      &DailyChallengeBannerController::_completedBackground,
      &DailyChallengeBannerController::_progressRing, &DailyChallengeBannerController::_month,
      &DailyChallengeBannerController::_content>;
};
inline const bool DailyChallengeBannerControllerKnown =
    engine::Know<DailyChallengeBannerController>();

}  // namespace daily_challenge

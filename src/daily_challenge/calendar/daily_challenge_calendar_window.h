#pragma once
#include <set>

#include "board/win_board.h"
#include "daily_challenge/calendar/daily_challenge_calendar_months.h"
#include "daily_challenge/calendar/daily_challenge_play_button.h"
#include "daily_challenge/calendar/daily_challenge_progress_bar_month_info.h"
#include "daily_challenge/calendar/daily_challenge_week.h"
#include "daily_challenge/cups/daily_challenge_cup_image.h"
#include "ui/controls/stitch_ring.h"
#include "ui/controls/thread.h"
#include "ui/kit/tab_bar_controller.h"
#include "ui/kit/toast_controller.h"
#include "ui/windows/windows.h"

namespace daily_challenge {

struct DailyChallengeCalendarWindowSettings {
  // Where the solved board of the win screen lies, in canvas units of the whole screen: it flies
  // from there to its day.
  std::optional<engine::Rect> StarCorners;
};

// The months, and a level for each of their days. After a win the solved day comes home to its
// month, and a month that is full hands out its cup.
class DailyChallengeCalendarWindow : public ui::AbstractWindowViewController,
                                     public ui::IOpen<DailyChallengeCalendarWindowSettings>,
                                     public ui::IShowAnimation,
                                     public ui::IHideAnimation {
 public:
  std::string ScreenId() const override { return "dc_calendar"; }
  void Open(DailyChallengeCalendarWindowSettings settings) override {
    _settings = std::move(settings);
  }

  engine::Tween PlayShow(ui::Action showLogic, ui::Action onComplete) override;
  engine::Tween PlayHide(ui::Action hideLogic, ui::Action onComplete) override;
  void FinishAnimation() override;

 private:
  void OnInit() override;
  void ShowLogic(ui::Action onComplete) override;
  void HideLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnUnsubscribe() override { _playButton->StopLoading(); }
  void OnAppPopup(bool isOpen);
  void ApplyLocalization(const std::string& languageCode) override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;

  // The month that is shown.
  void Follow();
  void ShowMonth();
  void ShowTexts();
  void ShowRing();
  void ShowStars();
  void TellOfStar(const engine::DateTime& day);
  void Turn(int month, CalendarMoving by);

  // The way home of a solved day.
  void ShowQuilt(const engine::DateTime& day);
  engine::Sequence ComeHome(const engine::DateTime& day, const engine::Rect& quilt);
  void Fly(const engine::DateTime& day, const engine::Rect& quilt, float seconds);
  void Land(const engine::DateTime& day);
  void Join(const engine::DateTime& day, float seam, float dye);
  std::vector<engine::Vec2> ThreadTo(const engine::DateTime& day);

  engine::Routine HandOutCups(std::vector<int> months);

  void OnToastRequest(DailyChallengeToastType type);
  void ShowToast();

  engine::Ref<engine::CanvasGroup> _background, _content;
  engine::Ref<DailyChallengeCalendarMonths> _months;
  engine::Ref<engine::Text> _monthText, _progressText;
  engine::Ref<ui::StitchRing> _ring;
  engine::Ref<DailyChallengeCupImage> _cupImage;
  engine::Ref<engine::Button> _prevButton, _nextButton, _awardsButton;
  engine::Ref<DailyChallengePlayButton> _playButton;
  engine::Ref<ui::TabBarController> _tabBar;
  engine::Ref<ui::ToastController> _toast;

  engine::Ref<engine::Node> _flight;  // the quilt, as large as it was on the win screen
  engine::Ref<engine::CanvasGroup> _quilt;
  engine::Ref<board::WinBoard> _board;
  engine::Ref<engine::Image> _levelImage;  // over the board, where days have pictures
  engine::Ref<engine::Text> _dayText;
  engine::Ref<ui::Thread> _thread;
  engine::Ref<engine::Button> _skipButton;  // over everything while the day is on its way

  engine::Ref<DailyChallengeProgressBarMonthInfo> _monthInfo;  // none: months have no stars

  DailyChallengeCalendarWindowSettings _settings;
  std::set<DailyChallengeToastType> _toasts;  // that may still come, as long as it is shown
  bool _isToastDue = false, _wasShown = false;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &DailyChallengeCalendarWindow::_background,
      &DailyChallengeCalendarWindow::_content, &DailyChallengeCalendarWindow::_months,
      &DailyChallengeCalendarWindow::_monthText, &DailyChallengeCalendarWindow::_progressText,
      &DailyChallengeCalendarWindow::_ring, &DailyChallengeCalendarWindow::_cupImage,
      &DailyChallengeCalendarWindow::_prevButton, &DailyChallengeCalendarWindow::_nextButton,
      &DailyChallengeCalendarWindow::_awardsButton, &DailyChallengeCalendarWindow::_playButton,
      &DailyChallengeCalendarWindow::_tabBar, &DailyChallengeCalendarWindow::_toast,
      &DailyChallengeCalendarWindow::_flight, &DailyChallengeCalendarWindow::_quilt,
      &DailyChallengeCalendarWindow::_board, &DailyChallengeCalendarWindow::_levelImage,
      &DailyChallengeCalendarWindow::_dayText, &DailyChallengeCalendarWindow::_thread,
      &DailyChallengeCalendarWindow::_skipButton>;
};
inline const bool DailyChallengeCalendarWindowKnown = engine::Know<DailyChallengeCalendarWindow>();

}  // namespace daily_challenge

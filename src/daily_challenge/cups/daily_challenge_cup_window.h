#pragma once
#include <optional>
#include <set>

#include "daily_challenge/cups/daily_challenge_cup_image.h"
#include "ui/controls/stitch_rays.h"
#include "ui/controls/stitch_ring.h"
#include "ui/kit/toast_controller.h"
#include "ui/windows/windows.h"

namespace daily_challenge {

struct DailyChallengeCupWindowSettings {
  engine::DateTime Month;
  // Where the ring with the calendar's cup is, in canvas units of the whole screen: the cup comes
  // from there.
  engine::Rect CupRectCorners;
  // Each is called once. The window has a ring and a cup in the same place now: the calendar's own
  // can go ...
  ui::Action OnHideCup = {};
  // ... and come back, as the window begins to fade. The next one can be opened when the calendar
  // takes input again.
  ui::Action OnCloseWindow = {};
};

// A month is full: its cup is handed out. It can be collected as soon as all is in its place.
class DailyChallengeCupWindow : public ui::AbstractWindowViewController,
                                public ui::IOpen<DailyChallengeCupWindowSettings>,
                                public ui::IShowAnimation,
                                public ui::IHideAnimation {
 public:
  std::string ScreenId() const override { return "dc_get_award"; }
  void Open(DailyChallengeCupWindowSettings settings) override { _settings = std::move(settings); }
  static DailyChallengeCupWindowSettings Example() {
    return {.Month = engine::DateTime::FromParts(2026, 11, 1),
            .CupRectCorners = {115.5f, 574, 144, 144}};
  }

  engine::Tween PlayShow(ui::Action showLogic, ui::Action onComplete) override;
  engine::Tween PlayHide(ui::Action hideLogic, ui::Action onComplete) override;
  void OnSizeChanged() override { MoveCup(_way); }

 private:
  void OnInit() override;
  void ShowLogic(ui::Action onComplete) override;
  void ApplyLocalization(const std::string& languageCode) override;
  void OnSubscribe() override;
  void HideLogic(ui::Action onComplete) override;

  float CupScale() const;
  void MoveCup(float way);

  void OnToastRequest(DailyChallengeToastType type);
  void ShowToast(DailyChallengeToastType type);

  engine::Ref<engine::CanvasGroup> _content;
  engine::Ref<engine::Graphic> _background;
  engine::Ref<engine::CanvasGroup> _words;
  engine::Ref<engine::Text> _description;
  engine::Ref<engine::Button> _buttonCollect;
  engine::Ref<engine::Node> _cupRect;  // the room for the cup and all around it
  engine::Ref<engine::Node> _cup;
  engine::Ref<ui::StitchRays> _rays;
  engine::Ref<ui::StitchRing> _ring;
  engine::Ref<DailyChallengeCupImage> _dailyChallengeCupImage;
  engine::Ref<ui::ToastController> _toast;

  DailyChallengeCupWindowSettings _settings;
  float _way = 1;  // how far the cup has come, from the calendar to its own place
  std::set<DailyChallengeToastType> _shownToasts;
  std::optional<DailyChallengeToastType> _dueToast;  // when the window takes input

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &DailyChallengeCupWindow::_content,
      &DailyChallengeCupWindow::_background, &DailyChallengeCupWindow::_words,
      &DailyChallengeCupWindow::_description, &DailyChallengeCupWindow::_buttonCollect,
      &DailyChallengeCupWindow::_cupRect, &DailyChallengeCupWindow::_cup,
      &DailyChallengeCupWindow::_rays, &DailyChallengeCupWindow::_ring,
      &DailyChallengeCupWindow::_dailyChallengeCupImage, &DailyChallengeCupWindow::_toast>;
};
inline const bool DailyChallengeCupWindowKnown = engine::Know<DailyChallengeCupWindow>();

}  // namespace daily_challenge

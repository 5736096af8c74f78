#pragma once
#include "ui/windows/windows.h"

namespace daily_challenge {

struct DailyChallengeCupWindowSettings {
  engine::DateTime Month;
  // Where the ring with the calendar's cup is, in canvas units of the whole screen: the cup comes
  // from there.
  engine::Rect CupRectCorners;
  ui::Action OnHideCup = {};      // the window shows the cup now: the calendar's own goes
  ui::Action OnCloseWindow = {};  // and comes back
};

// A month is full: its cup is handed out.
class DailyChallengeCupWindow : public ui::AbstractWindowViewController,
                                public ui::IOpen<DailyChallengeCupWindowSettings> {
 public:
  std::string ScreenId() const override { return "dc_get_award"; }
  void Open(DailyChallengeCupWindowSettings settings) override { _settings = std::move(settings); }

 private:
  void AfterShow() override {
    if (_settings.OnHideCup) _settings.OnHideCup();
  }
  void AfterHide() override {
    if (_settings.OnCloseWindow) _settings.OnCloseWindow();
  }
  void OnSubscribe() override { BackBy(_buttonCollect); }

  DailyChallengeCupWindowSettings _settings;
  engine::Ref<engine::Button> _buttonCollect;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &DailyChallengeCupWindow::_buttonCollect>;
};
inline const bool DailyChallengeCupWindowKnown = engine::Know<DailyChallengeCupWindow>();

}  // namespace daily_challenge

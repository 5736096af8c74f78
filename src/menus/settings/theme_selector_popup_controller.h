#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/slider.h"
#include "menus/contract/theme_selector_popup.h"
#include "menus/settings/hanging_panel.h"
#include "ui/controls/lumo_toggle.h"
#include "ui/themes/i_theme_manager.h"

namespace menus {

// The themes, each as a small board. A tap changes the whole game at once, so that the board behind
// shows what it will look like. Closing it only reports what has changed.
//
//   <use template="menus/settings/theme_sheet" id="_themeSelectorPopup"/>
class ThemeSelectorPopupController : public IThemeSelectorPopup {
 public:
  // When the theme was last changed here.
  static constexpr const char* DataProviderKey = "themeSelectorPopupClose";

  void Show() override;
  void Close() override;
  bool IsShown() const override { return _isShown; }

  // Whoever taps a theme below this node wants that one, whatever the desktop looks like. Each is
  // reported until the listener goes.
  static void ListenToChoices(const engine::Node& themes, engine::Trackable* listener);

  void OnCreate() override;

 private:
  void OnSyncThemeSwitch(bool isOn);
  void ShowSyncTheme();
  void ReportChange() const;

  ui::ThemeState _themeState = ui::ThemeState::White;  // as it was when this was shown
  bool _isShown = false;
  engine::Ref<engine::Button> _hideButton;
  engine::Ref<engine::Slider> _slider;
  engine::Ref<ui::LumoToggle> _syncThemeSwitch;
  engine::Ref<engine::Node> _syncTheme;  // its row: there when the desktop says what it looks like

 public:
  using Described = engine::Fields<
      &ThemeSelectorPopupController::_hideButton, &ThemeSelectorPopupController::_slider,
      &ThemeSelectorPopupController::_syncThemeSwitch, &ThemeSelectorPopupController::_syncTheme>;
};
inline const bool ThemeSelectorPopupControllerKnown = engine::Know<ThemeSelectorPopupController>();

}  // namespace menus

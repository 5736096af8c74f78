/*
 * Runs the pop-up for themes, brightness and following the desktop, and reports a changed theme
 * when it closes. OnCreate connects the controls, Show remembers the current theme, and Close
 * compares with it. Showing also asks the desktop again, and the answer comes back through
 * ShowSyncTheme.
 */
#include "menus/settings/theme_selector_popup_controller.h"

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "core/util/text_extensions.h"
#include "engine/base/clock.h"
#include "menus/settings/screen_brightness.h"
#include "menus/settings/system_theme.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "ui/controls/toggle_view.h"

namespace menus {

using core::Service;
using puzzle::SudokuAnalytics;

namespace {

std::string NameOf(ui::ThemeState theme) { return core::ToLower(engine::EnumName(theme)); }

}  // namespace

void ThemeSelectorPopupController::OnCreate() {
  _hideButton->Clicked.Add<&ThemeSelectorPopupController::Close>(this);
  // Set silently and before the handler is added, so that creating the pop-up doesn't change the
  // brightness.
  _slider->SetValueSilently(ScreenBrightness::Value());
  _slider->Changed.Add(this, ScreenBrightness::SetValue);
  _syncThemeSwitch->Changed.Add<&ThemeSelectorPopupController::OnSyncThemeSwitch>(this);
  Service<SystemTheme>().Answered.Add<&ThemeSelectorPopupController::ShowSyncTheme>(this);
  ListenToChoices(Owner(), this);
  // A second listener on the same cards, because ListenToChoices also serves places without this
  // switch. It moves the visible switch, while the other stores the choice.
  for (ui::ToggleView* card : Owner().GetAllInChildren<ui::ToggleView>())
    card->Changed.Add(this, [this](bool isOn) {
      if (isOn) _syncThemeSwitch->SetOn(false);
    });
}

void ThemeSelectorPopupController::ListenToChoices(const engine::Node& themes,
                                                   engine::Trackable* listener) {
  for (ui::ToggleView* card : themes.GetAllInChildren<ui::ToggleView>())
    card->Changed.Add(listener, [theme = card->Theme()](bool isOn) {
      // A card that goes off is no choice of the player.
      if (!isOn) return;
      SudokuAnalytics::SendThemePreviewEvent(NameOf(theme));
      Service<ui::IThemeManager>().SetSyncThemeSwitchValue(false);
    });
}

void ThemeSelectorPopupController::OnSyncThemeSwitch(bool isOn) {
  engine::Selectable::PlaySound("Button");
  Service<ui::IThemeManager>().SetSyncThemeSwitchValue(isOn);
  // Follow reads the value stored just before. When the switch goes off it does nothing, and the
  // current theme stays.
  Service<SystemTheme>().Follow();
}

void ThemeSelectorPopupController::ShowSyncTheme() {
  _syncTheme->SetActive(Service<SystemTheme>().IsKnown());
  _syncThemeSwitch->SetOnSilently(Service<ui::IThemeManager>().SyncThemeSwitchValue());
  // Fitted after the row has come or gone, as that can change the height.
  if (_isShown) Owner().Get<HangingPanel>()->Fit();
}

void ThemeSelectorPopupController::Show() {
  // A second call while it is shown must not replace the remembered theme, or Close would miss a
  // change made before it.
  if (std::exchange(_isShown, true)) return;
  _themeState = Service<ui::IThemeManager>().CurrentTheme();
  SudokuAnalytics::SendThemePopupOpenedEvent();
  Owner().Get<HangingPanel>()->PlayShow(
      [this] {
        Owner().SetActive(true);
        _hideButton->Owner().SetActive(true);
        ShowSyncTheme();
      },
      [] {});
  Service<SystemTheme>().Ask();
}

void ThemeSelectorPopupController::Close() {
  if (!std::exchange(_isShown, false)) return;
  // The next touch is for the game.
  _hideButton->Owner().SetActive(false);
  Owner().Get<HangingPanel>()->PlayHide([this] { Owner().SetActive(false); }, [] {});
  SudokuAnalytics::SendThemePopupClosedEvent();
  if (Service<ui::IThemeManager>().CurrentTheme() != _themeState) ReportChange();
}

void ThemeSelectorPopupController::ReportChange() const {
  const engine::DateTime now = engine::Clock::Get().Now();
  auto& data = Service<core::IDataProvider>();
  // Without an earlier change this is now, so the first report says 0 seconds. A change 90 seconds
  // after the last one says 90.
  const auto before = data.GetValue(DataProviderKey, now);
  SudokuAnalytics::SendThemeChangedEvent(NameOf(Service<ui::IThemeManager>().CurrentTheme()),
                                         NameOf(_themeState), now,
                                         static_cast<std::int64_t>(now.SecondsSince(before)));
  data.SetValue(DataProviderKey, now);
}

}  // namespace menus

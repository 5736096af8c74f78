/*
 * Asks on a worker whether the desktop is dark, takes the answer back to the main thread and sets
 * the black or white theme to match. It asks by itself at the start and when the game regains
 * focus, but only while the player wants the themes to follow.
 */
#include "menus/settings/system_theme.h"

#include "core/container/project_context.h"
#include "core/util/main_thread_dispatcher.h"
#include "engine/device/system.h"
#include "services/session/lumo_app_controller.h"
#include "ui/themes/i_theme_manager.h"

namespace menus {

using core::Service;
using ui::IThemeManager;
using ui::ThemeState;

SystemTheme::SystemTheme() {
  if (Service<IThemeManager>().SyncThemeSwitchValue()) Ask();
  // It may have changed while the player was elsewhere, most likely by his own hand.
  Service<services::ILumoAppController>().EngineFocusChanged.Add(this, [this](bool hasFocus) {
    if (hasFocus && Service<IThemeManager>().SyncThemeSwitchValue()) Ask();
  });
}

void SystemTheme::Ask() {
  _worker.Do([self = engine::Ref(this)] {
    core::MainThreadDispatcher::EnqueueStatic(
        [self, isDark = engine::system_info::IsDesktopDark()] {
          // This object may be gone by the time the answer arrives.
          if (self) self->OnAnswer(isDark);
        });
  });
}

void SystemTheme::OnAnswer(std::optional<bool> isDark) {
  _isDark = isDark;
  // Listeners of Answered find the theme already changed.
  Follow();
  Answered.Raise();
}

void SystemTheme::Follow() const {
  auto& themes = Service<IThemeManager>();
  // Without an answer the theme stays as it is.
  if (!_isDark || !themes.SyncThemeSwitchValue()) return;
  const ThemeState theme = *_isDark ? ThemeState::Black : ThemeState::White;
  if (themes.CurrentTheme() != theme) themes.SetTheme(theme);
}

}  // namespace menus

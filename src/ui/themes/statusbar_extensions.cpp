/*
 * Chooses a dark or light status bar from the theme that is current at the moment of the call, and
 * stores nothing.
 */
#include "ui/themes/statusbar_extensions.h"

#include "core/container/project_context.h"
#include "services/device/lumo_utils.h"
#include "ui/themes/i_theme_manager.h"

namespace ui {
namespace {

void SetStatusbar(bool isDark) {
  core::Service<services::LumoUtils>().SetStatusBar(isDark ? StatusBarStyle::Dark
                                                           : StatusBarStyle::Light);
}
ThemeState CurrentTheme() { return core::Service<IThemeManager>().CurrentTheme(); }

}  // namespace

void StatusbarExtensions::RestoreStatusbar() { SetStatusbar(CurrentTheme() != ThemeState::Black); }

// Dark needs both the map and Sepia; even in White the bar is light here.
void StatusbarExtensions::SetLiveOpsStatusbar(bool isMap) {
  SetStatusbar(isMap && CurrentTheme() == ThemeState::Sepia);
}

}  // namespace ui

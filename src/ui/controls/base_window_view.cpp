/*
 * Connects a window view to the theme, the languages and the sounds of the project.
 */
#include "ui/controls/base_window_view.h"

#include "core/container/project_context.h"
#include "ui/sound/playback_controller.h"

namespace ui {

void BaseWindowView::Init() {
  AbstractWindowView::Init();
  LocalizationController = core::ProjectContext::GetInstance<ui::LocalizationController>();
  ThemeManager = &core::Service<IThemeManager>();
  // Init may run again on the same view. Without this check one change of theme would then colour
  // it twice.
  if (!ThemeManager->ThemeChanged.Has<&BaseWindowView::OnThemeChanged>(this))
    ThemeManager->ThemeChanged.Add<&BaseWindowView::OnThemeChanged>(this);
  OnThemeChanged(ThemeManager->CurrentThemePalette());
}

void BaseWindowView::OnDestroy() {
  Dispose();
  AbstractWindowView::OnDestroy();
}

void BaseWindowView::PlaySound(SoundType type) const { PlaybackController::Get().PlaySound(type); }

}  // namespace ui

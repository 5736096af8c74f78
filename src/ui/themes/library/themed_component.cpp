/*
 * Applies the theme on enabling and on each change while enabled, skipping a theme that is already
 * shown.
 */
#include "ui/themes/library/themed_component.h"

namespace ui::themes {

void ThemedComponent::OnEnable() {
  ThemeManager::OnThemeChanged.Add<&ThemedComponent::Apply>(this);
  Apply();
}

void ThemedComponent::Apply() {
  if (!std::exchange(_isInitialized, true)) OnInitialize();
  const int theme = ThemeManager::ThemeStatic();
  // Both are -1 while there is no manager, so OnApply waits for one.
  if (theme == _theme) return;
  OnApply();
  _theme = theme;
}

}  // namespace ui::themes

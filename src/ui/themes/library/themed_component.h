#pragma once
#include "engine/scene/template_component.h"
#include "ui/themes/library/theme_manager.h"

namespace ui::themes {

// Base of components that bring values of the theme onto their node: once when they are shown, and
// again whenever the theme has changed since.
//
// A colour of a theme can be named in a template directly (<Image color="stats_progress_up"/>).
// These components are for what can't: keys that events bring along, pictures, things that a theme
// hides.
class ThemedComponent : public engine::Component {
 public:
  void Apply();

  void OnEnable() override;
  void OnDisable() override { ThemeManager::OnThemeChanged.Remove<&ThemedComponent::Apply>(this); }

 protected:
  virtual void OnApply() = 0;
  virtual void OnInitialize() {}  // once, before the first OnApply

 private:
  bool _isInitialized = false;
  int _theme = -1;  // the one it shows
};

}  // namespace ui::themes

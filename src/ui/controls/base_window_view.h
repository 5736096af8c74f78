#pragma once
#include "ui/localization/localization_controller.h"
#include "ui/sound/sound_models.h"
#include "ui/themes/i_theme_manager.h"
#include "ui/windows/abstract_window_view.h"

namespace ui {

// Base of the views of the game's own screens: gives them the theme, the languages and the sounds.
class BaseWindowView : public AbstractWindowView {
 public:
  void Init() override;  // an override calls this one first
  void OnDestroy() override;

  void PlayButtonSound() const { PlaySound(SoundType::Button); }
  void PlaySound(SoundType type) const;

 protected:
  // For colours that can't be named in the template: at every Init, and when the theme changes.
  virtual void OnThemeChanged(const IPalette&) {}
  // Once, when the view is freed.
  virtual void Dispose() {}

  IThemeManager* ThemeManager = nullptr;
  ui::LocalizationController* LocalizationController = nullptr;
};

}  // namespace ui

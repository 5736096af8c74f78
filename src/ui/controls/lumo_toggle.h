#pragma once
#include "engine/ui/controls/toggle.h"
#include "ui/themes/palette_colors.h"

namespace ui {

// The game's switch. It takes no tap while its knob slides.
//
//   <use template="controls/switch" id="_timerSwitch"/>
//   _timerSwitch->Changed.Add<&SettingsView::OnTimer>(this);
class LumoToggle : public engine::Toggle {
 public:
  void OnPointerClick(engine::Pointer& pointer) override;

 protected:
  void Show(float seconds) override;

 private:
  engine::Ref<engine::Graphic> _back;
  PaletteColors _enabledColor = PaletteColors::Settings_ControlColor;
  double _slideEnd = 0;  // real seconds

 public:
  using Described = engine::Extends<Toggle, &LumoToggle::_back, &LumoToggle::_enabledColor>;
};
inline const bool LumoToggleKnown = engine::Know<LumoToggle>();

}  // namespace ui

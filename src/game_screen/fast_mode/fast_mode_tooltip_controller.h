#pragma once
#include "ui/controls/popup_controller.h"

namespace game_screen {

// The bubble that tells of fast input. Its arrow points at the switch.
class FastModeTooltipController : public ui::PopupController<ui::BasePopupView> {
 public:
  void Show(const engine::Node& fastToggle, Action onClosed);

  // When the screen is turned, its other composition has a bubble of its own.
  void OnDisable() override {
    if (_view) Close();
  }

  using Described = engine::Extends<PopupController>;
};
inline const bool FastModeTooltipControllerKnown = engine::Know<FastModeTooltipController>();

}  // namespace game_screen

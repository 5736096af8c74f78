#pragma once
#include "ui/controls/popup_controller.h"

namespace game_screen {

// Tells at the start of a level how many players solve it, over the middle of the board.
class StartMessagePopupController : public ui::PopupController<ui::BasePopupView> {
 public:
  // The rate is in percent. Play begins when the message has gone.
  void Show(engine::Vec2 position, float winRate, Action onShown, Action onClosed);

 private:
  std::string GetText() const override;

  float _winRate = 0;

 public:
  using Described = engine::Extends<PopupController>;
};
inline const bool StartMessagePopupControllerKnown = engine::Know<StartMessagePopupController>();

}  // namespace game_screen

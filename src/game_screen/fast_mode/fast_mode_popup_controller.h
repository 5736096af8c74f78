#pragma once
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace game_screen {

// Explains fast input when the player switches it on for the first time.
class FastModePopupController : public ui::AbstractWindowViewController {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::FastModePopup; }

 private:
  void OnSubscribe() override;

  engine::Ref<engine::Button> _playButton;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &FastModePopupController::_playButton>;
};
inline const bool FastModePopupControllerKnown = engine::Know<FastModePopupController>();

}  // namespace game_screen

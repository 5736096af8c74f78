/*
 * Declares a window that is given its settings through Open and keeps them until it closes. Its
 * buttons lead to Cancel, directly or by way of ShowMistakes, and there the callback from the
 * settings is used up.
 */
#pragma once
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace game_screen {

struct WrongSolutionPopupControllerSettings {
  // May stay empty, as in Example: Cancel tests it before the call.
  std::function<void()> OnPopupClosed = {};
};

// The board is full, but wrong. Offers to show where.
class WrongSolutionPopupController : public ui::AbstractWindowViewController,
                                     public ui::IOpen<WrongSolutionPopupControllerSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::WrongSolutionWindow; }
  void Open(WrongSolutionPopupControllerSettings settings) override;
  static WrongSolutionPopupControllerSettings Example() { return {}; }

 private:
  void OnSubscribe() override;
  void ShowMistakes();
  // Runs the callback, then asks the manager to go back.
  void Cancel();

  WrongSolutionPopupControllerSettings _settings;
  engine::Ref<engine::Button> _showMistakesButton, _cancelButton, _playButton;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &WrongSolutionPopupController::_showMistakesButton,
      &WrongSolutionPopupController::_cancelButton, &WrongSolutionPopupController::_playButton>;
};
inline const bool WrongSolutionPopupControllerKnown = engine::Know<WrongSolutionPopupController>();

}  // namespace game_screen

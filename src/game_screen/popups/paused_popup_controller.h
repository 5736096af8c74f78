/*
 * Takes on the size and centre of the board's rectangle before its node becomes active, so a board
 * that has moved or grown is covered afresh at each Show.
 */
#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/controls/button.h"

namespace game_screen {

// Lies over a paused board, and has the button that goes on with it.
class PausedPopupController : public engine::Component {
 public:
  engine::Event<> Closed;

  void Show(const engine::Rect& board) {
    Owner().SetSize(board.Size());
    Owner().SetWorldPosition(board.Center());
    Owner().SetActive(true);
  }
  void Close() {
    Owner().SetActive(false);
    // Raised after the node is hidden, so a listener that asks IsShown gets false.
    Closed.Raise();
  }
  bool IsShown() const { return Owner().IsActiveSelf(); }

  void OnCreate() override { _continueButton->Clicked.Add<&PausedPopupController::Close>(this); }

 private:
  engine::Ref<engine::Button> _continueButton;

 public:
  using Described = engine::Fields<&PausedPopupController::_continueButton>;
};
inline const bool PausedPopupControllerKnown = engine::Know<PausedPopupController>();

}  // namespace game_screen

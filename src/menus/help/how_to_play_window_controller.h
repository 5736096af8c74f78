/*
 * Declares the window in which a game is chosen and the small class that opens it for callers who
 * know just the interface. The model arrives through Open and is kept, as its callback is needed
 * when the killer button is clicked. Described lists the buttons by member, so a new button
 * belongs there too.
 */
#pragma once
#include "menus/help/how_to_play_window.h"
#include "puzzle/progress/game_constants.h"
#include "ui/windows/windows.h"

namespace menus {

// Lets the player choose the game whose rules to see.
class HowToPlayWindowController : public ui::AbstractWindowViewController,
                                  public ui::IOpen<HowToPlayWindowModel> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::HowToPlay; }
  // Taken by value and moved, so the window has its own copy of the callback.
  void Open(HowToPlayWindowModel model) override { _model = std::move(model); }
  static HowToPlayWindowModel Example() { return {}; }

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnDoneButton();
  void OnBackButton();
  void OnKillerButton();
  void OnMathPuzzleButton();

  HowToPlayWindowModel _model;
  engine::Ref<engine::Button> _backButton, _doneButton, _killerButton, _mathPuzzleButton;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &HowToPlayWindowController::_backButton,
                      &HowToPlayWindowController::_doneButton,
                      &HowToPlayWindowController::_killerButton,
                      &HowToPlayWindowController::_mathPuzzleButton>;
};
// Its initialiser calls Know for the class without anyone having to ask.
inline const bool HowToPlayWindowControllerKnown = engine::Know<HowToPlayWindowController>();

class HowToPlayWindow : public IHowToPlayWindow {
 public:
  void Open(const HowToPlayWindowModel& model) override;
};

}  // namespace menus

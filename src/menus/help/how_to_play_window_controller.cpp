/*
 * Puts up the choice of rules and leads on from it. The opener hands the model and a transition to
 * the windows manager; the controller keeps the model until the killer button passes its callback
 * on to the tutorial. Subscribing ties the four buttons to their handlers, two of which go back
 * and two of which open a tutorial.
 */
#include "menus/help/how_to_play_window_controller.h"

#include "core/container/project_context.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "menus/help/tutorial_window.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "services/ab/app_specific_ab_test_controller.h"

namespace menus {

using core::Service;
using puzzle::SudokuAnalytics;

void HowToPlayWindow::Open(const HowToPlayWindowModel& model) {
  Service<ui::IWindowsManager>().Open<HowToPlayWindowController>(
      model, TutorialWindow::Transition(false, true));
}

void HowToPlayWindowController::ShowLogic(ui::Action onComplete) {
  // Set before the base class begins to show the window, so that the button does not come or go in
  // plain view.
  _mathPuzzleButton->Owner().SetActive(
      Service<services::AppSpecificAbTestController>().IsMathPuzzleEnabled());
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  SudokuAnalytics::SendHowToPlayOpen();
}

void HowToPlayWindowController::OnSubscribe() {
  BackBy([this] { OnBackButton(); }, _backButton);
  _doneButton->Clicked.Add(WhileSubscribed(), [this] { OnDoneButton(); });
  _killerButton->Clicked.Add(WhileSubscribed(), [this] { OnKillerButton(); });
  _mathPuzzleButton->Clicked.Add(WhileSubscribed(), [this] { OnMathPuzzleButton(); });
}

// Past the options, to where those were opened.
void HowToPlayWindowController::OnDoneButton() {
  // Two steps back: this window and the options beneath it.
  _manager->Back(2, TutorialWindow::LastTransition(false));
}

void HowToPlayWindowController::OnBackButton() {
  SudokuAnalytics::SendScreen(puzzle::WindowsId::OptionsWindow, ScreenId());
  _manager->Back(TutorialWindow::Transition(false, false));
}

void HowToPlayWindowController::OnKillerButton() {
  // ScreenId() tells the tutorial which window it was opened from.
  Service<ITutorialProvider>().Open({.RefererWindowId = ScreenId(),
                                     .GameMode = puzzle::GameMode::Killer,
                                     .SendAnalyticsEvent = _model.SendAnalyticsEvent});
}

void HowToPlayWindowController::OnMathPuzzleButton() {
  Service<math_puzzle::IMathPuzzleController>().OpenTutorial();
}

}  // namespace menus

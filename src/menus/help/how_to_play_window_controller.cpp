#include "menus/help/how_to_play_window_controller.h"

#include "core/container/project_context.h"
#include "math_puzzle/contract/math_puzzle_controller.h"
#include "menus/contract/tutorial_provider.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace menus {
namespace {

using core::Service;
using puzzle::SudokuAnalytics;
using enum ui::LumoTransitionType;
using enum ui::LumoTransitionDirection;

// Tablets have it in the sheet that it was opened from.
ui::WindowTransition ToAndFrom(ui::LumoTransitionType type) {
  if (core::ScreenUtils::IsTablet())
    return std::make_shared<ui::ModalWindowTransition>(type, ui::ModalOpenType::Change);
  return std::make_shared<ui::LumoTransitionWithFading>(
      type, type == Forward ? FromRightToLeft : FromLeftToRight);
}

}  // namespace

using Window = HowToPlayWindowController;

void HowToPlayWindow::Open(const HowToPlayWindowModel& model) {
  Service<ui::IWindowsManager>().Open<HowToPlayWindowController>(model, ToAndFrom(Forward));
}

void Window::ShowLogic(ui::Action onComplete) {
  _mathPuzzleButton->Owner().SetActive(
      Service<services::AppSpecificAbTestController>().IsMathPuzzleEnabled());
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  SudokuAnalytics::SendHowToPlayOpen();
}

void Window::OnSubscribe() {
  BackBy([this] { OnBackButton(); }, _backButton);
  _doneButton->Clicked.Add(WhileSubscribed(), [this] { OnDoneButton(); });
  _killerButton->Clicked.Add(WhileSubscribed(), [this] { OnKillerButton(); });
  _mathPuzzleButton->Clicked.Add(WhileSubscribed(), [this] { OnMathPuzzleButton(); });
}

// Past the options, to where those were opened.
void Window::OnDoneButton() {
  if (core::ScreenUtils::IsTablet())
    _manager->Back(2, std::make_shared<ui::ModalWindowTransition>(Back, ui::ModalOpenType::New));
  else
    _manager->Back(2, std::make_shared<ui::LumoTransition>(Back, UpToDown));
}

void Window::OnBackButton() {
  SudokuAnalytics::SendScreen(puzzle::WindowsId::OptionsWindow, ScreenId());
  _manager->Back(ToAndFrom(Back));
}

void Window::OnKillerButton() {
  Service<ITutorialProvider>().Open({.RefererWindowId = ScreenId(),
                                     .GameMode = puzzle::GameMode::Killer,
                                     .SendAnalyticsEvent = _model.SendAnalyticsEvent});
}

void Window::OnMathPuzzleButton() { Service<math_puzzle::IMathPuzzleController>().OpenTutorial(); }

}  // namespace menus

/*
 * Chooses which win screen to open from the type of the level, and lets it take over from the
 * game's window. Both kinds get the same transition, which leaves the work to the view.
 */
#include "menus/win/win_screen.h"

#include "core/container/project_context.h"
#include "menus/win/sudoku_daily_challenge_win_screen.h"
#include "menus/win/win_screen_controller.h"

namespace menus {
namespace {

class Takeover : public ui::IWindowTransition {
  // The callback is passed on and not called here, so the transition lasts until the view's flight
  // is over.
  void Transition(engine::Node* game, engine::Node* winScreen, ui::Action onComplete) override {
    winScreen->Get<WinScreenView>()->TakeOverFrom(*game, std::move(onComplete));
  }
};

}  // namespace

void WinScreen::Open(const WinScreenSettings& win) {
  auto& windows = core::Service<ui::IWindowsManager>();
  const auto transition = std::make_shared<Takeover>();
  if (ToGameType(win.LevelMetaInfo.get()) == puzzle::GameType::DailyChallenge)
    windows.Open<SudokuDailyChallengeWinScreen>(win, transition);
  else
    windows.Open<WinScreenController>(win, transition);
}

}  // namespace menus

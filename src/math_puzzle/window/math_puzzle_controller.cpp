/*
 * Takes the player to a level behind a covered screen. OpenWindow waits for the fade and then for
 * the advert before the stored level goes to the window, and the fade lifts once that is open.
 * Without a stored level, or when the opening fails, the menu scene is loaded instead.
 */
#include "math_puzzle/window/math_puzzle_controller.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "engine/base/log.h"
#include "math_puzzle/window/math_puzzle_window_view_controller.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/themes/global_fade.h"

namespace math_puzzle {

using core::Service;
using ui::GlobalFade;

bool MathPuzzleController::HasChanges() const {
  const auto level = _progress.GetLevel();
  return level && level->HasChanges();
}

void MathPuzzleController::OpenWindow(const std::string& placement) {
  GlobalFade::Instance()->Show([this, placement] {
    Service<services::IAdsSudokuManager>().AddLevelAttempt();
    _afterInterstitial.Run(placement, [this] { OpenLevel(); });
  });
}

// Starts neither the fade nor an advert, yet Open still ends by hiding the fade, so this suits a
// screen that is covered already.
void MathPuzzleController::ReopenWindow() {
  Service<services::IAdsSudokuManager>().AddLevelAttempt();
  OpenLevel();
}

void MathPuzzleController::OpenLevel() {
  auto level = _progress.GetLevel();
  if (!level) return core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  Open({.LevelData = std::move(*level)});
}

void MathPuzzleController::OpenTutorial() {
  GlobalFade::Instance()->Show([] {
    Open({.LevelData = MathPuzzleProgress::GetTutorialLevel(), .ForceTutorialShow = true});
  });
}

// The screen is covered: whatever fails here leads to the start screen, which lifts the curtain.
void MathPuzzleController::Open(MathPuzzleWindowSettings settings) {
  // The window throws on a level that yields no field; the result of Guard then chooses the menu.
  const bool isOpen = engine::Guard("opening the math puzzle", [&] {
    Service<ui::IWindowsManager>().Open<MathPuzzleWindowViewController>(
        std::move(settings), std::make_shared<ui::EmptyTransition>());
  });
  if (isOpen)
    GlobalFade::Instance()->Hide();
  else
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
}

}  // namespace math_puzzle

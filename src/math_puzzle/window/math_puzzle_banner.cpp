/*
 * Shows the player's level on a banner and opens it on a tap. Whether the level has changes
 * decides the part of the equation shown, the text of the button and the advert placement. This is
 * asked anew whenever the banner is shown or becomes visible.
 */
#include "math_puzzle/window/math_puzzle_banner.h"

#include "core/container/project_context.h"
#include "math_puzzle/i_math_puzzle_controller.h"
#include "math_puzzle/progress/math_puzzle_progress.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ads/i_ads_sudoku_manager.h"

namespace math_puzzle {

using core::Service;

void MathPuzzleBanner::OnSizeChanged() {
  constexpr float Wide = 180;
  // At a width of 180 these parts are on, at 179 they are off.
  for (const auto& part : _wide) part->SetActive(Owner().Size().X >= Wide);
}

void MathPuzzleBanner::OnShow() {
  BaseBanner::OnShow();
  ShowLevel();
  if (Service<MathPuzzleProgress>().IsFirstShow())
    puzzle::SudokuAnalytics::SendMathShowBannerFirst();
}

void MathPuzzleBanner::ShowLevel() {
  const auto& puzzle = Service<IMathPuzzleController>();
  const bool isBegun = puzzle.HasChanges();
  _hole->SetActive(!isBegun);
  _number->SetActive(isBegun);
  _buttonText->SetKey(isBegun ? "math_puzzle_banner_continue_button"
                              : "math_puzzle_banner_play_button");
  // Levels count from zero, so number 0 reads as level 1.
  _levelText->SetKey("math_puzzle_banner_level", puzzle.LevelNum() + 1);
}

void MathPuzzleBanner::OnSubscribe() {
  _puzzleButton->Clicked.Add<&MathPuzzleBanner::StartGame>(this);
}
void MathPuzzleBanner::OnUnsubscribe() {
  _puzzleButton->Clicked.Remove<&MathPuzzleBanner::StartGame>(this);
}

void MathPuzzleBanner::StartGame() {
  using namespace services::AdsPlacements;
  auto& puzzle = Service<IMathPuzzleController>();
  // Set before the window opens, because its start reports From as the place the player came from.
  Service<puzzle::CrossSceneData>().From = "math_banner";
  puzzle.OpenWindow(puzzle.HasChanges() ? MathPuzzleGameContinueInterstitial
                                        : MathPuzzleGameStartInterstitial);
}

}  // namespace math_puzzle

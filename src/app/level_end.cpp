#include "app/level_end.h"

#include <algorithm>

#include "app/contract/i_sleep_controller.h"
#include "app/contract/scene_helper.h"
#include "core/container/project_context.h"
#include "engine/ui/input/input.h"
#include "menus/contract/select_difficulty_window.h"
#include "menus/sheets/cross_promo_controller.h"
#include "menus/sheets/unlock_difficulty_popup_controller.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/progress/unlock_difficulty_controller.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/contract/i_screen.h"

namespace app {

using core::ProjectContext;
using puzzle::GameType;
using puzzle::SudokuAnalytics;
using puzzle::UnlockDifficultyController;
namespace WindowsId = puzzle::WindowsId;
using services::AdState;
using services::IAdsSudokuManager;

namespace {

constexpr float SecondsToLook = 1;
constexpr float SecondsAfterAdvert = 0.1f;
constexpr float SecondsAfterLoss = 0.5f;

template <class T>
T& Service() {
  return *ProjectContext::GetInstance<T>();
}

void LoadMenu(std::function<void()> onLoaded = {}) {
  Service<ui::IScreen>().Cover([onLoaded = std::move(onLoaded)] {
    Service<puzzle::CrossSceneData>().From = WindowsId::GameWindow;
    SceneHelper::LoadScene(ProjectScenes::Menu, onLoaded);
  });
}

void TellOfUnlockedDifficulty() {
  auto& difficulties = Service<UnlockDifficultyController>();
  const auto difficulty = difficulties.GetLastUnlockedDifficulty();
  if (!difficulties.NeedShowUnlockPopup(difficulty)) return;
  difficulties.SaveUnlockPopupShown(difficulty);
  Service<ui::IWindowsManager>().Open<menus::UnlockDifficultyPopupController>(
      menus::UnlockDifficultySettings{difficulty, difficulties.GamesNeeded(difficulty)}, true);
}

}  // namespace

LevelEnd::LevelEnd() { Service<ISleepController>().OnLoadMenu.Add<&LevelEnd::Stop>(this); }

void LevelEnd::Stop() {
  _next.Kill();
  engine::Input::Get().IsEnabled = true;
  if (auto* ads = ProjectContext::GetInstance<IAdsSudokuManager>())
    ads->InterstitialStateChanged.Remove<&LevelEnd::OnInterstitialState>(this);
}

// Won ---------------------------------------------------------------------------------------------

void LevelEnd::Won(GameType type, puzzle::LevelDifficulty difficulty) {
  if (type == GameType::Default)
    Service<UnlockDifficultyController>().SaveSolvedCount(difficulty, 1);
  auto& promotion = Service<menus::CrossPromoController>();
  promotion.SaveLevelsWin(menus::CrossPromoController::TriggerType::LevelsWin, 1);
  if (type == GameType::LiveOps)
    promotion.SaveLevelsWin(menus::CrossPromoController::TriggerType::KillerWin, 1);
  engine::Input::Get().IsEnabled = false;
  _next = engine::Tween::Call(this, SecondsToLook, [this] {
            ShowInterstitial();
            CountWin();
          }).Unscaled();
}

void LevelEnd::CountWin() const {
  const int games = Service<puzzle::GameProfileManager>().CountFinishedLevel();
  for (const int step : SudokuAnalytics::EveryGameWonConfig)
    if (games % step == 0) SudokuAnalytics::SendEveryGamesWon(step);
  if (std::ranges::count(SudokuAnalytics::GameWonConfigConfig, games) > 0)
    SudokuAnalytics::SendGamesWon(games);
}

void LevelEnd::ShowInterstitial() {
  auto& ads = Service<IAdsSudokuManager>();
  if (ads.ShowInterstitial(services::AdsPlacements::GameEndInterstitial))
    ads.InterstitialStateChanged.Add<&LevelEnd::OnInterstitialState>(this);
  else
    OnInterstitialState(AdState::closed);
}

void LevelEnd::OnInterstitialState(AdState state) {
  if (state != AdState::closed && state != AdState::noads) return;
  Service<IAdsSudokuManager>().InterstitialStateChanged.Remove<&LevelEnd::OnInterstitialState>(
      this);
  _next = engine::Tween::Call(this, SecondsAfterAdvert, [this] {
    engine::Input::Get().IsEnabled = true;
    LoadMenu(TellOfUnlockedDifficulty);
  });
}

// Lost --------------------------------------------------------------------------------------------

void LevelEnd::Lost(std::shared_ptr<const puzzle::ILevelMetaInfo> level) {
  _next = engine::Tween::Call(this, SecondsAfterLoss, [this, level = std::move(level)] {
            OfferAnotherLevel(level);
          }).Unscaled();
}

void LevelEnd::OfferAnotherLevel(const std::shared_ptr<const puzzle::ILevelMetaInfo>& level) {
  auto& next = Service<puzzle::CrossSceneData>();
  SudokuAnalytics::SendScreenAction(WindowsId::GameOverWindow, puzzle::ScreenAction::new_game);
  if (ToGameType(level.get()) != GameType::Default)
    return Service<puzzle::StartLevelController>().StartLevelWithAds(
        services::AdsPlacements::GameStartInterstitial, [&next] {
          next.Data = nullptr;
          next.From = "game_over_restart";
        });
  const auto chosen = [&next] { next.StartingGameWindowId = WindowsId::SelectDifficultyWindow; };
  Service<menus::ISelectDifficultyWindow>().Open(
      {.IsProgressExist = true,
       .RestartEnabled = true,
       .AdsInterstitialPlacement = services::AdsPlacements::GameStartInterstitial,
       .OnNewGame = [chosen](puzzle::LevelDifficulty) { chosen(); },
       .OnRestart = chosen,
       .OnCancel = [] { LoadMenu(); }});
}

}  // namespace app

/*
 * Sets up the game scene, opens the chosen level in its window and keeps a record that leads back
 * to it. InitContainer binds the services and writes the record from the CrossSceneData; OnStart
 * reads the same data and opens the window, whose callbacks pass a win or a loss on to LevelEnd.
 * Without a chosen level, or when opening fails, the scene gives way to the menu. OnUnload drops
 * LevelEnd and empties the record, so only a program that ends inside the scene leaves it filled.
 */
#include "app/game_scene_context.h"

#include "app/contract/game_data.h"
#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "core/storage/data_provider.h"
#include "daily_challenge/contract/dc_level_info.h"
#include "game_screen/fast_mode/fast_mode_controller.h"
#include "game_screen/fast_mode/fast_mode_tooltip_manager.h"
#include "game_screen/game_window_controller.h"
#include "puzzle/session/autocomplete_manager.h"
#include "puzzle/session/cross_scene_data.h"

namespace app {
namespace {

using core::Service;

// Whatever can't be opened makes way for the start screen.
void LeaveForMenu() { core::SceneHelper::LoadScene(core::ProjectScenes::Menu); }

// What leads back to a level after the program has ended in it. Levels of events and secret ones
// open from their own screens only.
GameData ResumeRecord(const puzzle::CrossSceneData& next) {
  const puzzle::ILevelMetaInfo* level = next.LevelMetaInfo().get();
  const puzzle::GameType type = puzzle::ToGameType(level);
  GameData data{.LoadGameScene =
                    type != puzzle::GameType::LiveOps && type != puzzle::GameType::SecretLevel};
  if (next.Config) data.Mode = next.Config->Mode;
  // The cast gives null for other levels and for no level at all, and the record then stays
  // without a date.
  if (const auto* day = dynamic_cast<const daily_challenge::DcLevelInfo*>(level)) {
    data.IsDcLevel = true;
    data.DcDate = std::to_string(day->Date.Ticks);
  }
  return data;
}

}  // namespace

void GameSceneContext::InitContainer() {
  BaseSceneContext::InitContainer();
  Bind<puzzle::GameManager>(_gameManager.Get());
  Bind<puzzle::AutocompleteManager>(std::make_unique<puzzle::AutocompleteManager>());
  Bind<board::IFastModeController>(std::make_unique<game_screen::FastModeController>());
  Bind<game_screen::FastModeTooltipManager>(std::make_unique<game_screen::FastModeTooltipManager>(
      Service<core::IDataProvider>(), Service<services::IConfigController>()));
  // Added before OnStart opens a level, so that no failure goes unheard.
  _gameManager->OpeningFailed.Add(this, LeaveForMenu);
  _levelEnd = std::make_unique<LevelEnd>();
  const auto& level = Service<puzzle::CrossSceneData>();
  Service<core::IDataProvider>().SetValue(GameData::Key, ResumeRecord(level));
}

void GameSceneContext::OnStart() {
  const auto& level = Service<puzzle::CrossSceneData>();
  if (!level.Config) return LeaveForMenu();  // nobody chose one
  game_screen::GameWindowSettings settings{
      .LevelMetaInfo = level.LevelMetaInfo(),
      .LevelConfig = level.Config,
      .LevelData = level.Data,
      .IsPause = level.IsPause,
      .OnOpen =
          [this](game_screen::IGameWindow& window) {
            // The window exists only now, so the tooltip manager, made in InitContainer, gets it
            // late.
            Bind<game_screen::IGameWindow>(&window);
            GetInstance<game_screen::FastModeTooltipManager>()->SetGameWindow(window);
          },
      .From = level.From,
      .OnWin = [this](auto win,
                      auto closeBoard) { _levelEnd->Won(std::move(win), std::move(closeBoard)); },
      .OnLose = [this](auto lost) { _levelEnd->Lost(std::move(lost)); }};
  _windowsManager->Open<game_screen::GameWindowController>(std::move(settings));
  ShowCrossPromoOnce();
}

void GameSceneContext::OnUnload() {
  // OnWin and OnLose reach this through the scene, so neither may be called from here on.
  _levelEnd.reset();
  Service<core::IDataProvider>().SetValue(GameData::Key, GameData());
}

}  // namespace app

#include "app/game_scene_context.h"

#include "app/start.h"
#include "core/container/project_context.h"
#include "game_screen/game_window_controller.h"
#include "puzzle/session/autocomplete_manager.h"
#include "puzzle/session/cross_scene_data.h"
#include "ui/windows/window_history_manager.h"

namespace app {

using core::ProjectContext;

void GameSceneContext::InitContainer() {
  _windowsManager->Initialize(ProjectContext::GetInstance<ui::ILocalizationListener>());
  ProjectContext::GetInstance<ui::WindowHistoryManager>()->Init(*_windowsManager);
  Bind<puzzle::GameManager>(_gameManager.Get());
  Bind<ui::IWindowsManager>(_windowsManager.Get());
  Bind<puzzle::AutocompleteManager>(std::make_unique<puzzle::AutocompleteManager>());
  _gameManager->OpeningFailed.Add(this, OpenInstead);
}

void GameSceneContext::OnStart() {
  const auto& level = *ProjectContext::GetInstance<puzzle::CrossSceneData>();
  game_screen::GameWindowSettings settings{
      .LevelMetaInfo = level.LevelMetaInfo(),
      .LevelConfig = level.Config,
      .LevelData = level.Data,
      .IsPause = level.IsPause,
      .OnOpen =
          [this](game_screen::IGameWindow& window) { Bind<game_screen::IGameWindow>(&window); },
      .From = level.From};
  _windowsManager->Open<game_screen::GameWindowController>(std::move(settings));
}

}  // namespace app

#include "puzzle/session/game_manager.h"

#include "app/contract/i_sleep_controller.h"
#include "core/container/project_context.h"
#include "engine/scene/world.h"
#include "puzzle/progress/game_helpers.h"

namespace puzzle {

using engine::World;

void GameManager::OnCreate() {
  _saveManager = core::ProjectContext::GetInstance<ISaveManager>();
  core::ProjectContext::GetInstance<app::ISleepController>()
      ->OnLoadMenu.Add<&GameManager::OnLoadMenu>(this);
}

void GameManager::NewGame(Config config, Meta metaInfo, Callback callback) {
  engine::Guard("making room for a level",
                [&] { LevelKind::Of(metaInfo.get())->MakeRoom(*config, *_saveManager); });
  _routine = Start(LoadGameplayScene(config->Mode, [=, this](LevelControllerBase& controller) {
    TakeOver(controller);
    controller.Initialize(config, metaInfo);
    if (ToGameType(metaInfo.get()) == GameType::Default)
      engine::Guard("storing a dealt level",
                    [&] { _saveManager->AddExcludedLevel(*config, GameType::Default); });
    if (callback) callback(controller);
  }));
}

void GameManager::Continue(Config config, Data data, Meta metaInfo, Callback callback) {
  _routine = Start(LoadGameplayScene(config->Mode, [=, this](LevelControllerBase& controller) {
    TakeOver(controller);
    controller.Initialize(config, data, metaInfo);
    if (callback) callback(controller);
  }));
}

void GameManager::TakeOver(LevelControllerBase& levelController) {
  if (_levelController) _levelController->Close();
  _levelController = &levelController;
}

engine::Routine GameManager::LoadGameplayScene(GameMode mode, Callback onFound) {
  const std::string name = Utils::GetSceneNameByGameMode(mode);
  const auto load = World::Get().Load(name, engine::LoadMode::Additive);
  while (!load->IsDone) co_await engine::NextFrame();
  // The scene of this very load: the board before may stand in one of the same name.
  LevelControllerBase* found =
      load->Result ? load->Result->Root().GetInChildren<LevelControllerBase>() : nullptr;
  if (!found) throw std::runtime_error("Cannot found level controller in scene \"" + name + "\"");
  onFound(*found);
}

}  // namespace puzzle

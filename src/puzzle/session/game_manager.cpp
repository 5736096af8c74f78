/*
 * Opens levels in steps spread over frames: NewGame and Continue wrap what the level needs in a
 * function, Open starts the routine that loads the scene, and the function runs once the
 * controller there is found. Before it runs, the previous controller is closed and the new one
 * takes its place. A level that fails to open ends in OpeningFailed. OnCreate must come first, as
 * it fetches the save manager.
 */
#include "puzzle/session/game_manager.h"

#include "app/contract/i_sleep_controller.h"
#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "puzzle/progress/game_helpers.h"
#include "puzzle/save/game_history.h"

namespace puzzle {

using engine::World;

void GameManager::OnCreate() {
  _saveManager = &core::Service<ISaveManager>();
  core::Service<app::ISleepController>().OnLoadMenu.Add<&GameManager::OnLoadMenu>(this);
}

void GameManager::NewGame(Config config, Meta metaInfo, Callback callback) {
  // Guarded apart from the opening, so a failure to record the loss does not keep the new level
  // from starting.
  engine::Guard("making room for a level", [&] { MakeRoom(*config, metaInfo); });
  // Copies of the shared pointers are captured, as this runs after NewGame has returned.
  Open(config, metaInfo, false, [=, this](LevelControllerBase& controller) {
    controller.Initialize(config, nullptr, metaInfo);
    if (ToGameType(metaInfo.get()) == GameType::Default)
      engine::Guard("storing a dealt level",
                    [&] { _saveManager->AddExcludedLevel(*config, GameType::Default); });
    if (callback) callback(controller);
  });
}

// The player leaves what he has begun: it counts as played and lost.
void GameManager::MakeRoom(const LevelConfig& config, const Meta& metaInfo) {
  const auto kind = LevelKind::Of(metaInfo.get());
  const std::shared_ptr<const LevelConfig> left = kind->LevelToLeave(config, *_saveManager);
  if (!left) return;
  core::Service<GameHistory>().Add({kind->Describe(GameRecord::Event::Left, *left, {})},
                                   [&saves = *_saveManager, metaInfo, left] {
                                     LevelKind::Of(metaInfo.get())->StoreLoss(*left, saves);
                                   });
}

void GameManager::Continue(Config config, Data data, Meta metaInfo, Callback callback) {
  Open(config, metaInfo, true, [=](LevelControllerBase& controller) {
    controller.Initialize(config, data, metaInfo);
    if (callback) callback(controller);
  });
}

void GameManager::Open(Config config, Meta metaInfo, bool isSaved, Callback onFound) {
  const auto close = [this] {
    if (_levelController) _levelController->Close();
  };
  _routine = Start(LoadGameplayScene(config->Mode, [=, this](LevelControllerBase& controller) {
    // Not until the new controller is found, so a failed load leaves the board before in place.
    close();
    // Set before onFound, so that closing after a failure hits the new controller.
    _levelController = &controller;
    if (engine::Guard("opening a level", [&] { onFound(controller); })) return;
    // What was begun must not be saved over what is set aside.
    engine::Guard("closing a level", close);
    if (isSaved)
      engine::Guard("setting a level aside",
                    [&] { LevelKind::Of(metaInfo.get())->SetAside(*config, *_saveManager); });
    OpeningFailed.Raise();
  }));
}

engine::Routine GameManager::LoadGameplayScene(GameMode mode, Callback onFound) {
  LevelControllerBase* found = nullptr;
  try {
    const std::string name = Utils::GetSceneNameByGameMode(mode);
    // Additive loading keeps the present scene while the new one loads.
    const auto load = World::Get().Load(name, engine::LoadMode::Additive);
    while (!load->IsDone) co_await engine::NextFrame();
    // The scene of this very load: the board before may stand in one of the same name.
    if (load->Result) found = load->Result->Root().GetInChildren<LevelControllerBase>();
    if (!found) throw std::runtime_error("Cannot found level controller in scene \"" + name + "\"");
  } catch (...) {
    engine::LogCurrentException("opening a level");
  }
  // Reached after an exception as well, with found still null, so a failed load and a scene
  // without a controller both raise the event.
  if (found)
    onFound(*found);
  else
    OpeningFailed.Raise();
}

}  // namespace puzzle

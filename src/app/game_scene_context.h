#pragma once
#include "core/container/scene_context.h"
#include "engine/scene/template_component.h"
#include "puzzle/session/game_manager.h"
#include "ui/windows/windows_manager.h"

namespace app {

// The services of the game scene; opens the level that the CrossSceneData holds.
class GameSceneContext : public core::SceneContext {
 public:
  void OnStart() override;

 protected:
  void InitContainer() override;

 private:
  engine::Ref<puzzle::GameManager> _gameManager;
  engine::Ref<ui::WindowsManager> _windowsManager;

 public:
  using Described =
      engine::Fields<&GameSceneContext::_gameManager, &GameSceneContext::_windowsManager>;
};
inline const bool GameSceneContextKnown = engine::Know<GameSceneContext>();

}  // namespace app

#pragma once
#include "app/base_scene_context.h"
#include "app/level_end.h"
#include "puzzle/session/game_manager.h"

namespace app {

// The services of the game scene; opens the level that the CrossSceneData holds. As long as it is
// there, the next start of the game leads back to that level.
class GameSceneContext : public BaseSceneContext {
 public:
  void OnStart() override;

 protected:
  void InitContainer() override;
  void OnUnload() override;

 private:
  engine::Ref<puzzle::GameManager> _gameManager;
  std::unique_ptr<LevelEnd> _levelEnd;

 public:
  using Described = engine::Extends<BaseSceneContext, &GameSceneContext::_gameManager>;
};
inline const bool GameSceneContextKnown = engine::Know<GameSceneContext>();

}  // namespace app

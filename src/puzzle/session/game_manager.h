#pragma once
#include "puzzle/session/level_controller.h"

namespace puzzle {

// Brings a level's board into the game scene: loads the gameplay scene of its mode and hands the
// level to the controller there. The board that was there before goes.
class GameManager : public engine::Component {
 public:
  using Config = LevelControllerBase::Config;
  using Data = LevelControllerBase::Data;
  using Meta = LevelControllerBase::Meta;
  using Callback = std::function<void(LevelControllerBase&)>;

  // A new level; a saved one whose place it takes is lost.
  void NewGame(Config config, Meta metaInfo, Callback callback);
  void Continue(Config config, Data data, Meta metaInfo, Callback callback);

  void OnCreate() override;

 private:
  engine::Routine LoadGameplayScene(GameMode mode, Callback onFound);
  void TakeOver(LevelControllerBase& levelController);
  void OnLoadMenu() { _routine.Stop(); }

  ISaveManager* _saveManager = nullptr;
  engine::Ref<LevelControllerBase> _levelController;
  engine::RoutineHandle _routine;

 public:
  using Described = engine::Fields<>;
};
inline const bool GameManagerKnown = engine::Know<GameManager>();

}  // namespace puzzle

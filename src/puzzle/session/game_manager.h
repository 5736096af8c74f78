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

  // A level could not be opened. A saved one that is to blame is set aside: it would fail again.
  engine::Event<> OpeningFailed;

  void OnCreate() override;

 private:
  // Hands the level's controller to a function that makes it play the level.
  void Open(Config config, Meta metaInfo, bool isSaved, Callback onFound);
  void MakeRoom(const LevelConfig& config, const Meta& metaInfo);
  engine::Routine LoadGameplayScene(GameMode mode, Callback onFound);
  void OnLoadMenu() { _routine.Stop(); }

  ISaveManager* _saveManager = nullptr;
  engine::Ref<LevelControllerBase> _levelController;
  engine::RoutineHandle _routine;

 public:
  using Described = engine::Fields<>;
};
inline const bool GameManagerKnown = engine::Know<GameManager>();

}  // namespace puzzle

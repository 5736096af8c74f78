#pragma once
#include "board/contract/board_controller.h"
#include "board/contract/i_fast_mode_controller.h"
#include "engine/scene/template_component.h"
#include "puzzle/model/score_handler.h"
#include "puzzle/session/level_kind.h"
#include "stats/contract/trends.h"

namespace puzzle {

class DiffProgressController;
class GameHistory;
class LevelEventsProvider;

// Runs one level from the moment it is handed a puzzle until it is won, lost or closed: saves it
// after every change, tells the game how it goes, and decides when it has ended. Every gameplay
// scene has one, beside its board.
//
// The order of a life: Initialize, StartTimer, moves; then a win, or a loss that SecondChance may
// take back; Close. A second Initialize leaves the old level and begins with the new one.
class LevelControllerBase : public engine::Component {
 public:
  using Config = std::shared_ptr<const LevelConfig>;
  using Data = std::shared_ptr<LevelData>;
  using Meta = std::shared_ptr<const ILevelMetaInfo>;  // null: an ordinary level

  engine::Event<> Resolved;  // won
  engine::Event<> Failed;    // lost at the limit of mistakes
  // The board is full but wrong, and the player has no way to see it. The change may be null.
  engine::Event<const CellChangedMeta*> WrongSolution;

  // Whether the level began with how many players win it.
  bool IsStartMessageShown = false;

  board::IBoardController& BoardController() const { return *_boardController; }
  IBoardModel& Model() const { return *_model; }
  // To be kept by whoever comes back to the level later: it may have been left by then.
  const std::shared_ptr<PlayedLevel>& Level() const { return _level; }
  const ILevelMetaInfo* LevelMetaInfo() const { return _level->Meta.get(); }

  // A saved level goes on, a new one has no data yet.
  void Initialize(Config config, Data data, Meta levelMetaInfo);

  // It has never been opened before: from now on it counts as started, and waits where it is saved.
  void StoreStart();
  void StartTimer() { _model->StartTimer(); }
  void Pause() { _boardController->Pause(); }
  void Resume() { _boardController->Resume(); }
  void MockPauseState(bool isPaused) { _boardController->MockPauseState(isPaused); }

  // Takes a loss back, with its last mistake.
  void SecondChance();
  // The same for a level that has been left: it goes on when it is opened again.
  static void SecondChance(const std::shared_ptr<PlayedLevel>& lost, ISaveManager& saveManager);
  // Judges a full board. Without a change it is that of a level which has just been opened: a
  // solved one was never counted, and wins now.
  void CheckWrongSolution(const CellChangedMeta* change);

  // Ends the level and unloads its scene.
  void Close();

  // Saves a level where its kind is kept; also one that nobody plays.
  static void SaveCurrentState(const PlayedLevel& level, ISaveManager& saveManager) {
    LevelKind::Of(level.Meta.get())->Save(*level.Model, saveManager);
  }

  void OnCreate() override;

 protected:
  // What a mode adds once the board has its rules.
  virtual void InitializeInternal() {}
  const LevelKind& Kind() const { return *_kind; }
  ISaveManager& SaveManager() const { return *_saveManager; }

 private:
  void Uninitialize();

  void OnAfterCellChanged(CellChangedMeta& change);
  void OnAnalyticsChanged() { Save(); }
  void OnHintsCountChanged(int) { Save(); }
  void OnTimerTick(float);
  void OnScoreChanged(int score) { _model->Data().Statistics.Score = score; }

  void Save();
  void OnResolved();
  void Lose();
  const LevelStatistics& RoundTime();
  bool IsLostByMistakes() const;

  // Stores something that happens to the level, in place of the last save.
  using Changes = std::function<void(const LevelKind& kind, const PlayedLevel& level)>;
  void Store(std::vector<GameRecord> events, Changes changes);

  engine::Ref<board::IBoardController> _boardController;

  ISaveManager* _saveManager = nullptr;
  GameHistory* _history = nullptr;
  stats::ITrendEventObserver* _trendEventObserver = nullptr;
  LevelEventsProvider* _levelEventsProvider = nullptr;
  DiffProgressController* _diffProgress = nullptr;  // none where no difficulty has a level
  engine::Ref<board::IFastModeController> _fastModeController;  // none without a window to play in

  std::shared_ptr<PlayedLevel> _level;
  IBoardModel* _model = nullptr;  // the level's
  std::unique_ptr<LevelKind> _kind;
  std::unique_ptr<ScoreHandler> _scoreHandler;
  // From a win or a loss until the level goes on or begins anew: what is still to come of the last
  // move is neither saved nor told.
  bool _isOver = false;

 public:
  using Described = engine::Fields<&LevelControllerBase::_boardController>;
};

}  // namespace puzzle

/*
 * Board changes arrive through the model's events, and OnAfterCellChanged sorts them into a win, a
 * save or a loss. An ending is handed to the save manager and the history first, then _isOver is
 * set, and after that listeners, analytics and the level's kind are told. _level, _model and _kind
 * belong together and are replaced together in Initialize, which needs OnCreate to have run. Steps
 * that may be carried out late hold the PlayedLevel itself, because the controller may have gone
 * on to another one.
 */
#include "puzzle/session/level_controller.h"

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/model/level_data_builder.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/save/game_history.h"
#include "puzzle/session/level_events_provider.h"
#include "todays_goals/contract/todays_goals_event_handler.h"
#include "ui/contract/global_signals.h"

namespace puzzle {

using core::ProjectContext, core::Service;

// The last two may be missing and are then null, so their uses are tested; the other services are
// used without a test.
void LevelControllerBase::OnCreate() {
  _saveManager = &Service<ISaveManager>();
  _history = &Service<GameHistory>();
  _trendEventObserver = &Service<stats::ITrendEventObserver>();
  _levelEventsProvider = &Service<LevelEventsProvider>();
  _diffProgress = ProjectContext::GetInstance<DiffProgressController>();
  _fastModeController = ProjectContext::GetInstance<board::IFastModeController>();
}

// A level begins ---------------------------------------------------------------------------------

// The new one stands still until StartTimer.
void LevelControllerBase::Initialize(Config config, Data data, Meta levelMetaInfo) {
  // A loss that could still have been taken back becomes final here and enters the history before
  // the new level does anything.
  _history->GiveUp();
  auto level = std::make_shared<PlayedLevel>();
  level->Config = std::move(config);
  level->Data = std::move(data);
  level->Meta = std::move(levelMetaInfo);
  // The board gives the new level its Model, which step 2 reads. Until then _level and _model
  // still point to the old one, which Uninitialize needs to take its handlers off.
  _boardController->Initialize(level, Service<ILevelDataBuilder>());

  // Step 1: leave the old one.
  Uninitialize();
  // It was built on the old model, so it goes before _level lets that model go.
  _scoreHandler.reset();
  _isOver = false;

  // Step 2: follow the new one.
  _level = std::move(level);
  _model = _level->Model.get();
  _model->PauseTimer();
  // A kind may hold a reference into the level's meta, which _level keeps alive, so the two have
  // to change together.
  _kind = LevelKind::Of(LevelMetaInfo());
  // Fast input hears of a change after the board, and before it is scored.
  LevelData& state = _model->Data();
  if (_fastModeController) _fastModeController->Initialize(*_boardController);
  _model->AfterCellChanged.Add<&LevelControllerBase::OnAfterCellChanged>(this);
  state.Analytics.Changed.Add<&LevelControllerBase::OnAnalyticsChanged>(this);
  state.HintsCountChanged.Add<&LevelControllerBase::OnHintsCountChanged>(this);
  _model->TimerTick().Add<&LevelControllerBase::OnTimerTick>(this);
  const GameType type = ToGameType(LevelMetaInfo());
  _trendEventObserver->OnEvent({stats::TrendDataType::StartGame, type, _model->Config().Mode,
                                _model->Config().Difficulty, true});

  _scoreHandler = std::make_unique<ScoreHandler>(*_model, Service<ScoreHandlersSettings>());
  _scoreHandler->ScoreChanged.Add<&LevelControllerBase::OnScoreChanged>(this);
  if (_diffProgress) _diffProgress->Subscribe(*_model, ToGameType(LevelMetaInfo()));
  // Last, so that a mode finds the model, the kind and the score handler in place.
  InitializeInternal();
}

// Does nothing before the first level. _model stays set afterwards, so that a finished level can
// still be read. A win calls this, and Close or the next Initialize calls it again, so removing a
// handler that is already gone has to do no harm.
void LevelControllerBase::Uninitialize() {
  if (!_model) return;
  LevelData& state = _model->Data();
  _model->AfterCellChanged.Remove<&LevelControllerBase::OnAfterCellChanged>(this);
  state.Analytics.Changed.Remove<&LevelControllerBase::OnAnalyticsChanged>(this);
  state.HintsCountChanged.Remove<&LevelControllerBase::OnHintsCountChanged>(this);
  _model->TimerTick().Remove<&LevelControllerBase::OnTimerTick>(this);
  _model->PauseTimer();
}

void LevelControllerBase::Close() {
  // A waiting save calls back into this controller and its model, so it is written before the
  // scene is unloaded.
  _saveManager->Flush();
  Uninitialize();
  if (_fastModeController) _fastModeController->Unsubscribe();
  if (_diffProgress) _diffProgress->Unsubscribe();
  _boardController->Owner().SetActive(false);
  // With the game's scene the board's goes by itself.
  engine::World& world = engine::World::Get();
  if (engine::Scene* board = world.SceneOf(Owner())) world.Unload(*board);
}

void LevelControllerBase::StoreStart() {
  // The empty statistics make the record one of a bare start. The change captures the save manager
  // instead of this, as it may run when the controller has left the level.
  Store({_kind->Describe(GameRecord::Event::Started, _model->Config(), {})},
        [saves = _saveManager](const LevelKind& kind, const PlayedLevel& level) {
          kind.Save(*level.Model, *saves);
        });
}

// It goes on -------------------------------------------------------------------------------------

// Where the disk is full this is done later, when the level may have been left.
void LevelControllerBase::Store(std::vector<GameRecord> events, Changes changes) {
  // The inner step owns the changes and a share of the level, and finds the kind again from the
  // meta, since _kind may be that of another level by then.
  _saveManager->SaveSoon(this, [&, this] {
    _history->Add(std::move(events), [level = _level, changes = std::move(changes)] {
      changes(*LevelKind::Of(level->Meta.get()), *level);
    });
  });
  _saveManager->Flush();
}

void LevelControllerBase::Save() {
  if (_isOver) return;
  // The save may wait, but progress is reported at once. Both requests made by Save and the one
  // made by an ending use this as the owner, so a later one takes the place of an earlier one.
  _saveManager->SaveSoon(this, [this] { _kind->Save(*_model, *_saveManager); });
  _kind->ReportProgress(*_model);
}

void LevelControllerBase::OnTimerTick(float) {
  // A tick brings nothing but time, so it goes through SaveSometime and reports no progress.
  if (!_isOver) _saveManager->SaveSometime(this, [this] { _kind->Save(*_model, *_saveManager); });
}

void LevelControllerBase::OnAfterCellChanged(CellChangedMeta& change) {
  if (_isOver || change.Has(CellChangedMeta::EventType::Update)) return;
  const int index = _model->Index(change.CellPosition);
  const int digit = _model->GetCell(index);
  // The cell's own digit has to be right before the whole board is asked. A win returns ahead of
  // Save, so no board is saved after the win has cleared it.
  if (digit != 0 && digit == _model->GetCellAnswer(index) && _model->IsResolved())
    return OnResolved();
  Save();
  if (digit == 0) return;
  // The save requested two lines above is replaced inside Lose.
  if (IsLostByMistakes()) Lose();

  // Cells that fill themselves may still put it right.
  _model->AddConditionedBoardStateListener(BoardState::AutocompleteAnimation, false,
                                           [self = engine::Ref(this), change] {
                                             // The change was captured as a copy, because the
                                             // caller's may be gone when the animation ends. The
                                             // reference to the controller is tested, as it may
                                             // have gone too.
                                             if (self) self->CheckWrongSolution(&change);
                                           });
}

void LevelControllerBase::CheckWrongSolution(const CellChangedMeta* change) {
  if (!_model->IsAllCellsFull()) return;
  // With a change, OnAfterCellChanged has already dealt with a solved board. Without one nobody
  // has, and _isOver keeps a second call from counting it twice.
  if (_model->IsResolved()) {
    if (!change && !_isOver) OnResolved();
    return;
  }
  const ISettings& settings = *_model->Data().LocalSettings;
  // One of these being on is enough to keep silent.
  const bool isPlayerInformed = settings.GetValue(SettingsItemType::MistakesLimit) ||
                                settings.GetValue(SettingsItemType::HighlightDuplicates) ||
                                settings.GetValue(SettingsItemType::AutoCheckMistakes);
  if (!isPlayerInformed) WrongSolution.Raise(change);
}

// It ends ----------------------------------------------------------------------------------------

bool LevelControllerBase::IsLostByMistakes() const {
  // With a maximum of 3, two mistakes play on and the third loses. With the setting off, mistakes
  // add up without ending the level.
  return _model->Data().LocalSettings->GetValue(SettingsItemType::MistakesLimit) &&
         _model->Data().Statistics.Mistakes >= _model->Config().MaxMistakesCount;
}

void LevelControllerBase::Lose() {
  // Step 1: nothing moves any more.
  _boardController->SetInteractive(false);
  _model->PauseTimer();

  // Step 2: a lost level can't be continued. That is stored in place of the last save: a board with
  // its last mistake would be lost by the next digit, whatever it is.
  const LevelConfig& config = _model->Config();
  const LevelStatistics& result = RoundTime();
  _saveManager->SaveSoon(this, [&, this] {
    _history->AddLoss(_kind->Describe(GameRecord::Event::Lost, config, result),
                      [level = _level, saves = _saveManager] {
                        LevelKind::Of(level->Meta.get())->StoreLoss(*level->Config, *saves);
                      });
  });
  _saveManager->Flush();
  // Set before anybody is told: the rest of the move, such as a note that goes away, or a listener
  // could otherwise save the lost board again.
  _isOver = true;

  // Step 3: tell it.
  Failed.Raise();
  _levelEventsProvider->OnLevelFinished(false, LevelMetaInfo(), config, result);
  _kind->ReportLoss(*_model);
}

// The loss goes and the board comes back at the same moment.
void LevelControllerBase::SecondChance(const std::shared_ptr<PlayedLevel>& lost,
                                       ISaveManager& saveManager) {
  // Comes before the board is saved below. At a limit of 3 it is stored with 2 mistakes; stored
  // with 3 it would be lost at the next digit.
  lost->Data->Statistics.RemoveMistake();
  const auto kind = LevelKind::Of(lost->Meta.get());
  engine::Guard("taking a loss back", [&] {
    Service<GameHistory>().TakeLossBack(
        kind->Describe(GameRecord::Event::Started, *lost->Config, {}),
        [lost, &saveManager] {
          // Takes back the row that StoreLoss added, so that the attempt isn't counted as a level
          // that was started and lost.
          saveManager.RemoveLastStartedLevel(lost->Config->LevelId, ToGameType(lost->Meta.get()));
        },
        [lost, &saveManager] { SaveCurrentState(*lost, saveManager); });
  });
  // The loss had reported 0; kinds that report progress now show the real one again.
  kind->ReportProgress(*lost->Model);
}

void LevelControllerBase::SecondChance() {
  SecondChance(_level, *_saveManager);
  // From here on moves are saved again, so this follows the taking back and precedes the timer and
  // the input, which undo step 1 of Lose.
  _isOver = false;
  _levelEventsProvider->OnSecondChance(LevelMetaInfo());
  _model->StartTimer();
  _boardController->SetInteractive(true);
}

// Everybody is told the same time, and sees it in whole seconds.
const LevelStatistics& LevelControllerBase::RoundTime() {
  LevelStatistics& result = _model->Data().Statistics;
  // Written back into the statistics, so history, events and analytics read one number. Callers
  // pause the timer first, or a tick could add a fraction again.
  result.TimePlayed = static_cast<float>(result.Time1S());
  return result;
}

void LevelControllerBase::OnResolved() {
  const LevelConfig& config = _model->Config();
  const LevelData& state = _model->Data();
  const GameType type = ToGameType(LevelMetaInfo());
  // Pausing also takes in the time since the last tick, so it has to come before the rounding.
  _model->PauseTimer();
  const LevelStatistics& statistics = RoundTime();

  // Step 1: the history, and all that is made from it.
  std::vector<GameRecord> events{_kind->Describe(GameRecord::Event::Won, config, statistics)};
  // Asked before ReportWin tells the calendar that this day is done, since the question is whether
  // this win would complete the month.
  if (_kind->BringsCup()) {
    events.push_back(events.front());
    events.back().What = GameRecord::Event::Cup;
    // A cup belongs to the first of its month: for a win on the 12th, 1 - 12 moves the day back by
    // 11.
    events.back().Day = events.back().Day.AddDays(1 - events.back().Day.Day());
  }
  Store(std::move(events), [saves = _saveManager](const LevelKind& kind, const PlayedLevel& level) {
    kind.StoreWin(*level.Model, *saves);
  });
  _isOver = true;

  // Step 2: whoever follows levels of this kind. Something may be worth telling the player.
  _kind->ReportWin(*_model);
  if (state.Analytics.HintsUsed() == 0)
    todays_goals::TodaysGoalsEventHandler::TriggerCustomEvent(
        todays_goals::TodaysGoalsEvents::tg_lvls_nohints, 1);
  // For trends a secret level is an ordinary one.
  const GameType trendType = type == GameType::SecretLevel ? GameType::Default : type;
  const stats::TrendDataModel trend =
      Service<stats::ITrendsProviderComposite>()
          .TryGetCurrentTrend(trendType, config.Mode, config.Difficulty)
          .value_or(stats::TrendDataModel());

  // Step 3: everybody else.
  _levelEventsProvider->OnLevelFinished(true, LevelMetaInfo(), config, statistics);
  SudokuAnalytics::SendFinishAnyGame(
      *_model, type, trend.AnalyticsId, trend.TrendParameter, IsStartMessageShown,
      state.LocalSettings->GetValue(SettingsItemType::MistakesLimit),
      state.LocalSettings->GetValue(SettingsItemType::AutoCheckMistakes));
  Resolved.Raise();
  Service<ui::GlobalSignals>().LevelResolved.Invoke({statistics.Score, config.Difficulty, type});
  // Last, so that those told above still find the level connected. Its model stays readable, but
  // its changes no longer arrive here.
  Uninitialize();
}

}  // namespace puzzle

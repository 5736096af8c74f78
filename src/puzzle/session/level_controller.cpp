#include "puzzle/session/level_controller.h"

#include "core/container/project_context.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/model/level_data_builder.h"
#include "puzzle/session/last_game_result.h"
#include "puzzle/session/level_events_provider.h"
#include "todays_goals/contract/todays_goals_event_handler.h"
#include "ui/contract/global_signals.h"

namespace puzzle {
namespace {

template <class T>
T* Find() {
  return core::ProjectContext::GetInstance<T>();
}

}  // namespace

using stats::TrendDataType;

void LevelControllerBase::OnCreate() {
  _saveManager = Find<ISaveManager>();
  _dataProvider = Find<core::IDataProvider>();
  _trendEventObserver = Find<stats::ITrendEventObserver>();
  _levelEventsProvider = Find<LevelEventsProvider>();
  _fastModeController = Find<board::IFastModeController>();
  CheckLastGameResult();
}

// A loss counts when the next level comes and no second chance has taken it back.
void LevelControllerBase::CheckLastGameResult() {
  const auto last = _dataProvider->GetValue(LastGameResult::Key, LastGameResult{.IsWin = true});
  _dataProvider->Delete(LastGameResult::Key);
  if (last.IsWin) return;
  _trendEventObserver->OnEvent(
      {TrendDataType::Win, last.GameType, last.GameMode, last.Difficulty, false});
}

// A level begins ---------------------------------------------------------------------------------

// The new one stands still until StartTimer.
void LevelControllerBase::Initialize(Config config, Data data, Meta levelMetaInfo) {
  auto level = std::make_shared<PlayedLevel>();
  level->Config = std::move(config);
  level->Data = std::move(data);
  level->Meta = std::move(levelMetaInfo);
  _boardController->Initialize(level, *Find<ILevelDataBuilder>());

  // Step 1: leave the old one.
  Uninitialize();
  _scoreHandler.reset();
  _isOver = false;

  // Step 2: follow the new one.
  _level = std::move(level);
  _model = _level->Model.get();
  _model->PauseTimer();
  _kind = LevelKind::Of(LevelMetaInfo());
  // Fast input hears of a change after the board, and before it is scored.
  LevelData& state = _model->Data();
  if (_fastModeController) _fastModeController->Initialize(*_boardController);
  _model->AfterCellChanged.Add<&LevelControllerBase::OnAfterCellChanged>(this);
  state.Analytics.Changed.Add<&LevelControllerBase::OnAnalyticsChanged>(this);
  state.HintsCountChanged.Add<&LevelControllerBase::OnHintsCountChanged>(this);
  _model->TimerTick().Add<&LevelControllerBase::OnTimerTick>(this);
  RegisterTrend(TrendDataType::StartGame, true);

  _scoreHandler = std::make_unique<ScoreHandler>(*_model, *Find<ScoreHandlersSettings>());
  _scoreHandler->ScoreChanged.Add<&LevelControllerBase::OnScoreChanged>(this);
  InitializeInternal();
}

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
  _saveManager->Flush();
  Uninitialize();
  if (_fastModeController) _fastModeController->Unsubscribe();
  _boardController->Owner().SetActive(false);
  // With the game's scene the board's goes by itself.
  engine::World& world = engine::World::Get();
  if (engine::Scene* board = world.SceneOf(Owner())) world.Unload(*board);
}

// It goes on -------------------------------------------------------------------------------------

void LevelControllerBase::Save() {
  if (_isOver) return;
  _saveManager->SaveSoon(this, [this] { _kind->Save(*_model, *_saveManager); });
  _kind->ReportProgress(*_model);
}

void LevelControllerBase::OnTimerTick(float) {
  if (!_isOver) _saveManager->SaveSometime(this, [this] { _kind->Save(*_model, *_saveManager); });
}

void LevelControllerBase::OnAfterCellChanged(CellChangedMeta& change) {
  if (_isOver || change.Has(CellChangedMeta::EventType::Update)) return;
  Save();

  const int index = _model->Index(change.CellPosition);
  const int digit = _model->GetCell(index);
  if (digit == 0) return;
  if (digit == _model->GetCellAnswer(index) && _model->IsResolved()) return OnResolved();
  if (IsLostByMistakes()) Lose();

  // Cells that fill themselves may still put it right.
  _model->AddConditionedBoardStateListener(BoardState::AutocompleteAnimation, false,
                                           [self = engine::Ref(this), change] {
                                             if (self) self->CheckWrongSolution(&change);
                                           });
}

void LevelControllerBase::CheckWrongSolution(const CellChangedMeta* change) {
  if (!_model->IsAllCellsFull()) return;
  if (_model->IsResolved()) {
    if (!change && !_isOver) OnResolved();
    return;
  }
  const ISettings& settings = *_model->Data().LocalSettings;
  const bool isPlayerInformed = settings.GetValue(SettingsItemType::MistakesLimit) ||
                                settings.GetValue(SettingsItemType::HighlightDuplicates) ||
                                settings.GetValue(SettingsItemType::AutoCheckMistakes);
  if (!isPlayerInformed) WrongSolution.Raise(change);
}

// It ends ----------------------------------------------------------------------------------------

bool LevelControllerBase::IsLostByMistakes() const {
  return _model->Data().LocalSettings->GetValue(SettingsItemType::MistakesLimit) &&
         _model->Data().Statistics.Mistakes >= _model->Config().MaxMistakesCount;
}

void LevelControllerBase::Lose() {
  // Step 1: nothing moves any more.
  _boardController->SetInteractive(false);
  _model->PauseTimer();

  // Step 2: a lost level can't be continued.
  const LevelConfig& config = _model->Config();
  const GameType type = ToGameType(LevelMetaInfo());
  engine::Guard("storing a loss", [&] { _kind->StoreLoss(config, *_saveManager); });
  _isOver = true;

  // Step 3: tell it.
  Failed.Raise();
  _levelEventsProvider->OnLevelFinished(false, LevelMetaInfo(), config, _model->Data().Statistics);
  _kind->ReportLoss(*_model);
  LastGameResult::SetLose(*_dataProvider, type, config.Mode, config.Difficulty);
}

// The loss goes and the board comes back at the same moment.
void LevelControllerBase::SecondChance(PlayedLevel& lost, ISaveManager& saveManager) {
  lost.Data->Statistics.RemoveMistake();
  engine::Guard("taking a loss back", [&] {
    saveManager.AsOne([&] {
      saveManager.RemoveLastStartedLevel(lost.Config->LevelId, ToGameType(lost.Meta.get()));
      SaveCurrentState(lost, saveManager);
    });
  });
  LevelKind::Of(lost.Meta.get())->ReportProgress(*lost.Model);
}

void LevelControllerBase::SecondChance() {
  SecondChance(*_level, *_saveManager);
  _isOver = false;
  _levelEventsProvider->OnSecondChance(LevelMetaInfo());
  _model->StartTimer();
  _boardController->SetInteractive(true);
}

void LevelControllerBase::OnResolved() {
  const LevelConfig& config = _model->Config();
  const LevelData& state = _model->Data();
  const LevelStatistics& statistics = state.Statistics;
  const GameType type = ToGameType(LevelMetaInfo());
  _model->PauseTimer();  // everybody is told the same time

  // Step 1: the history, in place of the last save, and whoever counts levels of this kind.
  _saveManager->SaveSoon(this, [this] { _kind->StoreWin(*_model, *_saveManager); });
  _saveManager->Flush();
  _isOver = true;
  _kind->ReportWin(*_model);

  // Step 2: trends. One of them may be worth telling.
  RegisterTrend(TrendDataType::Win, true);
  RegisterTrend(TrendDataType::ScorePoints, statistics.Score);
  RegisterTrend(TrendDataType::Mistakes, statistics.Mistakes);
  RegisterTrend(TrendDataType::GameTime, statistics.TimePlayed);
  if (state.Analytics.HintsUsed() == 0)
    todays_goals::TodaysGoalsEventHandler::TriggerCustomEvent(
        todays_goals::TodaysGoalsEvents::tg_lvls_nohints, 1);
  const stats::TrendDataModel trend =
      Find<stats::ITrendsProviderComposite>()
          ->TryGetCurrentTrend(TrendGameType(), config.Mode, config.Difficulty)
          .value_or(stats::TrendDataModel());

  // Step 3: everybody else.
  _levelEventsProvider->OnLevelFinished(true, LevelMetaInfo(), config, statistics);
  SudokuAnalytics::SendFinishAnyGame(
      *_model, type, trend.AnalyticsId, trend.TrendParameter, IsStartMessageShown,
      state.LocalSettings->GetValue(SettingsItemType::MistakesLimit),
      state.LocalSettings->GetValue(SettingsItemType::AutoCheckMistakes));
  Resolved.Raise();
  Find<ui::GlobalSignals>()->LevelResolved.Invoke({statistics.Score, config.Difficulty, type});
  Uninitialize();
}

// For trends a secret level is an ordinary one.
GameType LevelControllerBase::TrendGameType() const {
  const GameType type = ToGameType(LevelMetaInfo());
  return type == GameType::SecretLevel ? GameType::Default : type;
}

void LevelControllerBase::RegisterTrend(TrendDataType type, TrendValue value) const {
  const LevelConfig& config = _model->Config();
  _trendEventObserver->OnEvent(
      {type, TrendGameType(), config.Mode, config.Difficulty, std::move(value)});
}

}  // namespace puzzle

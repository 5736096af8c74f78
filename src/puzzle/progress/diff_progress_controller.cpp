/*
 * Follows one level at a time and turns its outcome into stars or wins, a difficulty level and a
 * streak. Subscribe hooks the model and the level events; the change that resolves the board leads
 * through OnLevelResolved to AddResult and UpdateDiffProgress, and then to the analytics. Losses
 * and second chances arrive as events and touch the streak alone. What must last lives in the
 * storage, which the handlers save after they change it.
 */
#include "puzzle/progress/diff_progress_controller.h"

#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "puzzle/save/i_save_manager.h"

namespace puzzle {

void DiffProgressController::Initialize(DiffProgressType type) {
  _type = type;
  // The flag is static and the constructor calls this with None, so building another controller
  // switches it off until some controller is initialized with a type again.
  _isEnabled = type != DiffProgressType::None && !core::ScreenUtils::IsTablet();
  if (!_isEnabled) return;
  _gameProfileManager = core::ProjectContext::GetInstance<GameProfileManager>();
  _storage.ReadData();
  if (IsStarsType()) _timeLimitManager = std::make_unique<DiffProgressTimeLimitManager>();
}

bool DiffProgressController::IsActive() const {
  // The pointer is tested too: the static flag may have been raised by another controller while
  // this one has no profile.
  return _isEnabled && _gameProfileManager && _gameProfileManager->Data().TotalFinishedLevels > 0;
}
bool DiffProgressController::NeedShowStarsInLevel() const {
  return IsActive() && IsStarsType() && _gameType == GameType::Default;
}

int DiffProgressController::GoalOf(int level) const {
  if (IsStarsType()) return level == 1 ? 10 : 15;
  if (_type == DiffProgressType::Games) return level == 1 ? 3 : 5;
  return 0;
}

DiffProgressController::LevelAndProgress DiffProgressController::GetLevelAndProgress(
    LevelDifficulty difficulty) const {
  const int level = _storage.GetDiffLevel(difficulty);
  return {level, _storage.GetDiffProgress(difficulty), GoalOf(level)};
}

int DiffProgressController::GetTimeLimitForLevel(const LevelConfig& level) const {
  // Without a manager, as in the Games type, or for a level of another mode than the current one,
  // the default of the difficulty applies.
  const bool isMeasured = _timeLimitManager && level.Mode == GameModeHelper::CurrentGameMode;
  return isMeasured ? _timeLimitManager->GetTime(level.LevelId, level.Difficulty)
                    : DiffProgressTimeLimitManager::GetDefaultTime(level.Difficulty);
}

// A level ----------------------------------------------------------------------------------------

void DiffProgressController::Subscribe(IBoardModel& model, GameType gameType) {
  // Must run before the fields below change, since it reads the old model and the old game type to
  // let go of the level before.
  Unsubscribe();
  _model = &model;
  _gameType = gameType;
  _needShowStarsOnWinScreen = false;
  if (gameType != GameType::Default || !IsActive()) return;
  model.CellChanged.Add<&DiffProgressController::OnCellChanged>(this);
  _levelEventsProvider.LevelFinished.Add<&DiffProgressController::OnLevelFinished>(this);
  _levelEventsProvider.SecondChance.Add<&DiffProgressController::OnSecondChance>(this);
  OnLevelStart(model.Config());
}

void DiffProgressController::Unsubscribe() {
  if (_gameType != GameType::Default || !IsActive()) return;
  // A streak put aside by a loss is forgotten here, so a second chance can't carry it over to
  // another level.
  _savedStreaks = 0;
  if (_model) _model->CellChanged.Remove<&DiffProgressController::OnCellChanged>(this);
  _levelEventsProvider.LevelFinished.Remove<&DiffProgressController::OnLevelFinished>(this);
  _levelEventsProvider.SecondChance.Remove<&DiffProgressController::OnSecondChance>(this);
}

void DiffProgressController::OnLevelStart(const LevelConfig& config) {
  // The level before was neither won nor kept.
  if (_storage.HasLastStartedLevel() &&
      !core::Service<ISaveManager>().LoadLevelProgress(config.Mode))
    _storage.SetStreak(0);
  _storage.SetLastStartedLevel(config);
  _storage.SetActiveDifficulty(config.Difficulty);
  _storage.SaveData();
}

void DiffProgressController::OnCellChanged(CellChangedMeta&) {
  if (_model && _model->IsResolved()) OnLevelResolved();
}

void DiffProgressController::OnLevelResolved() {
  const LevelConfig& config = _model->Config();
  _needShowStarsOnWinScreen = NeedShowStarsInLevel();
  _storage.ClearLastStartedLevel();
  if (IsStarsType()) {
    // Winning the level that was won last once more leaves the streak as it is.
    if (!_storage.IsLastResolvedLevel(config)) _storage.SetStreak(_storage.Streak() + 1);
    AddResult(config, CalculateStarsCount(config, _model->Data().Statistics));
  } else {
    // With 1 as the result of any win, AddResult counts a level once: a second win is no better
    // than the first.
    AddResult(config, 1);
  }
  _storage.SaveData();
  UpdateAnalyticsData(config);
}

void DiffProgressController::OnLevelFinished(bool isWin, const ILevelMetaInfo*, const LevelConfig&,
                                             const LevelStatistics&) {
  // Wins were already dealt with in OnLevelResolved, when the last cell changed.
  if (isWin) return;
  _savedStreaks = _storage.Streak();
  _storage.SetStreak(0);
  _storage.SaveData();
}

void DiffProgressController::OnSecondChance(const ILevelMetaInfo*) {
  // Relies on a loss earlier in the same level, as the saved value is 0 until then.
  _storage.SetStreak(_savedStreaks);
  _storage.SaveData();
}

// One star for the win, one for being in time, one for no mistake.
int DiffProgressController::CalculateStarsCount(const LevelConfig& config,
                                                const LevelStatistics& statistics) const {
  // The limit is in minutes and still counts when met exactly: for 15 minutes, 900 seconds earn
  // the star and 901 don't.
  const int seconds = GetTimeLimitForLevel(config) * 60;
  return 1 + (statistics.Time1S() <= seconds) + (statistics.AllMistakes == 0);
}

// When the same level is won again, only what is better than before counts.
void DiffProgressController::AddResult(const LevelConfig& config, int stars) {
  const int before = _storage.GetLevelStars(config);
  // A level won with 1 star and later with 2 adds 1; won again with 1, it adds nothing.
  if (stars <= before) return;
  _storage.SetLevelStars(config, stars);
  UpdateDiffProgress(config.Difficulty, stars - before);
}

void DiffProgressController::UpdateDiffProgress(LevelDifficulty difficulty, int amount) {
  // The goal is that of the level being left, so it has to be read before the level rises. What
  // exceeds it is carried over: 9 of 10 plus 3 stars gives the next level with 2. One step is
  // enough, because a win adds at most 3 and the goals of star types start at 10.
  const auto [level, progress, goal] = GetLevelAndProgress(difficulty);
  const int sum = progress + amount;
  _storage.SetDiffProgress(difficulty, sum < goal ? sum : sum - goal);
  if (sum >= goal) _storage.IncrementDiffLevel(difficulty);
}

// Reads the storage, so it has to come after the result was added. The field of the other type
// keeps its earlier value.
void DiffProgressController::UpdateAnalyticsData(const LevelConfig& config) const {
  const int progress = _storage.GetDiffProgress(config.Difficulty);
  if (IsStarsType()) {
    DiffProgressAnalytics::LastLevelStars = _storage.GetLevelStars(config);
    DiffProgressAnalytics::DiffStars = progress;
  } else {
    DiffProgressAnalytics::DiffProgress = progress;
  }
  DiffProgressAnalytics::DiffLevel = _storage.GetDiffLevel(config.Difficulty);
  DiffProgressAnalytics::Streak = _storage.Streak();
}

}  // namespace puzzle

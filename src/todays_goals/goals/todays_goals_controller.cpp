/*
 * Builds the module's parts, starts them, and merges in a player's state from another
 * installation. Parts are given references to ones made before them, so the order of the members
 * in the class matters. Initialize starts the content first and the display last. State from
 * elsewhere waits until the display is ready, then goes into counts, segments and levels, and the
 * display is rebuilt from them.
 */
#include "todays_goals/goals/todays_goals_controller.h"

#include <tuple>

#include "engine/scene/node.h"

namespace todays_goals {

TodaysGoalsController::TodaysGoalsController(const Services& services)
    : _services(services.Content),
      _time(services.Node.Add<TodaysGoalsTimeController>()),
      _packs(services.Content.Data),
      _content(services.Node.Add<TodaysGoalsResourcesManager>()),
      _counts(services.Content.Data, _time, services.Game),
      _segments({services.Content.Data, services.Content.Json, services.Content.Settings, _time,
                 _counts, _content, services.Game}),
      _levels(services.Content.Data, services.Content.Json, _content, _time, _segments,
              services.Game),
      _ui({services.Content.Settings, _time, _counts, _segments, _levels, services.Game}) {}

void TodaysGoalsController::Initialize() {
  if (std::exchange(_isInitialized, true)) return;
  _packs.LevelPackageSaved.Add<&TodaysGoalsController::OnLevelPackageSaved>(this);
  // Read before the segments start. On a first start the date is 0, so that counts as a new day,
  // too.
  const bool isNewDay = _counts.Data().CalculateSegmentDate != _time.TodayBinary();
  // The number is passed as a question, not a value, because the levels start later and it may
  // change.
  _content.Initialize(_services, _packs, isNewDay, [this] { return GetActualPackageSequence(); });
  _levels.Initialize();
  _segments.Initialize();
  _ui.Initialize();
}

// The packs --------------------------------------------------------------------------------------

void TodaysGoalsController::OnLevelPackageSaved(int sequence) {
  ActualPackDownloaded.Raise(_content.FindPackage(sequence), GetActualPackageSequence());
}

bool TodaysGoalsController::IsActualPackDownloaded() const {
  const int sequence = GetActualPackageSequence();
  // A stored pack that is no longer listed does not count.
  return _levels.IsInitialized() && _content.FindPackage(sequence) &&
         _packs.IsPackageExist(sequence);
}

const TodaysGoalsBackendContent* TodaysGoalsController::GetActualPackageContentModel() {
  if (!_levels.IsInitialized()) return nullptr;
  _levels.ParseLevelPackage();
  return _content.FindPackage(GetActualPackageSequence());
}

std::string TodaysGoalsController::GetPackId(int sequence) const {
  return _levels.IsInitialized() ? _levels.GetPackageId(sequence) : "";
}

// To another installation ------------------------------------------------------------------------

void TodaysGoalsController::WhenReady(std::function<void()> action) {
  if (_ui.IsInitialized()) return action();
  _ui.OnInitialized.Add(this, std::move(action));
}

float TodaysGoalsController::FirstGoalProgress() const {
  // Needs a first task with a target above 0, which is why callers wait for the display. 3 of 5
  // gives 0.6.
  const std::string& id = _segments.ActualGoals().Tasks.front().Id;
  return float(_counts.CountForToday(id)) / float(_segments.TargetOf(id));
}

std::optional<TodaysGoalsSyncData> TodaysGoalsController::GetTodaysGoalsData() const {
  if (!_ui.IsInitialized()) return std::nullopt;
  return TodaysGoalsSyncData{_counts.Data(), _levels.Data(), _segments.ActualGoals(),
                             FirstGoalProgress()};
}

void TodaysGoalsController::SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress) {
  // Copied, because the action may run long after the caller's data is gone.
  WhenReady([=, this] {
    TodaysGoalsAnalytics::SendSync();
    // Taken before the segment below changes, since that may change the target it is measured by.
    const float progress = FirstGoalProgress();
    TodaysGoalsData& own = _counts.Data();
    if (data.Data.ActualSegmentIndex > own.ActualSegmentIndex) {
      own.ActualSegmentIndex = data.Data.ActualSegmentIndex;
      own.ModuleInstallDate = data.Data.ModuleInstallDate;
      own.CalculateSegmentDate = data.Data.CalculateSegmentDate;
      own.ActivityDictionary = data.Data.ActivityDictionary;
      _segments.SyncActualSegment();
    }
    // The other goals must be no older and further along: 0.6 replaces 0.4 on the same day, while
    // equal progress keeps the player's own.
    if (data.ActualSegmentControllerTasks.Date >= _segments.ActualGoals().Date &&
        data.ActualFirstGoalProgress > progress) {
      own.ActualModel = data.Data.ActualModel;
      own.ActualDate = data.Data.ActualDate;
      _segments.SyncActualTasks(data.ActualSegmentControllerTasks);
    }
    _counts.SaveData();
    if (IsFurther(data.LevelsProviderData, _levels.Data(), needSyncLevelProgress))
      _levels.SyncData(data.LevelsProviderData);
    _ui.Rebuild();
  });
}

void TodaysGoalsController::SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data) {
  WhenReady([=, this] {
    // When the goals were shown belongs to this installation, so it survives the exchange.
    const TodaysGoalsAnalyticsModel shown = _counts.Data().AnalyticsModel;
    _counts.Data() = data.Data;
    _counts.Data().AnalyticsModel = shown;
    _counts.SaveData();
    _segments.SyncActualTasks(data.ActualSegmentControllerTasks);
    // The levels are taken only where they are further; progress inside a level does not count
    // here.
    if (IsFurther(data.LevelsProviderData, _levels.Data(), false))
      _levels.SyncData(data.LevelsProviderData);
    _ui.Rebuild();
  });
}

// Whoever has been through all packs is further than anybody who has not.
bool TodaysGoalsController::IsFurther(const TodaysGoalsLevelsProviderData& other,
                                      const TodaysGoalsLevelsProviderData& own, bool withProgress) {
  // Compared from left to right, so pack 1 after a full round beats pack 9 before one.
  const auto place = [&](const TodaysGoalsLevelsProviderData& data) {
    return std::tuple(data.WasLooped, data.ActualSequence, data.ActualLevelIndex,
                      data.IsLevelCompleted, data.IsLevelStarted,
                      withProgress ? data.ActualProgress : 0);
  };
  // A level completed here is not opened again by another state of the same level.
  const bool isSameLevel =
      other.ActualSequence == own.ActualSequence && other.ActualLevelIndex == own.ActualLevelIndex;
  return !(isSameLevel && own.IsLevelCompleted) && place(other) > place(own);
}

}  // namespace todays_goals

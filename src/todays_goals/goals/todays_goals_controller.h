#pragma once
#include "todays_goals/goals/todays_goals_ui_data_provider.h"

namespace todays_goals {

// What the goals know of a player, to be taken to another installation.
struct TodaysGoalsSyncData {
  TodaysGoalsData Data;
  TodaysGoalsLevelsProviderData LevelsProviderData;
  TodaysGoalsActualTasks ActualSegmentControllerTasks;
  float ActualFirstGoalProgress = 0;  // 0 to 1

  using Described =
      engine::Fields<&TodaysGoalsSyncData::Data, &TodaysGoalsSyncData::LevelsProviderData,
                     &TodaysGoalsSyncData::ActualSegmentControllerTasks,
                     &TodaysGoalsSyncData::ActualFirstGoalProgress>;
};

// Three small goals a day, and a secret level for who reaches them: makes all that the module
// consists of, in the order in which its parts hear of a new day.
class TodaysGoalsController : public engine::Trackable {
 public:
  // What it works with; all of it outlives it. The node is the module's own.
  struct Services {
    engine::Node& Node;
    TodaysGoalsResourcesManager::Services Content;
    ITodaysGoalsGame& Game;
  };
  explicit TodaysGoalsController(const Services& services);

  TodaysGoalsUiDataProvider& UiDataProvider() { return _ui; }
  TodaysGoalsLevelsProvider& Levels() { return _levels; }

  // Nothing before all content is there. What comes from elsewhere waits for it, too.
  std::optional<TodaysGoalsSyncData> GetTodaysGoalsData() const;
  // Takes what is further than here.
  void SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress);
  // Takes all of it.
  void SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data);

 private:
  void WhenReady(std::function<void()> action);
  float FirstGoalProgress() const;
  static bool IsFurther(const TodaysGoalsLevelsProviderData& other,
                        const TodaysGoalsLevelsProviderData& own, bool withProgress);

  TodaysGoalsTimeController& _time;
  TodaysGoalsResourcesManager& _content;
  TodaysGoalsDataController _counts;
  TodaysGoalsSegmentController _segments;
  TodaysGoalsLevelsProvider _levels;
  TodaysGoalsUiDataProvider _ui;
};

}  // namespace todays_goals

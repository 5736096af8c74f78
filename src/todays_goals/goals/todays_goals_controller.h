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
    IGame& Game;
  };
  explicit TodaysGoalsController(const Services& services);
  void Initialize();  // once

  TodaysGoalsUiDataProvider& UiDataProvider() { return _ui; }
  TodaysGoalsLevelsProvider& Levels() { return _levels; }

  // The goals are known, and so are the secret levels.
  engine::Event<>& SegmentControllerInitialized() { return _segments.OnInitialized; }
  engine::Event<>& LevelProviderInitialized() { return _levels.OnInitialized; }
  bool IsSegmentControllerInitialized() const { return _segments.IsInitialized(); }
  bool IsLevelProviderInitialized() const { return _levels.IsInitialized(); }

  // A pack of secret levels has come, which is null where it is not listed; and the number of the
  // one that is played.
  engine::Event<const TodaysGoalsBackendContent*, int> ActualPackDownloaded;
  int GetActualPackageSequence() const { return _levels.Data().ActualSequence; }
  // Before there are levels, there is no pack for any of these.
  bool IsActualPackDownloaded() const;
  const TodaysGoalsBackendContent* GetActualPackageContentModel();
  std::string GetPackId(int sequence) const;
  // What else is in a pack, by its id.
  static std::string GetResourceString(const std::string& packId, const std::string& fileName) {
    return TodaysGoalsCacheManager::GetResourceString(packId, fileName);
  }
  static std::optional<engine::Bytes> GetResourceBytes(const std::string& packId,
                                                       const std::string& assetName) {
    return TodaysGoalsCacheManager::GetResourceBytes(packId, assetName);
  }
  static void ClearCacheManagerData(core::IDataProvider& provider) {
    TodaysGoalsCacheManager::RemoveCachedData(provider);
  }

  // Nothing before all content is there. What comes from elsewhere waits for it, too.
  std::optional<TodaysGoalsSyncData> GetTodaysGoalsData() const;
  // Takes what is further than here.
  void SyncData(const TodaysGoalsSyncData& data, bool needSyncLevelProgress);
  // Takes all of it.
  void SetTodaysGoalsDataForMigration(const TodaysGoalsSyncData& data);

 private:
  void OnLevelPackageSaved(int sequence);
  void WhenReady(std::function<void()> action);
  float FirstGoalProgress() const;
  static bool IsFurther(const TodaysGoalsLevelsProviderData& other,
                        const TodaysGoalsLevelsProviderData& own, bool withProgress);

  const TodaysGoalsResourcesManager::Services _services;
  TodaysGoalsTimeController& _time;
  TodaysGoalsCacheManager _packs;
  TodaysGoalsResourcesManager& _content;
  TodaysGoalsDataController _counts;
  TodaysGoalsSegmentController _segments;
  TodaysGoalsLevelsProvider _levels;
  TodaysGoalsUiDataProvider _ui;
  bool _isInitialized = false;
};

}  // namespace todays_goals

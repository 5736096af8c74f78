#pragma once
#include "todays_goals/goals/todays_goals_segment_controller.h"

namespace todays_goals {

// Where the player is among the secret levels.
struct TodaysGoalsLevelsProviderData {
  int ActualSequence = 1;     // the pack
  int ActualLevelIndex = -1;  // the level in it that was given last; below 0 for none
  float ActualProgress = 0;   // of the day's level, 0 to 1
  bool IsLevelCompleted = false;
  bool IsLevelStarted = false;
  std::int64_t LevelSetupDate = 0;  // the day that it was given on
  int SavedMaxSequence = 0;         // the furthest pack so far
  bool WasLooped = false;           // all packs are played, and the first one came again

  using Described = engine::Fields<&TodaysGoalsLevelsProviderData::ActualSequence,
                                   &TodaysGoalsLevelsProviderData::ActualLevelIndex,
                                   &TodaysGoalsLevelsProviderData::ActualProgress,
                                   &TodaysGoalsLevelsProviderData::IsLevelCompleted,
                                   &TodaysGoalsLevelsProviderData::IsLevelStarted,
                                   &TodaysGoalsLevelsProviderData::LevelSetupDate,
                                   &TodaysGoalsLevelsProviderData::SavedMaxSequence,
                                   &TodaysGoalsLevelsProviderData::WasLooped>;
};

// Gives a secret level for each day on which the player asks for one: pack after pack, each from
// its first level to its last, and then from the first pack again. A level is known by its id in
// its pack; what puzzle that is, the game knows.
class TodaysGoalsLevelsProvider : public engine::Trackable {
 public:
  TodaysGoalsLevelsProvider(core::IDataProvider& provider, const core::IJsonProvider& json,
                            TodaysGoalsResourcesManager& content,
                            const TodaysGoalsTimeController& time,
                            const TodaysGoalsSegmentController& segments, IGame& game);

  engine::Event<> OnInitialized;  // there are levels

  void Initialize();
  bool IsInitialized() const { return _isInitialized; }
  const TodaysGoalsLevelsProviderData& Data() const { return _data; }

  // The id of today's level; empty when there is none, and then nothing changes.
  std::string GetActualLevel();
  float GetActualLevelProgress() const { return IsFromToday() ? _data.ActualProgress : 0; }
  bool IsTodayLevelStarted() const { return IsFromToday() && _data.IsLevelStarted; }
  bool IsActualLevelCompleted() const { return IsFromToday() && _data.IsLevelCompleted; }
  void CompleteActualLevel();

  // The path of a pack's file; empty where it is not listed.
  std::string GetPackageId(int sequence) const;
  std::string GetActualPackageId() const { return GetPackageId(_data.ActualSequence); }
  // Reads the ids of the present pack. A damaged one is left to be downloaded anew.
  bool ParseLevelPackage();

  void SyncData(const TodaysGoalsLevelsProviderData& data);

 private:
  void LoadData();
  void OnApplyUpdates();
  void OnMaxSequenceChanged(const TodaysGoalsBackendContentModel& list);
  void OnLevelStarted(const std::string& levelId, const std::string& difficulty);
  void OnLevelCompleted(const std::string& levelId, int seconds, const std::string& difficulty);
  void OnLevelProgressChanged(const std::string& levelId, float progress);

  bool IsFromToday() const { return _data.LevelSetupDate == _time.TodayBinary(); }
  bool SelectActualPackage();
  void MoveTo(int sequence);
  void SaveData() { _provider.SetValue(Key, _data); }

  static constexpr const char* Key = "TodaysGoalsLevelsProvider.Data";
  core::IDataProvider& _provider;
  const core::IJsonProvider& _json;
  TodaysGoalsResourcesManager& _content;
  const TodaysGoalsTimeController& _time;
  const TodaysGoalsSegmentController& _segments;
  TodaysGoalsLevelsProviderData _data;
  std::vector<std::string> _levels;  // of the pack; none where it is not here
  bool _isInitialized = false;
};

}  // namespace todays_goals

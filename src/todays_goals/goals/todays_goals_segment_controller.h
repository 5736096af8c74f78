#pragma once
#include "todays_goals/content/todays_goals_resources_manager.h"
#include "todays_goals/goals/todays_goals_balance.h"
#include "todays_goals/goals/todays_goals_data_controller.h"

namespace todays_goals {

// The goals of a day, with the segment that the player was in when they were chosen: their targets
// are that one's until the day ends, whatever he rises to, and whatever is downloaded.
struct TodaysGoalsActualTasks {
  std::int64_t Date = 0;
  std::vector<TodaysGoalsTask> Tasks;
  TodaysGoalsSegment Segment;

  using Described = engine::Fields<&TodaysGoalsActualTasks::Date, &TodaysGoalsActualTasks::Tasks,
                                   &TodaysGoalsActualTasks::Segment>;
};

// Decides what the player is asked to do today. By how much he plays he is in a segment; in his
// first week he may rise or fall with every start, later at most once a week.
class TodaysGoalsSegmentController : public engine::Trackable {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    core::IDataProvider& Data;
    const core::IJsonProvider& Json;
    const TodaysGoalsSettings& Settings;
    TodaysGoalsTimeController& Time;
    TodaysGoalsDataController& Counts;
    TodaysGoalsResourcesManager& Content;
    const IGame& Game;
  };
  explicit TodaysGoalsSegmentController(const Services& services) : _services(services) {}

  engine::Event<> OnInitialized;          // the goals are known
  engine::Event<> OnDebugSegmentChanged;  // for tools that put the player into another segment

  void Initialize();
  bool IsInitialized() const { return _isInitialized; }

  const TodaysGoalsActualTasks& ActualGoals() const { return _actualGoals; }
  int TargetOf(const std::string& id) const { return _actualGoals.Segment.TargetOf(id); }
  int ActualSegmentIndex() const;  // 0 before there is one

  // When goals are shown: to players with so many won levels, so many days after their first one,
  // from an hour of the day on and for so many hours.
  int MinLevels() const { return Setting("tdg_min_levels"); }
  int MinDays() const { return Setting("tdg_min_days"); }
  int StartTime() const { return Setting("tdg_start_time"); }
  int AllottedTime() const { return Setting("tdg_allotted_time"); }
  int SecondsLeft() const;  // until the day's goals close

  // Chooses both anew, where that is due.
  void SyncActualSegment();
  void SyncActualTasks(TodaysGoalsActualTasks tasks);

 private:
  void LoadData();
  bool ReadContent();
  int Setting(const std::string& key) const;
  void SelectActualSegment();
  int SegmentForFirstWeek() const;
  int SegmentForLater() const;
  int SegmentFor(int levels, int days) const;
  void SelectActualGoals();
  TodaysGoalsTask AvailableInsteadOf(const TodaysGoalsTask& task) const;
  void SaveGoals();

  const Services _services;
  TodaysGoalsBalance _balance;
  TodaysGoalsTasks _tasks;
  TodaysGoalsSettingsModel _settings;
  TodaysGoalsActualTasks _actualGoals;
  bool _isInitialized = false;
};

}  // namespace todays_goals

#pragma once
#include "todays_goals/goals/todays_goals_levels_provider.h"
#include "todays_goals/goals/todays_goals_widget_model.h"

namespace todays_goals {

// Tells the card what to show, and when. There is nothing to see before both the goals and the
// secret levels are there, outside the hours of the day that the content names, and in silent mode.
class TodaysGoalsUiDataProvider : public engine::Trackable, public ITodaysGoalsUiDataProvider {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    const TodaysGoalsSettings& Settings;
    TodaysGoalsTimeController& Time;
    TodaysGoalsDataController& Counts;
    TodaysGoalsSegmentController& Segments;
    TodaysGoalsLevelsProvider& Levels;
    IGame& Game;
  };
  explicit TodaysGoalsUiDataProvider(const Services& services) : _services(services) {}

  engine::Event<TodaysGoalsWidgetState, bool> WidgetStateChanged;  // whether to animate it

  void Initialize();
  bool IsInitialized() const override { return _isInitialized; }
  TodaysGoalsWidgetModel& Data() override { return _data; }
  TodaysGoalsWidgetState State() const override { return _state; }
  TodaysGoalsWidgetState UpdateWidgetStateRequest(bool needShowAnimation) override;
  int EndTimeForGoals() const override;

  int SecretLevelsPerDayCount() const override { return _services.Game.SecretLevelsPerDayCount(); }
  int GetCompletedLevelForToday() const override;
  float GetProgressForToday() const override { return _services.Levels.GetActualLevelProgress(); }
  void OnPlayClick() override;

  // Now there are goals to reach, or else a secret level to solve.
  bool HasSomethingToDo() const {
    return IsVisible() && !_services.Levels.IsActualLevelCompleted();
  }
  bool IsLevelOpen() const { return _data.IsCompletedGoals; }
  bool IsTodayLevelStarted() const { return _services.Levels.IsTodayLevelStarted(); }
  void Rebuild();  // from what is stored, without animations

  // For tools: what goals may be about, and to let it happen.
  std::vector<std::string> DebugGoals() const {
    return _services.Game.GetClientGoalsForDebugMenu();
  }
  void OnAppStateSenderEventHandled(const std::string& id, int value) {
    _services.Game.OnEventHandled(id, value);
  }

 private:
  bool IsVisible() const;
  bool IsWidgetAvailable() const;
  void LoadData();
  void OnEventHandled(const std::string& id, int total);
  void SendAnalyticsOnShowEvents();
  void SendTaskCompleteEvents(const TodaysGoalsUiGoalModel* goal) const;

  const Services _services;
  TodaysGoalsWidgetModel _data;
  TodaysGoalsWidgetState _state = TodaysGoalsWidgetState::Hidden;
  bool _isInitialized = false;
};

}  // namespace todays_goals

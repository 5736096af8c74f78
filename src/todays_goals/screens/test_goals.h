/*
 * Implements the provider with plain fields that a test sets and reads, without clock or storage.
 * Change puts a state in place and raises DataChanged; Count moves one goal on and chooses the
 * state from the result. Clicks on play are only counted.
 */
#pragma once
#include <algorithm>

#include "todays_goals/goals/todays_goals_widget_model.h"

namespace todays_goals {

// Goals that a test plays.
struct TestGoals : ITodaysGoalsUiDataProvider {
  bool AreKnown = true;
  TodaysGoalsWidgetState Now = TodaysGoalsWidgetState::Goals;
  TodaysGoalsWidgetModel Model{.Goals = {Goal(3), Goal(90), Goal(1)}};
  float Progress = 0;
  int Plays = 0;

  static TodaysGoalsUiGoalModel Goal(int goal) {
    return {.Goal = goal, .LocalizationKey = "um_tg_any_lvls"};
  }
  void Change(TodaysGoalsWidgetState look) {
    Now = look;
    DataChanged.Raise();
  }
  // The goal is an index into Model.Goals and has to be in range. Value is not cut at the target,
  // so Count(0, 5) leaves 5 of 3.
  void Count(int goal, int value) {
    TodaysGoalsUiGoalModel& model = Model.Goals[std::size_t(goal)];
    model.Value = value;
    model.IsComplete = value >= model.Goal;
    model.IsNeedAnimation = Model.IsNeedAnimation = true;
    Model.IsCompletedGoals = std::ranges::all_of(Model.Goals, &TodaysGoalsUiGoalModel::IsComplete);
    Change(Model.IsCompletedGoals ? TodaysGoalsWidgetState::SecretLevel
                                  : TodaysGoalsWidgetState::Goals);
  }

  bool IsInitialized() const override { return AreKnown; }
  TodaysGoalsWidgetModel& Data() override { return Model; }
  TodaysGoalsWidgetState State() const override { return Now; }
  TodaysGoalsWidgetState UpdateWidgetStateRequest(bool) override { return Now; }
  int EndTimeForGoals() const override { return 20; }
  int SecretLevelsPerDayCount() const override { return 1; }
  int GetCompletedLevelForToday() const override { return 0; }
  float GetProgressForToday() const override { return Progress; }
  void OnPlayClick() override { ++Plays; }
};

}  // namespace todays_goals

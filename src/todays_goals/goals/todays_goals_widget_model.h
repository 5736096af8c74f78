#pragma once
#include <string>
#include <vector>

#include "engine/base/event.h"

namespace todays_goals {

enum class TodaysGoalsWidgetState { Hidden, Goals, SecretLevel, Completed };

// One of the day's goals, as the card shows it.
struct TodaysGoalsUiGoalModel {
  std::string Id;
  int PreviousValue = 0;  // shown last; the card keeps it
  int Value = 0;          // no more than Goal
  int Goal = 0;
  std::string LocalizationKey;
  bool IsNeedAnimation = false;  // the card has not shown the change yet, and says when it has
  bool IsAlt = false;            // in place of one that can't be reached today
  bool IsComplete = false;
};

struct TodaysGoalsWidgetModel {
  std::vector<TodaysGoalsUiGoalModel> Goals;
  bool IsCompletedGoals = false;
  bool IsNeedAnimation = false;
};

// All that the card of the goals asks.
class ITodaysGoalsUiDataProvider {
 public:
  virtual ~ITodaysGoalsUiDataProvider() = default;

  engine::Event<> DataChanged;
  engine::Event<> OnInitialized;  // once, when the goals are known

  virtual bool IsInitialized() const = 0;
  virtual TodaysGoalsWidgetModel& Data() = 0;
  virtual TodaysGoalsWidgetState State() const = 0;
  // Finds out what is to be shown now, and counts it as shown.
  virtual TodaysGoalsWidgetState UpdateWidgetStateRequest(bool needShowAnimation) = 0;
  virtual int EndTimeForGoals() const = 0;  // hours after the start of the day

  virtual int SecretLevelsPerDayCount() const = 0;
  virtual int GetCompletedLevelForToday() const = 0;
  virtual float GetProgressForToday() const = 0;  // of the secret level, 0 to 1
  virtual void OnPlayClick() = 0;                 // begins it, or goes on with it
};

}  // namespace todays_goals

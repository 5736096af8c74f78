/*
 * Feeds the card from a few described fields, without segments, counts or stored data. OnStart
 * turns the lists into the model, and each click reaches one more goal through ReachNext. When all
 * are reached the state becomes SecretLevel, and OnPlayClick turns it to Completed.
 */
#pragma once
#include "todays_goals/screens/todays_goals_widget_controller.h"

namespace todays_goals {

// A card to look at, with goals of its own. A tap on it reaches the next one.
class GoalsExample : public engine::Component,
                     public engine::PointerClickListener,
                     public ITodaysGoalsUiDataProvider {
 public:
  void OnStart() override;
  void OnPointerClick(engine::Pointer&) override { ReachNext(); }
  void ReachNext();
  TodaysGoalsWidgetController& Card() const { return *_card; }

  bool IsInitialized() const override { return true; }
  TodaysGoalsWidgetModel& Data() override { return _data; }
  TodaysGoalsWidgetState State() const override { return state; }
  TodaysGoalsWidgetState UpdateWidgetStateRequest(bool) override { return state; }
  // The countdown runs to midnight.
  int EndTimeForGoals() const override { return 24; }
  int SecretLevelsPerDayCount() const override { return levels; }
  // Rounded down: 3 levels give 1 solved, a single one gives 0.
  int GetCompletedLevelForToday() const override { return levels / 2; }
  float GetProgressForToday() const override { return progress; }
  void OnPlayClick() override { ChangeTo(TodaysGoalsWidgetState::Completed); }

 private:
  // The state is set first, so whoever asks while the event is raised gets the new one.
  void ChangeTo(TodaysGoalsWidgetState value) {
    state = value;
    DataChanged.Raise();
  }

  engine::Ref<TodaysGoalsWidgetController> _card;
  std::vector<std::string> goals;
  std::vector<int> values, targets;
  TodaysGoalsWidgetState state = TodaysGoalsWidgetState::Goals;
  int levels = 1;
  float progress = 0;
  TodaysGoalsWidgetModel _data;

 public:
  using Described =
      engine::Fields<&GoalsExample::_card, &GoalsExample::goals, &GoalsExample::values,
                     &GoalsExample::targets, &GoalsExample::state, &GoalsExample::levels,
                     &GoalsExample::progress>;
};
inline const bool GoalsExampleKnown = engine::Know<GoalsExample>();

}  // namespace todays_goals

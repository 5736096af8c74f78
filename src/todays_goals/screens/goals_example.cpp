/*
 * Fills a model from the described lists, hands itself to the card as its provider, and then
 * reaches one goal after another.
 */
#include "todays_goals/screens/goals_example.h"

#include <algorithm>

namespace todays_goals {

void GoalsExample::OnStart() {
  for (std::size_t i = 0; i < goals.size(); ++i)
    _data.Goals.push_back({.Id = goals[i],
                           .PreviousValue = values[i],
                           .Value = values[i],
                           .Goal = targets[i],
                           .LocalizationKey = "um_" + goals[i],
                           .IsComplete = values[i] >= targets[i]});
  // Before Init, which otherwise takes the provider of the project, and after the goals are
  // filled, since Show reads them.
  _card->SetProvider(*this);
  _card->Init();
  _card->Show();
  _card->Subscribe();
}

void GoalsExample::ReachNext() {
  const auto next = std::ranges::find(_data.Goals, false, &TodaysGoalsUiGoalModel::IsComplete);
  if (next == _data.Goals.end()) return;
  next->Value = next->Goal;
  // With the mark set, the card still plays the last goal though the state is already SecretLevel.
  next->IsComplete = next->IsNeedAnimation = true;
  _data.IsCompletedGoals = std::ranges::all_of(_data.Goals, &TodaysGoalsUiGoalModel::IsComplete);
  ChangeTo(_data.IsCompletedGoals ? TodaysGoalsWidgetState::SecretLevel
                                  : TodaysGoalsWidgetState::Goals);
}

}  // namespace todays_goals

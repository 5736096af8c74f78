#pragma once
#include "engine/ui/graphics/text.h"
#include "todays_goals/goals/todays_goals_widget_model.h"
#include "ui/controls/stitch_ring.h"

namespace todays_goals {

// One of the day's goals in the card: how far it is, and the thread to the next one.
class TodaysGoal : public engine::Component {
 public:
  // A goal that has moved on looks as before, until the change is shown.
  void Show(const TodaysGoalsUiGoalModel& goal);
  // How it moves on, from the start of a sequence.
  void AddChange(engine::Sequence& changes, const TodaysGoalsUiGoalModel& goal);

  engine::Text& Name() const { return *_name; }

 private:
  void ShowValue(int value, int goal);
  void ShowReached(bool isReached);

  engine::Ref<engine::Text> _name, _progress;
  engine::Ref<ui::StitchRing> _ring;
  engine::Ref<engine::Node> _checkMark, _thread;

 public:
  using Described = engine::Fields<&TodaysGoal::_name, &TodaysGoal::_progress, &TodaysGoal::_ring,
                                   &TodaysGoal::_checkMark, &TodaysGoal::_thread>;
};
inline const bool TodaysGoalKnown = engine::Know<TodaysGoal>();

}  // namespace todays_goals

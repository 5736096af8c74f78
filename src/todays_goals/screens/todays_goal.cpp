/*
 * Draws one goal: a count in a ring of stitches while it is open, a check mark and a thread once
 * it is reached. Show sets the look before a pending change, and AddChange adds the steps from
 * there to the caller's sequence, so Show comes first.
 */
#include "todays_goals/screens/todays_goal.h"

#include "ui/localization/localized.h"

namespace todays_goals {

using engine::Paint;

void TodaysGoal::Show(const TodaysGoalsUiGoalModel& goal) {
  _name->SetKey(goal.LocalizationKey);
  ShowReached(goal.IsComplete && !goal.IsNeedAnimation);
  ShowValue(goal.IsNeedAnimation ? goal.PreviousValue : goal.Value, goal.Goal);
}

void TodaysGoal::ShowValue(int value, int goal) {
  constexpr int MostStitches = 12;
  _progress->SetText(ui::Localized(value) + "/" + ui::Localized(goal));
  // Goal 3 has 3 stitches. Goal 90 has 12, and at 89 there are 89 * 12 / 90 = 11 sewn.
  const int all = std::clamp(goal, 1, MostStitches);
  // None is sewn for less than its part, and the last one only at the goal.
  _ring->SetCount(goal > 0 ? std::clamp(value, 0, goal) * all / goal : 0, all);
}

void TodaysGoal::ShowReached(bool isReached) {
  _name->SetPaint(Paint::Named(isReached ? "inkSoft" : "ink"));
  _progress->Owner().SetActive(!isReached);
  // A sequence stopped midway may have left another scale.
  _progress->Owner().SetScale(1);
  _ring->SetEnabled(!isReached);
  _checkMark->SetActive(isReached);
  _checkMark->SetScale(1);
  _thread->SetAnchors({0, 0}, {isReached ? 1.0f : 0.0f, 1});
  _thread->SetActive(isReached);
}

void TodaysGoal::AddChange(engine::Sequence& changes, const TodaysGoalsUiGoalModel& goal) {
  constexpr float Seconds = 0.3f;
  // Copied, since the goals may be made anew before this runs.
  changes.CallAt(0.5f, [this, value = goal.Value, goal = goal.Goal] { ShowValue(value, goal); });
  if (!goal.IsComplete) return;
  changes.Insert(1, ScaleTo(_progress->Owner(), 0, Seconds));
  changes.CallAt(1.3f, [this] {
    // Everything gets its final look, then ring, mark and thread go back to where the steps below
    // start.
    ShowReached(true);
    _ring->SetEnabled(true);  // until it is covered
    _checkMark->SetScale(0);
    _thread->SetAnchors({0, 0}, {0, 1});
  });
  changes.Insert(1.3f, ScaleTo(*_checkMark, 1, Seconds).From(engine::Vec2{0, 0}));
  changes.Insert(1.3f, AnchorMaxTo(*_thread, {1, 1}, Seconds).From(engine::Vec2{0, 1}));
  changes.CallAt(1.3f + Seconds, [this] { _ring->SetEnabled(false); });
}

}  // namespace todays_goals

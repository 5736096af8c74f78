/*
 * Looks for the first thing that would leave a day without a usable goal and names it; the cheap
 * checks of order and size come before the pass over tasks and segments.
 */
#include "todays_goals/goals/todays_goals_balance.h"

#include <algorithm>
#include <set>
#include <string_view>

namespace todays_goals {

std::string ProblemOf(const TodaysGoalsBalance& balance, const TodaysGoalsTasks& sequence) {
  constexpr std::size_t TasksOfAMonth = 93, Most = 1000;
  const auto& [segments] = balance;
  const auto& [tasks] = sequence;
  if (std::ranges::none_of(segments, &TodaysGoalsSegment::IsDefault)) return "no default segment";
  if (!std::ranges::is_sorted(segments, {}, &TodaysGoalsSegment::MinActivity))
    return "segments out of order";
  if (tasks.size() < TasksOfAMonth) return "days without goals";
  if (tasks.size() > Most || segments.size() > Most) return "too many goals";
  std::set<std::string_view> known;
  // Collected beforehand, since an alternative may stand later in the list.
  for (const TodaysGoalsTask& task : tasks) known.insert(task.Id);
  for (const TodaysGoalsTask& task : tasks) {
    // A missing target counts as 0, so it fails here, too.
    for (const TodaysGoalsSegment& segment : segments)
      if (segment.TargetOf(task.Id) < 1) return "no target for " + task.Id;
    for (const std::string& id : task.Alt)  // those are tasks, too, and so have a target
      if (!known.contains(id)) return "no task " + id;
  }
  return "";
}

}  // namespace todays_goals

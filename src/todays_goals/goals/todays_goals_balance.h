#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/base/fields.h"

namespace todays_goals {

// Players who win so many levels a day, and how much is asked of them, by the goals' ids.
struct TodaysGoalsSegment {
  std::map<std::string, int> Tasks;
  bool IsDefault = false;  // where everybody begins
  int MinActivity = 0;

  int TargetOf(const std::string& id) const {
    const auto found = Tasks.find(id);
    return found == Tasks.end() ? 0 : found->second;
  }
  using Described = engine::Fields<&TodaysGoalsSegment::Tasks, &TodaysGoalsSegment::IsDefault,
                                   &TodaysGoalsSegment::MinActivity>;
};

struct TodaysGoalsTask {
  std::string Id;
  bool HasAlt = false;
  std::vector<std::string> Alt;  // one of these, where it can't be reached on a day
  bool IsAlt = false;            // it is such a one

  using Described = engine::Fields<&TodaysGoalsTask::Id, &TodaysGoalsTask::HasAlt,
                                   &TodaysGoalsTask::Alt, &TodaysGoalsTask::IsAlt>;
};

struct TodaysGoalsBalance {
  std::vector<TodaysGoalsSegment> Segments;  // the busiest players last
  using Described = engine::Fields<&TodaysGoalsBalance::Segments>;
};
struct TodaysGoalsTasks {
  std::vector<TodaysGoalsTask> Tasks;  // three for each day of the month
  using Described = engine::Fields<&TodaysGoalsTasks::Tasks>;
};
struct TodaysGoalsSettingsModel {
  std::map<std::string, std::string> Content;
  using Described = engine::Fields<&TodaysGoalsSettingsModel::Content>;
};

// What is wrong with goals that were downloaded; empty when each day will have some.
std::string ProblemOf(const TodaysGoalsBalance& balance, const TodaysGoalsTasks& sequence);

}  // namespace todays_goals

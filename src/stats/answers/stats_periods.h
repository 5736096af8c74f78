#pragma once
#include <string>
#include <vector>

#include "stats/collector/stats_types.h"

namespace stats {

// Days of the calendar, both ends included.
struct StatsPeriod {
  engine::DateTime From, To;
  bool operator==(const StatsPeriod&) const = default;
};

// How the screens divide time.
struct StatsTimeManipulator {
  static constexpr int AllTime = -1;
  // 7, 30, 180, or AllTime.
  static int GetDays(StatsTimeFilter filter);
  // The days of a filter up to the last one, and as many before them. Not of all time.
  static StatsPeriod GetPeriod(StatsTimeFilter filter, const engine::DateTime& lastDay);
  static StatsPeriod GetPreviousPeriod(StatsTimeFilter filter, const engine::DateTime& lastDay);

  // A column of the chart for each day, month or year, the oldest first. The ends may lie outside
  // the filter's own days, never inside them.
  static std::vector<StatsPeriod> GetDatesForGraph(StatsTimeFilter filter,
                                                   const engine::DateTime& firstDay,
                                                   const engine::DateTime& lastDay,
                                                   bool isMoreThanYear);
  // The three values of a chart's axis, from the top, in one form: "02:05".
  static std::vector<std::string> ToTimeStrings(int top, int middle, int bottom);
};

}  // namespace stats

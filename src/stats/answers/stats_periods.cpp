/*
 * Works out which calendar days a time filter covers and how a chart splits them into columns.
 * Periods count back from a given last day, which is one of their days. GetDatesForGraph starts
 * from such a period, or from the first month of all time, and adds columns of days, months or
 * years.
 */
#include "stats/answers/stats_periods.h"

#include <algorithm>

#include "core/util/text_format.h"

namespace stats {

using engine::DateTime;

namespace {

DateTime FirstOfMonth(const DateTime& day) {
  return DateTime::FromParts(day.Year(), day.Month(), 1);
}
// Going through the first of the next month spares a table of lengths: for February 2024 it is 1
// March less one day, the 29th.
DateTime LastOfMonth(const DateTime& day) { return FirstOfMonth(day).AddMonths(1).AddDays(-1); }

}  // namespace

int StatsTimeManipulator::GetDays(StatsTimeFilter filter) {
  switch (filter) {
    case StatsTimeFilter::Last7:
      return 7;
    case StatsTimeFilter::Last30:
      return 30;
    case StatsTimeFilter::Last180:
      return 180;
    default:
      return AllTime;
  }
}

StatsPeriod StatsTimeManipulator::GetPeriod(StatsTimeFilter filter, const DateTime& lastDay) {
  // GetDays gives -1 for all time, which would put the start two days after the end.
  if (filter == StatsTimeFilter::AllTime) throw std::out_of_range("filter");
  return {lastDay.AddDays(1 - GetDays(filter)), lastDay};
}

StatsPeriod StatsTimeManipulator::GetPreviousPeriod(StatsTimeFilter filter,
                                                    const DateTime& lastDay) {
  // The period before ends on the day before this one starts, so the two neither overlap nor leave
  // a gap.
  return GetPeriod(filter, GetPeriod(filter, lastDay).From.AddDays(-1));
}

std::vector<StatsPeriod> StatsTimeManipulator::GetDatesForGraph(StatsTimeFilter filter,
                                                                const DateTime& firstDay,
                                                                const DateTime& lastDay,
                                                                bool isMoreThanYear) {
  std::vector<StatsPeriod> columns;
  const bool isAllTime = filter == StatsTimeFilter::AllTime;
  if (isAllTime && isMoreThanYear) {
    // Full years, so the first and last column reach beyond the days played.
    for (int year = firstDay.Year(); year <= lastDay.Year(); ++year)
      columns.push_back({DateTime::FromParts(year, 1, 1), DateTime::FromParts(year, 12, 31)});
    return columns;
  }
  // With a first day later than the last one, the smaller of the two still gives a start that the
  // loop accepts.
  const DateTime start =
      isAllTime ? FirstOfMonth(std::min(firstDay, lastDay)) : GetPeriod(filter, lastDay).From;
  const bool isByDays = filter == StatsTimeFilter::Last7 || filter == StatsTimeFilter::Last30;
  // The next column starts right after the last one ends. A start within a month therefore
  // shortens the first column alone.
  for (DateTime day = start; day <= lastDay; day = columns.back().To.AddDays(1))
    columns.push_back({day, isByDays ? day : LastOfMonth(day)});
  return columns;
}

std::vector<std::string> StatsTimeManipulator::ToTimeStrings(int top, int middle, int bottom) {
  std::vector<std::string> texts;
  // The longest value sets the form of all three: with 3,600 on top, 1,800 reads "00:30:00" and
  // not "30:00".
  const int longest = std::max({top, middle, bottom});
  for (const int seconds : {top, middle, bottom})
    texts.push_back(longest > 3599 ? core::Format("{0:00}:{1:00}:{2:00}", seconds / 3600,
                                                  seconds % 3600 / 60, seconds % 60)
                                   : core::Format("{0:00}:{1:00}", seconds / 60, seconds % 60));
  return texts;
}

}  // namespace stats

/*
 * Writes the letters of the last days, and writes them again when StatsDay tells of a new day.
 */
#include "stats/screens/shared/stats_week.h"

#include "stats/answers/stats_parameter_provider.h"
#include "stats/screens/shared/stats_day.h"

namespace stats {

void StatsWeek::OnCreate() { Owner().Add<StatsDay>().Changed.Add<&StatsWeek::ShowDays>(this); }

void StatsWeek::ShowDays() {
  const int last = static_cast<int>(_days.size()) - 1;
  // The last column is today: of seven, the first is six days back.
  for (int i = 0; i <= last; ++i)
    _days[i]->SetText(StatsTexts::GetDayOfWeekLocalized(StatsTime::Today().AddDays(i - last), 1));
}

}  // namespace stats

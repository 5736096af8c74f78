/*
 * Writes the figures of the statistics as text and works out when periods begin. KindOf gives a
 * figure its recipe: where the value is, how it is written, and whether and how it is compared.
 * WriteFigure puts both records through the same recipe, so a change is written just as the value
 * is. GetDates stands apart and depends only on the clock.
 */
#include "menus/statistics/statistics_figures.h"

#include <cmath>

#include "board/status_bar/timer_text.h"
#include "engine/base/clock.h"
#include "engine/base/math.h"
#include "ui/localization/localized.h"

namespace menus {
namespace {

using engine::DateTime;
using puzzle::StatisticsData;

using Writer = std::string (*)(double);
// The cast cuts off the fraction: 7.9 is written as 7.
std::string WriteNumber(double value) { return ui::Localized(static_cast<int>(value)); }
std::string WritePercent(double value) {
  return ui::Localized("statistics_percent", static_cast<int>(engine::RoundHalfEven(value * 100)));
}
// The sign is set apart from the time, so that -65 seconds become -01:05.
std::string WriteTime(double value) {
  return (value < 0 ? "-" : "") + board::TimerText(static_cast<float>(std::abs(value)));
}

// The defaults suit a plain count where more is better; KindOf states only what differs.
struct Kind {
  std::optional<double> (*Find)(const StatisticsData&);
  Writer Write = WriteNumber;
  bool IsLessBetter = false;
  bool IsCompared = true;
};

// With the member as a template argument, each field has a plain function of its own, which is
// what the pointer in Kind can hold.
template <auto Member>
std::optional<double> Find(const StatisticsData& data) {
  return data.*Member;
}
// Two times that look the same are the same.
template <auto Member>
std::optional<double> FindSeconds(const StatisticsData& data) {
  if (!(data.*Member)) return std::nullopt;
  return engine::RoundHalfEven(*(data.*Member));
}

Kind KindOf(StatisticsFigure figure) {
  using Data = StatisticsData;
  switch (figure) {
    using enum StatisticsFigure;
    case GamesStarted:
      return {Find<&Data::GamesStarted>};
    case GamesWon:
      return {Find<&Data::GamesWon>};
    case WinRate:
      return {Find<&Data::WinRate>, WritePercent};
    case WinsWithoutMistakes:
      return {Find<&Data::WinsWithNoMistakes>};
    case BestTime:
      return {FindSeconds<&Data::BestTime>, WriteTime, true};
    case AverageTime:
      return {FindSeconds<&Data::AverageTime>, WriteTime, true};
    case BestScore:
      return {Find<&Data::BestScore>};
    case AverageScore:
      return {Find<&Data::AverageScore>};
    case WinStreak:
      return {.Find = Find<&Data::CurrentWinStreak>, .IsCompared = false};
    case BestWinStreak:
      return {Find<&Data::BestWinStreak>};
    case DaysStreak:
      return {.Find = Find<&Data::DaysStreak>, .IsCompared = false};
    case CupsWon:
      return {Find<&Data::CupsWon>};
  }
  // Each figure returns above, so only a number outside the enum gets here.
  throw std::out_of_range("there is no such figure");
}

}  // namespace

StatisticsText WriteFigure(StatisticsFigure figure, const std::optional<StatisticsData>& current,
                           const std::optional<StatisticsData>& previous) {
  const Kind kind = KindOf(figure);
  const std::optional<double> now = current ? kind.Find(*current) : std::nullopt;
  if (!now) return {};
  StatisticsText text{.Value = kind.Write(*now)};
  const std::optional<double> before =
      kind.IsCompared && previous ? kind.Find(*previous) : std::nullopt;
  if (!before) return text;
  std::string change = kind.Write(*now - *before);
  // Compared as text, after rounding: a win rate up by 0.004 is written like 0, and gets neither a
  // change nor an arrow.
  if (change == kind.Write(0)) return text;  // too little to be seen
  text.Change = std::move(change);
  // An average time of 245 after 310 is not greater, but less is better here, so the two differ
  // and the state is Better. Equal values have already returned.
  text.State = (*now > *before) != kind.IsLessBetter ? DynamicsState::Better : DynamicsState::Worse;
  return text;
}

PeriodDates GetDates(StatisticsPeriod period) {
  const DateTime today = engine::Clock::Get().Now().Date();
  // Sunday is day 0, so (0 + 6) % 7 goes back six days to Monday; Monday itself goes back none.
  const DateTime monday = today.AddDays(-((today.DayOfWeek() + 6) % 7));
  const DateTime month = today.AddDays(1 - today.Day());
  // Counted from the first of the month, a day that every month has; from the 31st, a shorter
  // month would get in the way.
  const DateTime year = month.AddMonths(1 - today.Month());
  switch (period) {
    using enum StatisticsPeriod;
    case Today:
      return {today.AddDays(-1), today};
    case ThisWeek:
      return {monday.AddDays(-7), monday};
    case ThisMonth:
      return {month.AddMonths(-1), month};
    case ThisYear:
      return {year.AddMonths(-12), year};
    case AllTime:
      return {};
  }
  throw std::out_of_range("there is no such period");
}

}  // namespace menus

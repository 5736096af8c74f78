/*
 * Turns counted games into what a chart draws: columns with their values and texts, the names
 * below them, and a scale. BuildChart takes the periods from StatsTimeManipulator, asks
 * StatsQueries about each column and chosen difficulty, and lets Write make the texts. The scale
 * is set last, since it depends on the highest total of all columns. GetNormalized divides by that
 * Top, so it needs a finished chart.
 */
#include "stats/screens/detail/stats_chart_data.h"

#include <algorithm>
#include <cmath>

#include "ui/localization/localized.h"

namespace stats {

using engine::DateTime;
using ui::Localized;

namespace {

constexpr int Monday = 1;

// From the first to the last day of a month there are at most 30 days, so a column that spans more
// than 31 is a year.
bool IsYear(const StatsPeriod& column) { return column.To.SecondsSince(column.From) > 31 * 86'400; }

std::vector<StatsVerticalParams> Weeks(const std::vector<StatsPeriod>& days) {
  std::vector<StatsVerticalParams> weeks;
  for (const StatsPeriod& day : days) {
    const bool isMonday = day.From.DayOfWeek() == Monday;
    // A period that begins within a week gets a first block without text, as the number below a
    // block is that of its Monday.
    if (isMonday || weeks.empty())
      weeks.push_back({0, isMonday ? Localized(day.From.Day()) : "", false});
    ++weeks.back().Length;
  }
  return weeks;
}

void Write(StatsChartRowData& row, const StatsParameterProvider& metric) {
  const double total = row.Total();
  const bool isCount = metric.HasMultiSelectableGraph;
  // A count without data is written as 0; another metric has no value then, and a dash stands for
  // it.
  row.Value = row.HasData() || isCount ? metric.GetTextValue(total) : "–";
  // Shares run from 0 to 1: one win in three games gives 33 here, while Value has 33.33.
  row.Short = row.HasData() && metric.ValueType == ParameterValueType::Percent
                  ? StatsTexts::GetPercentLocalized(std::round(total * 100))
                  : row.Value;
  if (isCount) row.Unit = Localized(total == 1 ? "stats_units_games_1" : "stats_units_games");
}

void SetScale(StatsChartData& chart, ParameterValueType type) {
  double highest = 0;
  for (const auto& row : chart.Rows) highest = std::max(highest, row.Total());
  if (type == ParameterValueType::Percent) {
    // Top stays 1, the whole share. An inversed chart has its small shares at the top, so the
    // labels turn round as well.
    const std::array<int, 3> shares =
        chart.IsInversed ? std::array{1, 50, 100} : std::array{100, 50, 0};
    std::ranges::transform(shares, chart.Labels.begin(), StatsTexts::GetPercentLocalized);
  } else if (type == ParameterValueType::Time) {
    const int top = StatsChartAdapter::GetTopSeconds(static_cast<int>(highest / 1000));
    std::ranges::copy(StatsTimeManipulator::ToTimeStrings(top, top / 2, 0), chart.Labels.begin());
    // The rows hold milliseconds, the scale whole seconds: 500'000 gives 500 and then 600 at the
    // top. At least one second is kept, or GetNormalized would divide by zero where no time is
    // known.
    chart.Top = std::max(top, 1) * 1000.0;
  } else {
    const int top = StatsChartAdapter::GetTop(static_cast<int>(highest));
    chart.Labels = {Localized(top), Localized(top / 2), Localized(0)};
    chart.Top = top;
  }
}

}  // namespace

bool StatsChartRowData::HasData() const {
  return std::ranges::any_of(Data, [](const auto& value) { return value.has_value(); });
}
double StatsChartRowData::Total() const {
  double total = 0;
  for (const auto& value : Data) total += value.value_or(0);
  return total;
}

bool StatsChartData::HasData() const {
  return std::ranges::any_of(Rows, &StatsChartRowData::HasData);
}

std::vector<float> StatsChartData::GetNormalized(const StatsChartRowData& row) const {
  std::vector<float> ends;
  double sum = 0;
  for (const auto& value : row.Data) {
    // Each end includes the parts before it. With Top 10, the values none, 1 and 2 give 0, 0.1 and
    // 0.3; a difficulty not chosen repeats the end before it and has no height.
    sum += value.value_or(0) / Top;
    // A share of 0.2 stands at 0.8. Without the check for 0, a column without data would be drawn
    // at full height.
    const double height = IsInversed && sum > 0 ? 1 - sum : sum;
    ends.push_back(static_cast<float>(std::clamp(height, 0.0, 1.0)));
  }
  return ends;
}

int StatsChartAdapter::GetTop(int highest) {
  // A fifth is added as room, in 64 bits because highest * 12 can pass the range of int.
  const std::int64_t wanted = std::int64_t{highest} * 12 / 10;
  // The step grows until two digits are left: 850 gives 1020, step 100 and so 1100. Smaller values
  // go up to the next ten, and 0 still gives 10, so Top is not zero.
  std::int64_t step = 10;
  while (wanted >= 1000 && wanted / step > 99) step *= 10;
  return static_cast<int>(std::max<std::int64_t>((wanted + step - 1) / step * step, 10));
}

int StatsChartAdapter::GetTopSeconds(int highest) {
  const std::int64_t wanted = std::int64_t{highest} * 12 / 10;
  // Up to the next half minute: 26 gives 31 and so 60. 0 stays 0, which SetScale takes care of.
  return static_cast<int>((wanted + 29) / 30 * 30);
}

std::vector<StatsVerticalParams> StatsChartAdapter::GetVerticals(
    StatsTimeFilter period, const std::vector<StatsPeriod>& columns) {
  if (period == StatsTimeFilter::Last30) return Weeks(columns);
  std::vector<StatsVerticalParams> names;
  for (const StatsPeriod& column : columns)
    names.push_back(
        {1, period == StatsTimeFilter::Last7 ? StatsTexts::GetDayOfWeekLocalized(column.From, 1)
            : IsYear(column)                 ? std::to_string(column.From.Year())
                             : Localized("stats_month_1l_" + std::to_string(column.From.Month()))});
  return names;
}

std::string StatsChartAdapter::GetName(const StatsPeriod& column) {
  const std::string year = std::to_string(column.From.Year());
  // Comes before the comparison below, which is true of a year as well as of a month.
  if (IsYear(column)) return year;
  const std::string month = Localized("stats_month_3l_" + std::to_string(column.From.Month()));
  if (column.From != column.To) return month + " " + year;
  return Localized("stats_mask_weekday", StatsTexts::GetDayOfWeekLocalized(column.From, 3),
                   column.From.Day(), month);
}

StatsChartData StatsChartAdapter::BuildChart(const StatsManager& manager,
                                             const StatsChartQuestion& question,
                                             const DateTime& lastDay) {
  const auto& metric = StatsParameterProvider::Of(question.ItemType);
  const StatsQueries queries(manager);
  const auto columns = StatsTimeManipulator::GetDatesForGraph(
      question.Period, manager.FirstDay(), lastDay, manager.IsMoreThanTwelveMonths());
  StatsChartData chart{
      .Period = question.Period,
      .Verticals = GetVerticals(question.Period, columns),
      .IsInversed = metric.ValueType == ParameterValueType::Percent && !metric.IsMoreBetter};
  for (const StatsPeriod& days : columns) {
    StatsChartRowData& row = chart.Rows.emplace_back(days);
    for (const auto& difficulty : manager.Settings().AvailableDifficulties) {
      // Added before the check, so that an index in Data means the same difficulty in every row,
      // chosen or not.
      auto& value = row.Data.emplace_back();
      if (!std::ranges::count(question.Games.Difficulties, difficulty.Key)) continue;
      const ExportStatsItem item = queries.GetStatsForPeriod(
          days.From, days.To, {question.Games.GameType, {difficulty.Key}});
      value = metric.GetRawValue(item);
      // value is true here when it is present, even if it is 0.
      row.HasGames |= item.HasFinishedGames() || value;
      row.HasWins |= item.HasWonGames();
    }
    Write(row, metric);
  }
  SetScale(chart, metric.ValueType);
  return chart;
}

}  // namespace stats

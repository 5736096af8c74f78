#pragma once
#include <array>

#include "stats/answers/stats_parameter_provider.h"
#include "stats/answers/stats_periods.h"
#include "stats/answers/stats_queries.h"

namespace stats {

// One column: a day, a month or a year.
struct StatsChartRowData {
  StatsPeriod Days;
  std::vector<std::optional<double>> Data;  // for each difficulty; nothing for those not chosen
  bool HasGames = false, HasWins = false;
  std::string Value, Unit;  // of all of it, as it is written
  std::string Short;        // the value over the column: shares are whole there

  bool HasData() const;
  double Total() const;
};

// What stands below so many columns.
struct StatsVerticalParams {
  int Length = 1;
  std::string Text;
  bool IsCentered = true;
  bool operator==(const StatsVerticalParams&) const = default;
};

struct StatsChartQuestion {
  StatsItemType ItemType = StatsItemType::GamesWon;
  StatsTimeFilter Period = StatsTimeFilter::Last7;
  StatsGames Games;
};

// All that the chart shows of a metric. Parts of a column stand on each other.
struct StatsChartData {
  StatsTimeFilter Period = StatsTimeFilter::Last7;
  std::vector<StatsChartRowData> Rows = {};
  std::vector<StatsVerticalParams> Verticals = {};
  double Top = 1;                          // the value at the top line
  bool IsInversed = false;                 // the smaller a share, the higher its column
  std::array<std::string, 3> Labels = {};  // of the scale, from the top

  bool HasData() const;
  // Where the parts of a column end, from 0 to 1.
  std::vector<float> GetNormalized(const StatsChartRowData& row) const;
};

struct StatsChartAdapter {
  static StatsChartData BuildChart(const StatsManager& manager, const StatsChartQuestion& question,
                                   const engine::DateTime& lastDay);
  static std::vector<StatsVerticalParams> GetVerticals(StatsTimeFilter period,
                                                       const std::vector<StatsPeriod>& columns);
  // A round number with some room above the highest column.
  static int GetTop(int highest);
  static int GetTopSeconds(int highest);
  // "Sat 19 Dec", "Dec 2026", "2026".
  static std::string GetName(const StatsPeriod& column);
};

}  // namespace stats

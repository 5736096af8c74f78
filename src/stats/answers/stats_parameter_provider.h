#pragma once
#include <string>

#include "stats/collector/export_stats_item.h"

namespace stats {

enum class ParameterValueType { Int, Percent, Time };

// How a value stands to the one before it. "up" is always the better way, also for times.
enum class ProgressType { all, up, down, eq };

struct StatsProgress {
  ProgressType Type = ProgressType::all;
  std::string Text;  // the difference, as it is written
  float Ratio = 0;   // the smaller value to the larger one
  bool IsOne = false;
};

// One of the things that there are to know: how it is read, written and compared.
class StatsParameterProvider {
 public:
  static const StatsParameterProvider& Of(StatsItemType type);

  StatsItemType ItemType;
  ParameterValueType ValueType;
  const char* Key;  // of its texts: "stats_metrics_" + Key + "_title"
  bool HasDetailedScreen;
  bool HasMultiSelectableGraph;  // difficulties stand on each other
  bool IsMoreBetter;
  bool IsAbsoluteValue;  // periods make no difference
  // Nothing where there is none, which is not the same as 0. Times are milliseconds, shares 0 to 1.
  std::optional<double> (*GetRawValue)(const ExportStatsItem&);

  // "1,200", "66.67%", "3:52".
  std::string GetTextValue(const ExportStatsItem& item) const;
  std::string GetTextValue(double value) const;
  // What stands beside it in smaller letters; empty for most.
  std::string GetUnit(const ExportStatsItem& item) const;
  std::string GetTitle() const;
  // A sentence: "5 more than in the 7 days before". Days below 0 are all time.
  std::string GetDescription(const ExportStatsItem& current, const ExportStatsItem& previous,
                             int days) const;
  // The same without the number, for where that stands beside it.
  std::string GetShortDescription(const ExportStatsItem& current, const ExportStatsItem& previous,
                                  int days) const;

  StatsProgress GetProgress(const ExportStatsItem& current, const ExportStatsItem& previous) const;
  bool HasPairData(const ExportStatsItem& first, const ExportStatsItem& second) const {
    return GetRawValue(first) && GetRawValue(second);
  }

 private:
  double GetValue(const ExportStatsItem& item) const { return GetRawValue(item).value_or(0); }
  std::string TextOf(const std::string& ending) const;
  std::string GetAllTimeDescription(const ExportStatsItem& item) const;
};

// How the statistics write what they show.
struct StatsTexts {
  static std::string GetTimeLocalized(int seconds);
  static std::string GetPercentLocalized(double percent);
  static std::string GetPercentString(double percent);  // the number alone
  // "16 – 22 Dec", "22 Dec", "2024 – 2026".
  static std::string GetPeriodLocalized(const engine::DateTime& from, const engine::DateTime& to);
  static std::string GetYearsLocalized(int from, int to);
  static std::string GetDayOfWeekLocalized(const engine::DateTime& day, int letters);  // 1 or 3
};

}  // namespace stats

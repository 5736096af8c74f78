#pragma once
#include "stats/answers/stats_parameter_provider.h"
#include "stats/answers/stats_queries.h"

namespace stats {

// What a page of the statistics says of a metric.
struct StatsOverallFigure {
  StatsItemType Metric = StatsItemType::GamesStarted;
  std::string Value, Description;
  StatsProgress Progress = {};
  std::optional<int> Dif = {};  // the one difficulty that it speaks of

  bool HasArrow() const {
    return Progress.Type == ProgressType::up || Progress.Type == ProgressType::down;
  }
};

struct StatsOverallFigures {
  StatsSection Section = StatsSection::games;
  std::vector<StatsOverallFigure> Items;
};

// A page: one kind of games, in one period.
struct StatsOverallContent {
  ExportStatsItem Current;
  std::vector<StatsOverallFigures> Sections;  // none where no game was ended
  int Rating = 0;                             // in percent; 0 where there is none

  StatsOverallContent(const StatsManager& manager, const StatsOverallTabConfiguration& tab,
                      StatsTimeFilter period, const engine::DateTime& today);
};

}  // namespace stats

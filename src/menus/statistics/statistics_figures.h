#pragma once
#include <optional>
#include <string>

#include "menus/contract/statistics_period.h"
#include "puzzle/save/i_statistics_provider.h"

namespace menus {

// What a panel of the statistics can tell.
enum class StatisticsFigure {
  GamesStarted,
  GamesWon,
  WinRate,
  WinsWithoutMistakes,
  BestTime,
  AverageTime,
  BestScore,
  AverageScore,
  WinStreak,
  BestWinStreak,
  DaysStreak,
  CupsWon
};

enum class DynamicsState { None, Better, Worse };

// As it is shown: the value, and how it has changed since the period before.
struct StatisticsText {
  std::string Value = "-";  // there is nothing to tell
  std::string Change;
  DynamicsState State = DynamicsState::None;
};

// Either record may be missing: nothing was played then.
StatisticsText WriteFigure(StatisticsFigure figure,
                           const std::optional<puzzle::StatisticsData>& current,
                           const std::optional<puzzle::StatisticsData>& previous);

// When a period and the one before it have begun; weeks begin on Monday. All time has no beginning.
struct PeriodDates {
  puzzle::IStatisticsProvider::Date Previous, Current;
};
PeriodDates GetDates(StatisticsPeriod period);

}  // namespace menus

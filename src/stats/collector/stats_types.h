/*
 * Lists the choices by which statistics are told apart: the figure, the span of time, the tab, the
 * section and the place of a tutorial.
 */
#pragma once
#include <stdexcept>

#include "stats/contract/client_event_game_finish.h"

namespace stats {

// What there is to know of a player's games.
enum class StatsItemType {
  GamesStarted,
  GamesWon,
  WinRate,
  BestTime,
  AverageTime,
  BestScore,
  AverageScore,
  CurrentWinStreak,
  BestWinStreak,
  DcCupsEarned,
  EventsAwardsEarned,
  ParticipatedEvents,
  Rating,
  GamesWonNoMistake,
  BestWinStreakNoMistake,
  ParticipatedTournaments,
  TournamentsTop5
};

enum class StatsTimeFilter { Last7, Last30, Last180, AllTime };
// From All to Events the numbers equal those of StatsGameType, -1 to 2; Tournaments, 3, has no
// counterpart there.
enum class StatsOverallTabType { All = -1, Classic, Dc, Events, Tournaments };
enum class StatsSection { games, time, scores, streaks, events, dc, tournaments, no_mistake };
enum class StatsTutorialPlacement { first_show, statistics_main, statistics_slave };

}  // namespace stats

#pragma once
#include <optional>
#include <vector>

#include "stats/collector/stats_types.h"

namespace stats {

// What the statistics say of some games: those of a period, or of all time. What is not known has
// no value; streaks, cups, awards and events are always those of all time.
struct ExportStatsItem {
  bool IsAllTime = false;
  engine::DateTime FirstDay, LastDay;
  int Difficulty = -1;

  int GamesStarted = 0;
  int GamesFinished = 0;
  std::optional<int> GamesWon;
  int GamesWonNoMistake = 0;
  std::optional<float> WinRate;  // 0 to 1
  std::optional<int> BestScore, AverageScore;
  std::optional<int> BestTimeMs, AverageTimeMs;
  std::optional<float> Rating;  // 0 to 1: so many of all players are as fast, by an estimate
  std::optional<int> BestWinStreak, BestWinStreakNoMistake, WinStreak;
  std::optional<int> DcCupsEarned, EventAwardsEarned, ParticipatedEvents;
  std::vector<int> TournamentsPositions;
  std::optional<int> ParticipatedTournaments;

  bool HasFinishedGames() const { return GamesFinished != 0; }
  bool HasWonGames() const { return GamesWon.value_or(0) > 0; }
};

}  // namespace stats

#pragma once
#include <string>
#include <vector>

#include "stats/collector/stats_types.h"

namespace stats {

enum class ActualizeSource : std::uint8_t { Local, Server };

// What is counted of games that belong together: those of a day, a difficulty, a kind of game.
// Which of the first fields are set depends on that. Averages are those of all won games.
struct StatsMemoryItem {
  std::uint32_t ActualizeDateUnixSeconds = 0;  // of the last change, in UTC
  stats::ActualizeSource ActualizeSource = stats::ActualizeSource::Local;
  std::uint32_t StartSummaryDate = 0;  // the day
  std::uint8_t GameType = 0;
  std::uint8_t Difficulty = 0;

  std::uint32_t GamesStarted = 0;
  std::uint32_t GamesFinished = 0;
  std::uint32_t GamesWon = 0;
  bool HasScore = false;
  std::uint32_t BestScore = 0;
  std::uint32_t AverageScore = 0;
  bool HasTime = false;
  std::uint32_t BestTimeMs = 0;
  std::uint32_t AverageTimeMs = 0;
  std::uint32_t GamesWonNoMistake = 0;

  std::uint32_t BestWinStreak = 0;
  std::uint32_t CurrentWinStreak = 0;
  std::uint32_t BestWinStreakNoMistake = 0;
  std::uint32_t CurrentWinStreakNoMistake = 0;

  bool operator==(const StatsMemoryItem&) const = default;
};

// The totals of all games. Streaks leave out the kinds of games that do not count for them.
struct StatsMemoryCollapsed {
  std::uint32_t ActualizeDateUnixSeconds = 0;
  stats::ActualizeSource ActualizeSource = stats::ActualizeSource::Local;
  std::uint32_t TotalWinsWithoutMistake = 0;
  std::uint32_t BestWinStreak = 0;
  std::uint32_t CurrentWinStreak = 0;
  std::uint32_t BestNoMistakeStreak = 0;
  std::uint32_t CurrentNoMistakeStreak = 0;
  std::uint32_t DcCupsWon = 0;
  std::uint32_t EventsAwardsEarned = 0;
  std::uint32_t EventsParticipated = 0;
  std::uint32_t GamesStarted = 0;
  std::uint32_t GamesFinished = 0;
  std::uint32_t GamesWon = 0;

  bool operator==(const StatsMemoryCollapsed&) const = default;
};

struct StatsDataEarnedDcCups {
  std::int32_t Year = 0, Month = 0;
  bool operator==(const StatsDataEarnedDcCups&) const = default;
};
struct StatsDataEarnedEventAwards {
  std::string EventId;
  std::int32_t AwardType = 0;
  std::string AwardId;
  bool operator==(const StatsDataEarnedEventAwards&) const = default;
};
struct StatsDataEarnedTournamentPosition {
  std::string TournamentId;
  std::int32_t Position = 0;
  bool operator==(const StatsDataEarnedTournamentPosition&) const = default;
};

// All that the statistics know. Each list has one record at most for what its name says.
struct StatsData {
  static constexpr std::int32_t DataVersion = 1;

  std::int32_t Version = 0;
  std::uint64_t ActualizeDateUnixSeconds = 0;
  std::vector<StatsMemoryItem> Data;                        // day, kind and difficulty
  std::vector<StatsMemoryItem> DataOverall;                 // kind and difficulty
  std::vector<StatsMemoryItem> DataOverallSharedDifficult;  // difficulty
  std::vector<StatsMemoryItem> DataOverallSharedMode;       // kind
  StatsMemoryCollapsed DataCollapsed;
  std::vector<std::string> ParticipatedEvents;
  std::vector<StatsDataEarnedDcCups> EarnedDcCups;
  std::vector<StatsDataEarnedEventAwards> EarnedEventAwards;
  std::int32_t FirstYear = 0, FirstMonth = 0, FirstDay = 0;  // of the first game
  std::vector<std::string> StackableAwardEvents;             // their awards have been counted
  std::vector<std::string> ParticipatedTournaments;
  std::vector<StatsDataEarnedTournamentPosition> EarnedTournamentPositions;

  bool operator==(const StatsData&) const = default;
};

}  // namespace stats

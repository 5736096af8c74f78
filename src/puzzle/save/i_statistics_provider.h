#pragma once
#include <map>
#include <optional>
#include <set>

#include "engine/base/date_time.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// How a player does at one difficulty, or (Undefined) at the levels of the days. What can't be told
// is left out.
struct StatisticsData {
  puzzle::LevelDifficulty LevelDifficulty = puzzle::LevelDifficulty::Undefined;
  int GamesStarted = 0;  // with those in progress
  int GamesWon = 0;
  std::optional<int> BestScore;
  std::optional<int> AverageScore;
  std::optional<float> WinRate;   // 0 to 1
  std::optional<float> BestTime;  // seconds
  std::optional<float> AverageTime;
  std::optional<int> CurrentWinStreak;
  std::optional<int> BestWinStreak;
  std::optional<int> DaysStreak;  // days in a row with a win, the last of them today or yesterday
  std::optional<int> WinsWithNoMistakes;
  std::optional<int> CupsWon;
};

// The player's statistics, counted anew at every call.
//
// A period includes its start and excludes its end; what is left out has no limit. Levels of events
// do not count, secret levels count only when they are won.
class IStatisticsProvider {
 public:
  using Date = std::optional<engine::DateTime>;
  using CompletedGames = std::map<LevelDifficulty, int>;
  virtual ~IStatisticsProvider() = default;

  // Nothing when nothing was played.
  virtual std::optional<StatisticsData> GetStatistics(GameMode mode, LevelDifficulty difficulty,
                                                      Date from = {}, Date to = {}) = 0;
  virtual std::optional<StatisticsData> GetDcStatistics(GameMode mode, Date from = {},
                                                        Date to = {}) = 0;

  // The same without streaks, wins without mistakes and what belongs to days: known at once,
  // however much was played.
  virtual std::optional<StatisticsData> GetTotals(GameMode mode, LevelDifficulty difficulty) {
    return GetStatistics(mode, difficulty);
  }
  virtual std::optional<StatisticsData> GetDcTotals(GameMode mode) { return GetDcStatistics(mode); }

  virtual void ClearStatistics(GameMode mode, LevelDifficulty difficulty) = 0;
  virtual void ClearDcStatistics(GameMode mode) = 0;

  // Wins of ordinary and secret levels in the last days (below 0: ever), by difficulty. An empty
  // filter lets all through. Without a database the output stays as it is.
  virtual void GetCompletedGames(CompletedGames& output, int lastNDays,
                                 const std::set<LevelDifficulty>& filter) = 0;

  virtual bool IsStatisticsExists(GameMode mode, LevelDifficulty difficulty, Date from = {},
                                  Date to = {}) = 0;
  virtual bool IsDcStatisticsExists(GameMode mode, Date from = {}, Date to = {}) = 0;
  virtual bool IsDbExists() = 0;
};

}  // namespace puzzle

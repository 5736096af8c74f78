#pragma once
#include <optional>
#include <string>
#include <variant>

#include "engine/base/date_time.h"
#include "puzzle/contract/puzzle_types.h"

// Trends compare a win with the ones before: the win screen tells the player the best of them.
namespace stats {

enum class TrendDataType { None, Win, ScorePoints, Mistakes, GameTime, DcWin, StartGame };

// Something that a trend may count.
struct TrendRawData {
  TrendDataType DataType = TrendDataType::None;
  puzzle::GameType GameType = puzzle::GameType::Default;
  puzzle::GameMode GameMode = puzzle::GameMode::Classic;
  puzzle::LevelDifficulty Difficulty = puzzle::LevelDifficulty::Undefined;
  std::variant<bool, int, float, engine::DateTime> Value;
  std::optional<engine::DateTime> Past = {};  // when, if the player knows of it already
};

using TrendParameter = std::variant<std::string, int, float>;

enum class TrendType {
  None = 0,
  WinRateImprove = 10,
  WeeklyWinRate,
  WinStreak = 20,
  WinStreakRecord,
  WinGamesStage,
  WinGamesCount,
  WinGamesToday,
  TimeRecord = 30,
  AverageTime,
  ScoreRecord = 40,
  AverageScore,
  WinStreakWithoutMistakes = 50,
  MistakelessGames,
  DaysStreak = 60,
  UsersBeaten = 70,
  Mock1 = 9990,  // for trying out what shows a trend
  Mock2
};

// What there is to say of a win.
struct TrendDataModel {
  stats::TrendType TrendType = stats::TrendType::None;
  std::string AnalyticsId;
  std::string Description;  // a sentence in the player's language, with tags
  stats::TrendParameter TrendParameter = 0;
};

// Hears what trends may count. This class itself forgets it.
class ITrendEventObserver {
 public:
  virtual ~ITrendEventObserver() = default;
  virtual void OnEvent(const TrendRawData&) {}
};

// Chooses what there is to say. This class itself has nothing.
class ITrendsProviderComposite {
 public:
  virtual ~ITrendsProviderComposite() = default;
  virtual std::optional<TrendDataModel> TryGetCurrentTrend(puzzle::GameType, puzzle::GameMode,
                                                           puzzle::LevelDifficulty) {
    return std::nullopt;
  }
  // The player has seen it: the next win has something else to say.
  virtual void SetLastSelectedTrend(puzzle::GameType, puzzle::GameMode, puzzle::LevelDifficulty,
                                    TrendType) {}
};

}  // namespace stats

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
};

using TrendParameter = std::variant<std::string, int, float>;

// What there is to say of a win.
struct TrendDataModel {
  std::string AnalyticsId;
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
};

}  // namespace stats

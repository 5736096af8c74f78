#pragma once
#include "stats/answers/stats_queries.h"

namespace stats {

// What the win screen says of a game.
struct StatsTrendFound {
  StatsTrend Trend = StatsTrend::none;
  std::string Message;  // a sentence with tags
  std::string Rating;   // its value, for events
  std::string LevelId;
  int Difficulty = 0;
};

// Compares every won game with those before it, and finds one thing to say; another one than last
// time. Most of what it looks at is in the statistics.
class StatsTrends : public engine::Trackable {
 public:
  StatsTrends(StatsManager& manager, core::IDataProvider& dataProvider);

  // Of the last win.
  const std::optional<StatsTrendFound>& GetTrend() const { return _found; }

 private:
  void ApplyEventToTrend(const ClientEventGameFinish& game);

  StatsManager& _manager;
  core::IDataProvider& _dataProvider;
  std::optional<StatsTrendFound> _found;
};

}  // namespace stats

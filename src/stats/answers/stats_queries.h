#pragma once
#include <utility>

#include "stats/collector/export_stats_item.h"
#include "stats/record/stats_manager.h"

namespace stats {

// Which games are meant. A list of difficulties with AllDifficulties in it means all.
struct StatsGames {
  static constexpr int AllDifficulties = -1;

  StatsGameType GameType = StatsGameType::All;
  std::vector<int> Difficulties{AllDifficulties};

  bool Include(const StatsMemoryItem& record) const;
};

// Answers what the screens and the trends ask of the statistics. Nothing changes by asking.
class StatsQueries {
 public:
  explicit StatsQueries(const StatsManager& manager) : _manager(manager), _data(manager.Data()) {}

  // Both days belong to the period.
  ExportStatsItem GetStatsForPeriod(const engine::DateTime& firstDay,
                                    const engine::DateTime& lastDay,
                                    const StatsGames& games = {}) const;
  ExportStatsItem GetStatsForOverall(const StatsGames& games = {}) const;
  ExportStatsItem GetStatsForDay(const engine::DateTime& day, const StatsGames& games = {}) const {
    return GetStatsForPeriod(day, day, games);
  }

  // The record of a day, and those of all time; an empty one where nothing was played.
  StatsMemoryItem GetStatsDayItemByFilters(StatsGameType gameType, int difficulty,
                                           const engine::DateTime& date) const;
  StatsMemoryItem GetStatsMemoryOverallByFilters(StatsGameType gameType, int difficulty) const;
  StatsMemoryItem GetStatsMemoryOverallSharedDifficulty(int difficulty) const;
  StatsMemoryItem GetStatsMemoryOverallSharedMode(StatsGameType mode) const;
  const StatsMemoryCollapsed& GetStatsMemoryOverallCollapsed() const { return _data.DataCollapsed; }

  bool HasAnyFinishedLevel(StatsGameType gameType) const;
  // Those that are offered, or all.
  std::vector<StatsGameType> GetGameTypes(bool all = false) const;
  std::vector<StatsOverallTabConfiguration> GetConfigurations() const;
  bool IsSectionAvailable(StatsSection section, const ExportStatsItem& item) const;

  // So many percent of the players are as fast, by an estimate; 0 where nothing is known.
  int GetRating(int ms, int difficulty) const;
  // The difficulty at which the player is best by that, and the percents. Nothing where he has won
  // nothing. Days below 0 are all time.
  std::optional<std::pair<int, int>> GetBestRating(int days, StatsGameType gameType) const;

 private:
  std::vector<std::pair<int, int>> GetStatsAvgTimes(int days, StatsGameType gameType) const;
  void AddShared(ExportStatsItem& item, StatsGameType gameType) const;

  const StatsManager& _manager;
  const StatsData& _data;
};

}  // namespace stats

/*
 * Reads and clears statistics through a database provider that it borrows, holding no other state
 * of its own. Ordinary levels are looked up by mode and difficulty, the Dc ones by mode alone. The
 * dates narrow a query to a period, and a default one leaves its side open. Statistics come back
 * as an optional, so a caller can tell missing data from zeros.
 */
#pragma once
#include "puzzle/save/db_provider.h"
#include "puzzle/save/i_statistics_provider.h"

namespace puzzle {

// Answers from the save database.
class StatisticsProvider : public IStatisticsProvider {
 public:
  explicit StatisticsProvider(DbProvider& dbProvider) : _dbProvider(dbProvider) {}

  std::optional<StatisticsData> GetStatistics(GameMode mode, LevelDifficulty difficulty,
                                              Date from = {}, Date to = {}) override;
  std::optional<StatisticsData> GetDcStatistics(GameMode mode, Date from = {},
                                                Date to = {}) override;
  std::optional<StatisticsData> GetTotals(GameMode mode, LevelDifficulty difficulty) override;
  std::optional<StatisticsData> GetDcTotals(GameMode mode) override;
  void ClearStatistics(GameMode mode, LevelDifficulty difficulty) override;
  void ClearDcStatistics(GameMode mode) override;
  void GetCompletedGames(CompletedGames& output, int lastNDays,
                         const std::set<LevelDifficulty>& filter) override;
  bool IsStatisticsExists(GameMode mode, LevelDifficulty difficulty, Date from = {},
                          Date to = {}) override;
  bool IsDcStatisticsExists(GameMode mode, Date from = {}, Date to = {}) override;
  bool IsDbExists() override;

 private:
  // Not owned: the provider must outlive this object.
  DbProvider& _dbProvider;
};

}  // namespace puzzle

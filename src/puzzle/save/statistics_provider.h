#pragma once
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "puzzle/save/db_provider.h"
#include "puzzle/save/i_statistics_provider.h"

namespace puzzle {

// Answers from the save database, and adds a cup to it for every month that was completed.
class StatisticsProvider : public IStatisticsProvider, public engine::Trackable {
 public:
  explicit StatisticsProvider(DbProvider& dbProvider) : _dbProvider(dbProvider) {}
  // From now on it hears of completed months.
  void Initialize(daily_challenge::ISudokuDcController& dcController);

  std::optional<StatisticsData> GetStatistics(GameMode mode, LevelDifficulty difficulty,
                                              Date from = {}, Date to = {}) override;
  std::optional<StatisticsData> GetDcStatistics(GameMode mode, Date from = {},
                                                Date to = {}) override;
  void ClearStatistics(GameMode mode, LevelDifficulty difficulty) override;
  void ClearDcStatistics(GameMode mode) override;
  void GetCompletedGames(CompletedGames& output, int lastNDays,
                         const std::set<LevelDifficulty>& filter) override;
  bool IsStatisticsExists(GameMode mode, LevelDifficulty difficulty, Date from = {},
                          Date to = {}) override;
  bool IsDcStatisticsExists(GameMode mode, Date from = {}, Date to = {}) override;
  bool IsDbExists() override;

 private:
  void DcControllerOnMonthCompleted(const engine::DateTime& date);

  DbProvider& _dbProvider;
};

}  // namespace puzzle

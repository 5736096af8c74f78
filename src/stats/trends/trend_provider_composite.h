#pragma once
#include "puzzle/save/game_reader.h"
#include "stats/trends/trend_providers.h"

namespace stats {

// Feeds all trends, and chooses what is said of a win: the first in order of importance that has
// something to say, and that the player has not just seen.
class TrendProviderComposite : public ITrendsProviderComposite,
                               public ITrendEventObserver,
                               public puzzle::IGameReader {
 public:
  TrendProviderComposite(core::IDataProvider& dataProvider,
                         puzzle::IStatisticsProvider& statisticsProvider,
                         const ui::LocalizationController& localizationController,
                         const TrendsSettings& settings, const DateProvider& dates = RealDates);

  void OnEvent(const TrendRawData& event) override;
  const char* Name() const override { return "trends"; }
  bool HasCounted() const override { return _dataProvider.HasKey("trends_win_streak"); }
  void Take(const std::vector<puzzle::GameRecord>& games, bool isNow) override;
  bool BeginAnew() override {
    ClearData();
    return true;
  }
  // Until the next level begins the answer stays the same, whatever level is asked about.
  std::optional<TrendDataModel> TryGetCurrentTrend(puzzle::GameType gameType,
                                                   puzzle::GameMode gameMode,
                                                   puzzle::LevelDifficulty difficulty) override;
  void SetLastSelectedTrend(puzzle::GameType gameType, puzzle::GameMode gameMode,
                            puzzle::LevelDifficulty difficulty, TrendType trendType) override;

  // All that there is to say, but what was said last time.
  std::vector<TrendDataModel> GetAllTrends(puzzle::GameType gameType, puzzle::GameMode gameMode,
                                           puzzle::LevelDifficulty difficulty);
  // All that was counted begins anew.
  void ClearData();

 private:
  TrendType GetLastTrendType(puzzle::GameType gameType, puzzle::GameMode gameMode,
                             puzzle::LevelDifficulty difficulty) const;
  std::optional<TrendDataModel> Ask(TrendType type, const TrendRawData& level);

  core::IDataProvider& _dataProvider;
  TrendStatistics _statistics;
  TrendProviders _trendProviders;
  std::optional<TrendDataModel> _trendDataModelCached;
};

}  // namespace stats

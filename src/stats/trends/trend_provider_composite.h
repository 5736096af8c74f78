#pragma once
#include "stats/trends/trend_providers.h"

namespace stats {

// Feeds all trends, and chooses what is said of a win: the first in order of importance that has
// something to say, and that the player has not just seen.
class TrendProviderComposite : public ITrendsProviderComposite, public ITrendEventObserver {
 public:
  TrendProviderComposite(core::IDataProvider& dataProvider,
                         puzzle::IStatisticsProvider& statisticsProvider,
                         const ui::LocalizationController& localizationController,
                         const TrendsSettings& settings, const DateProvider& dates = RealDates);

  void OnEvent(const TrendRawData& event) override;
  // Until the next level begins the answer stays the same, whatever level is asked about.
  std::optional<TrendDataModel> TryGetCurrentTrend(puzzle::GameType gameType,
                                                   puzzle::GameMode gameMode,
                                                   puzzle::LevelDifficulty difficulty) override;
  void SetLastSelectedTrend(puzzle::GameType gameType, puzzle::GameMode gameMode,
                            puzzle::LevelDifficulty difficulty, TrendType trendType) override;

 private:
  core::IDataProvider& _dataProvider;
  TrendStatistics _statistics;
  TrendProviders _trendProviders;
  std::optional<TrendDataModel> _trendDataModelCached;
};

}  // namespace stats

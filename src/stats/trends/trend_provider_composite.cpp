#include "stats/trends/trend_provider_composite.h"

#include <span>

#include "engine/base/log.h"

namespace stats {
namespace {

using puzzle::GameMode;
using puzzle::GameType;
using puzzle::LevelDifficulty;

// What is told first.
std::span<const TrendType> Priorities(GameType type) {
  using enum TrendType;
  static constexpr TrendType ordinary[] = {TimeRecord,
                                           ScoreRecord,
                                           WinGamesStage,
                                           WinRateImprove,
                                           UsersBeaten,
                                           WinStreakRecord,
                                           WeeklyWinRate,
                                           WinGamesToday,
                                           AverageTime,
                                           AverageScore,
                                           WinStreakWithoutMistakes,
                                           MistakelessGames,
                                           WinStreak,
                                           WinGamesCount};
  static constexpr TrendType daily[] = {TimeRecord,       WinGamesStage,   DaysStreak,
                                        WinRateImprove,   WinStreakRecord, WinGamesToday,
                                        WeeklyWinRate,    AverageTime,     WinStreakWithoutMistakes,
                                        MistakelessGames, WinStreak,       WinGamesCount};
  if (type == GameType::Default) return ordinary;
  if (type == GameType::DailyChallenge) return daily;
  return {};
}

// Daily challenges share one memory.
std::string GetLastTrendKey(GameType type, GameMode mode, LevelDifficulty difficulty) {
  std::string key = "last_trend_key_" + engine::EnumName(type);
  if (type != GameType::DailyChallenge)
    key += "_" + engine::EnumName(mode) + "_" + engine::EnumName(difficulty);
  return key;
}

}  // namespace

TrendProviderComposite::TrendProviderComposite(
    core::IDataProvider& dataProvider, puzzle::IStatisticsProvider& statisticsProvider,
    const ui::LocalizationController& localizationController, const TrendsSettings& settings)
    : _dataProvider(dataProvider),
      _statistics(statisticsProvider),
      _trendProviders(
          MakeTrendProviders({dataProvider, _statistics, localizationController, settings})) {}

// A trend that fails costs the player a sentence, not the win.
void TrendProviderComposite::OnEvent(const TrendRawData& event) {
  if (event.DataType == TrendDataType::StartGame) _trendDataModelCached.reset();
  if (event.DataType == TrendDataType::Win) _statistics.Forget();
  for (const auto& [type, provider] : _trendProviders)
    engine::Guard(engine::EnumName(type), [&] { provider->OnEvent(event); });
}

std::optional<TrendDataModel> TrendProviderComposite::TryGetCurrentTrend(
    GameType gameType, GameMode gameMode, LevelDifficulty difficulty) {
  if (_trendDataModelCached) return _trendDataModelCached;
  const std::string lastKey = GetLastTrendKey(gameType, gameMode, difficulty);
  const auto last = _dataProvider.GetValue(lastKey, TrendType::None);
  for (const TrendType type : Priorities(gameType)) {
    TrendProvider& provider = *_trendProviders.at(type);
    if (type == last && !provider.RepeatableTrend()) continue;
    engine::Guard(engine::EnumName(type), [&] {
      _trendDataModelCached =
          provider.TryGetCurrentTrend({TrendDataType::None, gameType, gameMode, difficulty, false});
    });
    if (_trendDataModelCached) break;
  }
  return _trendDataModelCached;
}

void TrendProviderComposite::SetLastSelectedTrend(GameType gameType, GameMode gameMode,
                                                  LevelDifficulty difficulty, TrendType trendType) {
  _dataProvider.SetValue(GetLastTrendKey(gameType, gameMode, difficulty), trendType);
}

}  // namespace stats

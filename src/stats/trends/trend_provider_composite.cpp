/*
 * Passes game events to the trend rules and picks one sentence to show after a win. Take turns
 * finished games into a series of events, and OnEvent gives each to all rules, which count and may
 * prepare a sentence. TryGetCurrentTrend then asks the rules in a fixed order and keeps the first
 * answer until a StartGame event. The trend shown last is stored by SetLastSelectedTrend and is
 * passed over next time, unless its rule allows repeats.
 */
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
  // Static, because the returned span only points at the array. WinGamesCount stands last and is
  // repeatable, so it can serve when the others are silent.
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
  // Leaves out the score trends and UsersBeaten, and adds DaysStreak, which counts daily
  // challenges.
  static constexpr TrendType daily[] = {TimeRecord,       WinGamesStage,   DaysStreak,
                                        WinRateImprove,   WinStreakRecord, WinGamesToday,
                                        WeeklyWinRate,    AverageTime,     WinStreakWithoutMistakes,
                                        MistakelessGames, WinStreak,       WinGamesCount};
  if (type == GameType::Default) return ordinary;
  if (type == GameType::DailyChallenge) return daily;
  // An empty list: for other types no trend is found.
  return {};
}

}  // namespace

// The rules keep a reference to _statistics, so it must stay declared before _trendProviders in
// the class to be built first and destroyed last.
TrendProviderComposite::TrendProviderComposite(
    core::IDataProvider& dataProvider, puzzle::IStatisticsProvider& statisticsProvider,
    const ui::LocalizationController& localizationController, const TrendsSettings& settings,
    const DateProvider& dates)
    : _dataProvider(dataProvider),
      _statistics(statisticsProvider),
      _trendProviders(MakeTrendProviders(
          {dataProvider, _statistics, localizationController, settings, dates})) {}

// A trend that fails costs the player a sentence, not the win.
void TrendProviderComposite::OnEvent(const TrendRawData& event) {
  if (event.DataType == TrendDataType::StartGame) _trendDataModelCached.reset();
  // Comes before the loop, so that rules handling this event read fresh totals. Replayed games
  // keep the cache, which spares a new read for every old game.
  if (event.DataType == TrendDataType::Win && !event.Past) _statistics.Forget();
  for (const auto& [type, provider] : _trendProviders)
    engine::Guard(engine::EnumName(type), [&] { provider->OnEvent(event); });
}

// For trends a secret level is an ordinary one.
void TrendProviderComposite::Take(const std::vector<puzzle::GameRecord>& games, bool isNow) {
  using enum puzzle::GameRecord::Event;
  for (const puzzle::GameRecord& game : games) {
    TrendRawData event{TrendDataType::Win, game.Type, game.Mode, game.Difficulty, false};
    // Past makes the rules count the game on its own day and keeps Say silent.
    if (!isNow) event.Past = game.Time;
    // Reuses one event, so the game's type, mode and Past hold for each call, and only the kind
    // and the value change.
    const auto tell = [&](TrendDataType type, decltype(TrendRawData::Value) value) {
      event.DataType = type;
      event.Value = std::move(value);
      OnEvent(event);
    };
    if (game.What == Lost || game.What == Left) tell(TrendDataType::Win, false);
    if (game.What != Won) continue;
    if (game.Type == GameType::DailyChallenge) tell(TrendDataType::DcWin, game.Day);
    if (game.Type == GameType::SecretLevel) event.GameType = GameType::Default;
    // Win goes ahead of score and time because it clears the cached totals that the average rules
    // read on those events.
    tell(TrendDataType::Win, true);
    tell(TrendDataType::ScorePoints, game.Score);
    tell(TrendDataType::Mistakes, game.Mistakes);
    tell(TrendDataType::GameTime, game.TimePlayed);
  }
}

std::string TrendProviderComposite::GetLastTrendKey(GameType type, GameMode mode,
                                                    LevelDifficulty difficulty) {
  std::string key = "last_trend_key_" + engine::EnumName(type);
  // Daily challenges share one key for all modes and difficulties.
  if (type != GameType::DailyChallenge)
    key += "_" + engine::EnumName(mode) + "_" + engine::EnumName(difficulty);
  return key;
}

TrendType TrendProviderComposite::GetLastTrendType(GameType gameType, GameMode gameMode,
                                                   LevelDifficulty difficulty) const {
  // None is in no priority list, so with nothing stored no trend is skipped.
  return _dataProvider.GetValue(GetLastTrendKey(gameType, gameMode, difficulty), TrendType::None);
}

std::optional<TrendDataModel> TrendProviderComposite::Ask(TrendType type,
                                                          const TrendRawData& level) {
  std::optional<TrendDataModel> trend;
  // If the rule throws, trend stays empty, which callers take as nothing to say, and the next rule
  // gets its turn.
  engine::Guard(engine::EnumName(type),
                [&] { trend = _trendProviders.at(type)->TryGetCurrentTrend(level); });
  return trend;
}

std::optional<TrendDataModel> TrendProviderComposite::TryGetCurrentTrend(
    GameType gameType, GameMode gameMode, LevelDifficulty difficulty) {
  // Only a found trend is kept. After an empty answer the next call asks all rules again.
  if (_trendDataModelCached) return _trendDataModelCached;
  const TrendType last = GetLastTrendType(gameType, gameMode, difficulty);
  for (const TrendType type : Priorities(gameType)) {
    if (type == last && !_trendProviders.at(type)->RepeatableTrend()) continue;
    _trendDataModelCached = Ask(type, {TrendDataType::None, gameType, gameMode, difficulty, false});
    if (_trendDataModelCached) break;
  }
  return _trendDataModelCached;
}

std::vector<TrendDataModel> TrendProviderComposite::GetAllTrends(GameType gameType,
                                                                 GameMode gameMode,
                                                                 LevelDifficulty difficulty) {
  const TrendType last = GetLastTrendType(gameType, gameMode, difficulty);
  std::vector<TrendDataModel> trends;
  // Unlike TryGetCurrentTrend, this leaves out the last trend even if it is repeatable, and
  // neither reads nor sets the cached answer.
  for (const TrendType type : Priorities(gameType))
    if (type != last)
      if (auto trend = Ask(type, {TrendDataType::None, gameType, gameMode, difficulty, false}))
        trends.push_back(std::move(*trend));
  return trends;
}

void TrendProviderComposite::ClearData() {
  for (const auto& [type, provider] : _trendProviders) provider->ClearData();
  for (const auto type : engine::EnumValues<GameType>())
    for (const auto mode : engine::EnumValues<GameMode>())
      for (const auto difficulty : engine::EnumValues<LevelDifficulty>())
        _dataProvider.Delete(GetLastTrendKey(type, mode, difficulty));
}

void TrendProviderComposite::SetLastSelectedTrend(GameType gameType, GameMode gameMode,
                                                  LevelDifficulty difficulty, TrendType trendType) {
  // Does not touch the cached answer, so the trend on show stays the same until the next game and
  // is skipped only after that.
  _dataProvider.SetValue(GetLastTrendKey(gameType, gameMode, difficulty), trendType);
}

}  // namespace stats

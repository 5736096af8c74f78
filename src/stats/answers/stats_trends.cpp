/*
 * Picks one sentence to tell the player after a won game. The handler at the end takes the list of
 * trends set for the game's kind and asks a Win, built for that game, about them in order until
 * one has an answer. The figures it compares with must not contain the game yet, since Win adds 1
 * for it wherever it counts. The answer stays until the next win, and its trend is remembered
 * through the manager so that the next win skips it.
 */
#include "stats/answers/stats_trends.h"

#include <algorithm>
#include <cmath>
#include <set>

#include "engine/base/log.h"
#include "engine/base/math.h"
#include "stats/answers/stats_parameter_provider.h"
#include "stats/record/stats_time.h"
#include "ui/localization/localized.h"

namespace stats {

namespace {

// The last rate that was told, by difficulty.
struct TrendDataWinRateAll {
  std::map<int, float> Percents;
  using Described = engine::Fields<&TrendDataWinRateAll::Percents>;
};
struct TrendDataWinRateAllTotal {
  float Percent = 0;
  using Described = engine::Fields<&TrendDataWinRateAllTotal::Percent>;
};

// A won game among those before it. Each trend looks whether it has something to say.
class Win {
 public:
  Win(const StatsManager& manager, core::IDataProvider& stored, const ClientEventGameFinish& game)
      : _manager(manager),
        _stored(stored),
        _game(game),
        _queries(manager),
        _own(_queries.GetStatsMemoryOverallSharedDifficulty(game.Difficulty)),
        _all(manager.Data().DataCollapsed) {}

  std::optional<StatsTrendFound> Find(StatsTrend trend);

 private:
  using Found = std::optional<StatsTrendFound>;

  std::uint32_t Time() const { return _game.GameTimeMs.value_or(0); }
  std::uint32_t Score() const { return _game.Score.value_or(0); }
  // The 1 on both sides is the present win: 3 won of 4 become 4 of 5, so 80. It also keeps the
  // divisor above 0 for a first game.
  static float WinRate(std::int64_t won, std::int64_t finished) {
    return static_cast<float>(won + 1) / static_cast<float>(finished + 1) * 100;
  }
  ExportStatsItem Day(int daysAgo) const {
    return _queries.GetStatsForDay(StatsTime::Today().AddDays(-daysAgo));
  }
  ExportStatsItem Week(int difficulty) const {
    const auto today = StatsTime::Today();
    return _queries.GetStatsForPeriod(today.AddDays(-6), today, {StatsGameType::All, {difficulty}});
  }

  template <class... Values>
  Found Say(const std::string& rating, const Values&... values) const {
    return SayAs("", rating, values...);
  }
  template <class... Values>
  Found SayAs(const char* ending, const std::string& rating, const Values&... values) const {
    // The key of the text is made of the trend's name, so Find has to set _trend first, and
    // renaming a member of the enum asks for another text.
    return StatsTrendFound{
        _trend, ui::Localized("stats_trend_" + engine::EnumName(_trend) + ending, values...),
        rating, _game.LevelID, _game.Difficulty};
  }
  Found Count(std::int64_t count) const {
    return Say(std::to_string(count), static_cast<int>(count));
  }
  // In minutes also from an hour on, as the win screen writes it right above the sentence.
  static std::string TimeText(std::uint32_t ms) {
    const int seconds = static_cast<int>(ms / 1000);
    return ui::Localized("stats_mask_time_min", seconds / 60, seconds % 60);
  }
  Found SayTime(std::uint32_t ms, const std::string& rating) const {
    return Say(rating, TimeText(ms));
  }
  Found SayPercent(float percent) const {
    return Say(engine::NumberText(percent), StatsTexts::GetPercentString(percent));
  }
  // More than yesterday.
  Found Today(int count, int yesterday) const {
    // 5 today against 3 yesterday give the rating 5,2. A single one, or no more than yesterday,
    // gives nothing.
    if (count <= 1 || yesterday >= count) return {};
    return Say(std::to_string(count) + "," + std::to_string(count - yesterday), count,
               count - yesterday);
  }

  Found DayStreak() const;
  Found WinRateAll() const;
  Found WinRateAllTotal() const;
  Found WinRateWeek(const ExportStatsItem& week, float usual, float lead) const;
  Found UsersBeatMistakes() const;

  const StatsManager& _manager;
  core::IDataProvider& _stored;
  const ClientEventGameFinish& _game;
  // Must stay declared before _own, which the constructor fills by asking it: members are built in
  // the order of their declaration.
  StatsQueries _queries;
  StatsMemoryItem _own;  // of this difficulty
  const StatsMemoryCollapsed& _all;
  StatsTrend _trend = StatsTrend::none;
};

// True at 10, 20, 30, 40 and 50, then at 75, 100, 150, 200 and so on. 60 is left out, as multiples
// of 25 count from there.
bool IsMilestone(std::uint32_t games) {
  return games % (games < 60 ? 10 : games < 100 ? 25 : 50) == 0;
}

std::optional<StatsTrendFound> Win::Find(StatsTrend trend) {
  _trend = trend;
  const std::uint32_t wins = _own.GamesWon + 1, streak = _all.CurrentWinStreak + 1;
  const bool isSpotless = _game.Mistakes < 1;
  switch (trend) {
    case StatsTrend::time_record:
      // A best time of 0 means none yet, so the first known time is a record. An equal time is
      // not.
      if (Time() == 0 || (_own.BestTimeMs != 0 && Time() >= _own.BestTimeMs)) return {};
      return SayTime(Time(), TimeText(Time()));
    case StatsTrend::points_record:
      return Score() > _own.BestScore ? Count(Score()) : Found();
    case StatsTrend::win_games:
      return _own.GamesWon > 0 && IsMilestone(wins) ? Count(wins) : Found();
    case StatsTrend::day_streak:
      return DayStreak();
    case StatsTrend::winrate_all:
      return WinRateAll();
    case StatsTrend::users_beat: {
      const int rating = _queries.GetRating(static_cast<int>(Time()), _game.Difficulty);
      // The rating is turned round: 30 becomes 70, and 80 becomes 20, the least that is told.
      return Time() != 0 && rating < 81 ? Count(100 - rating) : Found();
    }
    case StatsTrend::win_streak:
      return streak > _all.BestWinStreak ? Count(streak) : Found();
    case StatsTrend::winrate_week:
      return WinRateWeek(Week(_game.Difficulty), WinRate(_own.GamesWon, _own.GamesFinished), 0);
    case StatsTrend::one_day_wins:
      return Today(Day(0).GamesWon.value_or(0) + 1, Day(1).GamesWon.value_or(0));
    case StatsTrend::average_time:
      // An average of 0 ends here too, since no time is below it. The rating is sent in
      // milliseconds, the sentence has minutes and seconds.
      if (Time() == 0 || Time() >= _own.AverageTimeMs) return {};
      return SayTime(_own.AverageTimeMs - Time(), std::to_string(_own.AverageTimeMs - Time()));
    case StatsTrend::average_point:
      if (Score() <= _own.AverageScore) return {};
      return Score() - _own.AverageScore == 1 ? SayAs("_1", "1")
                                              : Count(Score() - _own.AverageScore);
    case StatsTrend::zero_mistake_streak:
      return isSpotless && _all.CurrentNoMistakeStreak > 0 ? Count(_all.CurrentNoMistakeStreak + 1)
                                                           : Found();
    case StatsTrend::zero_mistake_game:
      return isSpotless ? Today(Day(0).GamesWonNoMistake + 1, Day(1).GamesWonNoMistake) : Found();
    case StatsTrend::streak_game:
      return streak > 1 ? Count(streak) : Found();
    case StatsTrend::win_game:
      // Has an answer for any win, so trends listed after it get their turn only when this one is
      // skipped as the last told.
      return wins == 1 ? SayAs("_1", "1") : Count(wins);
    case StatsTrend::winrate_all_total:
      return WinRateAllTotal();
    case StatsTrend::winrate_week_total:
      return WinRateWeek(Week(StatsGames::AllDifficulties),
                         WinRate(_all.GamesWon, _all.GamesFinished), 1);
    case StatsTrend::users_beat_mistakes:
      return UsersBeatMistakes();
    case StatsTrend::none:
      break;
  }
  return {};
}

// The days before today on which a day's level was won, one after the other.
std::optional<StatsTrendFound> Win::DayStreak() const {
  if (_game.GameType != StatsGameType::DC) return {};
  std::set<std::uint32_t> won;
  for (const StatsMemoryItem& day : _manager.Data().Data)
    if (day.GameType == static_cast<int>(StatsGameType::DC) && day.GamesWon > 0)
      won.insert(day.StartSummaryDate);
  // Starts at 1 for today's win and goes back from yesterday to the first gap: wins on the two
  // days before give 3.
  int days = 1;
  while (won.contains(StatsTime::ToUnixTimestampDate(StatsTime::Today().AddDays(-days)))) ++days;
  // Told at 2, 3, 5, 7, 10, 14, 21 and further multiples of 7.
  const bool isTold = days == 2 || days == 3 || days == 5 || days == 10 || days % 7 == 0;
  return isTold ? Count(days) : Found();
}

std::optional<StatsTrendFound> Win::WinRateAll() const {
  constexpr const char* Key = "stats.trend_data.winrate_all";
  constexpr std::uint32_t FewGames = 48;
  const float rate = WinRate(_own.GamesWon, _own.GamesFinished);
  auto told = _stored.GetValue<TrendDataWinRateAll>(Key);
  const auto last = told.Percents.find(_game.Difficulty);
  // Needs 49 finished games before this one. After 60 was told, 64.9 is passed over and 65 is
  // told; a difficulty without a mark needs no rise.
  if (_own.GamesFinished <= FewGames || (last != told.Percents.end() && rate < last->second + 5))
    return {};
  // The mark moves as soon as the trend answers, so asking twice for the same win finds nothing
  // the second time. A later fall leaves it where it is.
  told.Percents[_game.Difficulty] = rate;
  _stored.SetValue(Key, told);
  return SayPercent(rate);
}

std::optional<StatsTrendFound> Win::WinRateAllTotal() const {
  constexpr const char* Key = "stats.trend_data.winrate_all_total";
  constexpr std::uint32_t FewGames = 13;
  const float rate = WinRate(_all.GamesWon, _all.GamesFinished);
  if (_all.GamesFinished <= FewGames ||
      rate < _stored.GetValue<TrendDataWinRateAllTotal>(Key).Percent + 1)
    return {};
  _stored.SetValue(Key, TrendDataWinRateAllTotal{rate});
  return SayPercent(rate);
}

std::optional<StatsTrendFound> Win::WinRateWeek(const ExportStatsItem& week, float usual,
                                                float lead) const {
  constexpr int FewGames = 13;
  // The difference is in points: 15 won of 19 in the week make 16 of 20, so 80, and against a
  // usual 70 that is 10.
  const float above = WinRate(week.GamesWon.value_or(0), week.GamesFinished) - usual;
  if (week.GamesFinished <= FewGames || above <= 0 || above < lead) return {};
  return SayPercent(above);
}

std::optional<StatsTrendFound> Win::UsersBeatMistakes() const {
  const RatingMistakes& table = _manager.Settings().UsersBeatMistakes;
  const auto level = table.Levels.find(std::to_string(_game.Difficulty) + "/" + _game.LevelID);
  // A count below 0 is read as no mistakes; without that the cast would make a huge index of it.
  const auto mistakes = static_cast<std::size_t>(std::max(_game.Mistakes, 0));
  if (level == table.Levels.end() || mistakes > 2 || mistakes >= level->second.size()) return {};
  const float percent = level->second[mistakes];
  if (percent < table.MinimalPercent) return {};
  return Say(engine::NumberText(percent), static_cast<int>(std::lround(percent)));  // an estimate
}

}  // namespace

StatsTrends::StatsTrends(StatsManager& manager, core::IDataProvider& dataProvider)
    : _manager(manager), _dataProvider(dataProvider) {
  manager.GameFinishes.Add<&StatsTrends::ApplyEventToTrend>(this);
}

void StatsTrends::ApplyEventToTrend(const ClientEventGameFinish& game) {
  // A game that was not won leaves the last win's trend in place. A win clears it before the
  // search, so nothing old is shown when no trend answers.
  if (game.Result != ResultType::Win) return;
  _found.reset();
  const StatsSettings& settings = _manager.Settings();
  // The order of the list decides, as the first trend with an answer is told. Kinds other than
  // events and DC share the classic list.
  const auto& trends = game.GameType == StatsGameType::Events ? settings.EventsTrends
                       : game.GameType == StatsGameType::DC   ? settings.DcTrends
                                                              : settings.ClassicTrends;
  Win win(_manager, _dataProvider, game);
  for (const StatsTrend trend : trends) {
    if (trend == _manager.LastTrend()) continue;
    engine::Guard(engine::EnumName(trend), [&] { _found = win.Find(trend); });
    if (!_found) continue;
    // Set only when something was found; otherwise the former trend stays barred for the next win
    // too.
    _manager.SetLastTrend(trend);
    return;
  }
}

}  // namespace stats

/*
 * Holds the rules that decide what is worth saying after a game, and the function that builds
 * them. Rules on time, score, streaks and mistakes act on events: they read the stored value,
 * update it and call Say if the result is notable. Rules on the number of wins and the weekly rate
 * work from the statistics when they are asked, and store nothing. Values under Key() are counted
 * over all configured levels together, those under GetDataKey apart as the settings say. Stored
 * values change for replayed games too, though Say then stays silent.
 */
#include "stats/trends/trend_providers.h"

#include <limits>

#include "board/status_bar/timer_text.h"
#include "core/util/time_extensions.h"
#include "puzzle/progress/game_helpers.h"
#include "ui/localization/localization_extension.h"

namespace stats {
namespace {

using board::TimerText;
using engine::DateTime;
using puzzle::TimeUtil;
using ui::LocalizationExtension;

// Time, score and other players ------------------------------------------------------------------

struct TimeRecordTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  // With nothing stored the best time counts as the largest float, so the first game sets a
  // record.
  void OnGameEvent(const TrendRawData& event) override {
    const float* played = ValueOf<float>(event, TrendDataType::GameTime);
    if (!played) return;
    const std::string key = GetDataKey(event);
    const float time = TimeUtil::RoundToSeconds(*played);
    // Both sides are rounded, so a time that differs only by a fraction lost in rounding is no
    // record, and neither is an equal one.
    if (time >= TimeUtil::RoundToSeconds(Stored(key, std::numeric_limits<float>::max()))) return;
    Store(key, time);
    Say(event, time, {TimerText(time)});
  }
};

struct AverageTimeTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  void OnGameEvent(const TrendRawData& event) override {
    const float* played = ValueOf<float>(event, TrendDataType::GameTime);
    if (!played) return;
    const auto statistics = Statistics().Get(event);
    if (!statistics || !statistics->AverageTime) return;
    // Positive when the game was faster: an average of 300 seconds and a game of 270 give a lead
    // of 30, which is shown as a timer text.
    const float lead =
        TimeUtil::RoundToSeconds(*statistics->AverageTime) - TimeUtil::RoundToSeconds(*played);
    if (lead > 0) Say(event, lead, {TimerText(lead)});
  }
};

struct ScoreRecordTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  void OnGameEvent(const TrendRawData& event) override {
    const int* score = ValueOf<int>(event, TrendDataType::ScorePoints);
    const std::string key = GetDataKey(event);
    // A missing record counts as 0, so a score of 0 is never a record. An equal score is none
    // either.
    if (!score || *score <= Stored(key, 0)) return;
    Store(key, *score);
    Say(event, *score);
  }
};

struct AverageScoreTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  void OnGameEvent(const TrendRawData& event) override {
    const int* score = ValueOf<int>(event, TrendDataType::ScorePoints);
    if (!score) return;
    const auto statistics = Statistics().Get(event);
    if (!statistics || !statistics->AverageScore) return;
    // Kept as a whole number, so a lead of less than one point says nothing.
    const int lead = *score - *statistics->AverageScore;
    if (lead > 0) Say(event, lead);
  }
};

struct UsersBeatenTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  // The bound itself is excluded: 79 is still told, as 21 percent beaten, while 80 and above stay
  // silent.
  static constexpr int MaxPercentileToShow = 80;
  void OnGameEvent(const TrendRawData& event) override {
    const float* played = ValueOf<float>(event, TrendDataType::GameTime);
    if (!played) return;
    const int percentile = Settings().GetPercentile(
        event.Difficulty, static_cast<int>(TimeUtil::RoundToSeconds(*played)));
    // The parameter is the percentile itself, but the sentence gets the share of slower players: a
    // percentile of 30 reads as 70.
    if (percentile < MaxPercentileToShow) Say(event, percentile, {100 - percentile});
  }
};

// Wins -------------------------------------------------------------------------------------------

struct WinStreakTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  static constexpr int MinStreak = 2;
  void OnGameEvent(const TrendRawData& event) override {
    const bool* isWon = ValueOf<bool>(event, TrendDataType::Win);
    if (!isWon) return;
    // A loss sets the run to 0. After two stored wins a third gives 3, and the first win after a
    // loss gives 1, which is below MinStreak and stays silent.
    const int run = *isWon ? Stored(Key(), 0) + 1 : 0;
    // Stored after losses as well. TrendProviderComposite::HasCounted takes the presence of this
    // key as the sign that trends have been counted.
    Store(Key(), run);
    if (run >= MinStreak) Say(event, run);
  }
};

struct WinStreakRecordTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  // The running streak has a key of its own, apart from that of WinStreakTrendProvider, while
  // Key() holds the record.
  static constexpr const char* CurrentWinStreakKey = "trends_win_streak_record_current_value";
  void OnGameEvent(const TrendRawData& event) override {
    const bool* isWon = ValueOf<bool>(event, TrendDataType::Win);
    if (!isWon) return;
    const int run = *isWon ? Stored(CurrentWinStreakKey, 0) + 1 : 0;
    Store(CurrentWinStreakKey, run);
    // Once the record is passed, every further win raises it and is told: with a record of 5, the
    // sixth and the seventh win in a row both speak. The very first win counts as a record of 1.
    if (run <= Stored(Key(), 0)) return;
    Store(Key(), run);
    Say(event, run);
  }
  // Without this, ClearData would leave the running streak in place and the next win would
  // continue it.
  std::vector<std::string> OtherKeys(const TrendRawData&) const override {
    return {CurrentWinStreakKey};
  }
};

struct WinGamesCountTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  // Lets this trend be chosen after win upon win, as the count has changed each time.
  bool RepeatableTrend() const override { return true; }
  void OnAsked(const TrendRawData& level) override {
    const auto statistics = Statistics().Get(level);
    if (statistics && statistics->GamesWon > 0) Say(level, statistics->GamesWon);
  }
};

struct WinGamesStageTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  void OnAsked(const TrendRawData& level) override {
    const auto statistics = Statistics().Get(level);
    // Speaks only at the win counts listed in the settings. As nothing is stored, the same count
    // gives the same answer whenever it is asked.
    if (statistics && Settings().WinGames.Contains(statistics->GamesWon))
      Say(level, statistics->GamesWon);
  }
};

// More wins than yesterday.
struct WinGamesTodayTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  static constexpr int MinWins = 2;
  static constexpr const char* TodayDateKey = "trends_last_today_date_key";
  static constexpr const char* TodayWinsKey = "trends_today_wins_key";
  static constexpr const char* YesterdayDateKey = "trends_yesterday_date_key";
  static constexpr const char* YesterdayWinsKey = "trends_yesterday_wins_key";

  void OnGameEvent(const TrendRawData& event) override {
    const bool* isWon = ValueOf<bool>(event, TrendDataType::Win);
    if (!isWon || !*isWon) return;
    const DateTime today = DayOf(event);
    // Must run before the win is added, because on a new day it moves the old count to yesterday
    // and starts again from 0.
    UpdateSavedData(today);
    const int wins = Stored(TodayWinsKey, 0) + 1;
    Store(TodayWinsKey, wins);
    // The stored count may belong to an earlier day, so it is compared only if its date really is
    // yesterday; otherwise yesterday counts as 0.
    const bool hasYesterday = StoredDay(YesterdayDateKey) == today.AddDays(-1);
    const int more = wins - (hasYesterday ? Stored(YesterdayWinsKey, 0) : 0);
    // With 3 wins yesterday, the fourth win today gives wins 4 and more 1. Without wins yesterday,
    // the second win today already speaks, with 2 and 2.
    if (wins >= MinWins && more > 0) Say(event, more, {wins, more});
  }

  // The day that was counted last becomes yesterday. After a clock was set back the counts stay.
  void UpdateSavedData(const DateTime& today) {
    const DateTime yesterday = today.AddDays(-1);
    // Both dates are read before anything is stored, since the lines below overwrite them.
    const DateTime counted = StoredDay(TodayDateKey), before = StoredDay(YesterdayDateKey);
    if (today == counted) return;
    Store(TodayDateKey, today);
    Store(YesterdayDateKey, counted);
    // The same day was handled above, so a counted day later than yesterday lies after today: the
    // clock went back, and the counts are kept.
    if (yesterday == before || counted > yesterday) return;
    // Only the day directly before counts. If the last win was on the 10th and today is the 12th,
    // yesterday gets 0, whatever was won on the 10th.
    Store(YesterdayWinsKey, counted == yesterday ? Stored(TodayWinsKey, 0) : 0);
    Store(TodayWinsKey, 0);
  }
  std::vector<std::string> OtherKeys(const TrendRawData&) const override {
    return {TodayDateKey, TodayWinsKey, YesterdayDateKey, YesterdayWinsKey};
  }
};

// No mistakes, no day left out -------------------------------------------------------------------

struct MistakelessStreakTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  static constexpr int MinStreak = 2;
  void OnGameEvent(const TrendRawData& event) override {
    const bool* isWon = ValueOf<bool>(event, TrendDataType::Win);
    // A lost game breaks the streak here because Take sends no mistakes for it. A win changes
    // nothing yet; its Mistakes event decides.
    if (isWon && !*isWon) Store(Key(), 0);
    const int* mistakes = ValueOf<int>(event, TrendDataType::Mistakes);
    if (!mistakes) return;
    // A win with even one mistake sets the run back to 0. The second clean win in a row is the
    // first to be told.
    const int run = *mistakes < 1 ? Stored(Key(), 0) + 1 : 0;
    Store(Key(), run);
    if (run >= MinStreak) Say(event, run);
  }
};

struct MistakelessGamesTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  void OnGameEvent(const TrendRawData& event) override {
    const int* mistakes = ValueOf<int>(event, TrendDataType::Mistakes);
    // A game with mistakes is passed over without a reset, so this is a total over all time and
    // not a streak. It speaks from the first such game on.
    if (!mistakes || *mistakes > 0) return;
    const int games = Stored(Key(), 0) + 1;
    Store(Key(), games);
    Say(event, games);
  }
};

// Days in a row with a daily challenge; the day counts on which it is won, not the one it is for.
struct DaysStreakTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  // Both are added to GetDataKey, so the date and the streak are kept apart by mode or difficulty
  // just as the settings say.
  static constexpr const char *LastWinPostfix = "_last_win_date", *DaysStreakPostfix = "_streak";
  void OnGameEvent(const TrendRawData& event) override {
    if (event.DataType != TrendDataType::DcWin) return;
    const std::string dateKey = GetDataKey(event) + LastWinPostfix;
    const std::string streakKey = GetDataKey(event) + DaysStreakPostfix;
    const DateTime today = DayOf(event), last = StoredDay(dateKey);
    if (today < last) return;  // the clock was set back
    int days = Stored(streakKey, 0);
    // Further wins on the same day leave the streak and its date as they are, but may speak again
    // below with the same number.
    if (last < today) {
      // With a streak of 3 and the last win on the 10th, a win on the 11th makes 4, while one on
      // the 12th starts again at 1.
      days = last == today.AddDays(-1) ? days + 1 : 1;
      Store(dateKey, today);
      Store(streakKey, days);
    }
    if (Settings().DaysStreak.Contains(days)) Say(event, days);
  }
  // The values are stored under these two keys and not under GetDataKey itself, so ClearData needs
  // them to reset the streak.
  std::vector<std::string> OtherKeys(const TrendRawData& level) const override {
    return {GetDataKey(level) + LastWinPostfix, GetDataKey(level) + DaysStreakPostfix};
  }
};

// The share of levels won ------------------------------------------------------------------------

// It has risen for good: well above where it stood when a word was last said of it.
struct WinRateImproveTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  static constexpr int MinGamesCount = 50;
  static constexpr float MinWinRateDelta = 0.05f;
  static constexpr const char* GamesCountPostfix = "_games_count";
  void OnGameEvent(const TrendRawData& event) override {
    const bool* isWon = ValueOf<bool>(event, TrendDataType::Win);
    if (!isWon) return;
    const std::string baseKey = GetDataKey(event), countKey = baseKey + GamesCountPostfix;
    // Wins and losses both count here, as the share of wins means little until enough games were
    // played.
    const int games = Stored(countKey, 0) + 1;
    Store(countKey, games);
    if (games < MinGamesCount) return;

    const auto statistics = Statistics().Get(event);
    const float rate = statistics ? statistics->WinRate.value_or(0) : 0;
    // Game 50 sets the rate to compare with. The difference is then 0, so that game itself says
    // nothing.
    if (games == MinGamesCount) Store(baseKey, rate);
    // The stored rate moves only when the rise is told, so small steps add up: from 0.60, a rate
    // of 0.63 is silent, and 0.66 speaks and becomes the new base. A loss never speaks.
    if (!*isWon || rate - Stored(baseKey, 0.0f) < MinWinRateDelta) return;
    Store(baseKey, rate);
    const std::string percents =
        LocalizationExtension::GetFloatLocalization(Localization(), puzzle::GetPercents(rate));
    Say(event, percents, {percents});
  }
  std::vector<std::string> OtherKeys(const TrendRawData& level) const override {
    return {GetDataKey(level) + GamesCountPostfix};
  }
};

// This week it is higher than ever since the start.
struct WeeklyWinRateTrendProvider : TrendProvider {
  using TrendProvider::TrendProvider;
  // Keeps a few lucky games early in the week from being told as a high rate.
  static constexpr int MinGamesCount = 15;
  void OnAsked(const TrendRawData& level) override {
    const DateTime monday = core::GetThisWeekMondayDate(DayOf(level));
    // From this Monday to the one after. Statistics for a period are not cached, so each question
    // reads them again.
    const auto week = Statistics().Get(level, monday, monday.AddDays(7));
    if (!week || week->GamesStarted < MinGamesCount) return;
    const auto overall = Statistics().Get(level);
    // A missing rate counts as 0 on either side. A week at 0.70 against 0.62 overall gives a lead
    // of 0.08, told as 8 points.
    const float lead = week->WinRate.value_or(0) - (overall ? overall->WinRate.value_or(0) : 0);
    if (lead <= 0) return;
    const std::string points =
        LocalizationExtension::GetFloatLocalization(Localization(), lead * 100);
    Say(level, points, {points});
  }
};

template <class Rule>
void Add(TrendProviders& all, const TrendProvider::Services& services,
         const TrendProvider::Names& names) {
  // emplace keeps an existing entry, so a second rule for the same type would be dropped. The
  // rule's constructor throws if the settings lack its type, and then no providers are made at
  // all.
  all.emplace(names.Type, std::make_unique<Rule>(services, names));
}

}  // namespace

// Every type in the composite's priority lists needs an entry here, because they are looked up
// with at(). The rules copy the references in services, so the objects behind them must outlive
// the returned map.
TrendProviders MakeTrendProviders(const TrendProvider::Services& services) {
  TrendProviders all;
  // Each with its name in the analytics, the key of its values and that of its sentence.
  Add<TimeRecordTrendProvider>(
      all, services,
      {TrendType::TimeRecord, "time_record", "trends_game_time_record", "trends_time_record"});
  Add<AverageTimeTrendProvider>(
      all, services,
      {TrendType::AverageTime, "average_time", "trends_average_time", "trends_average_time"});
  Add<ScoreRecordTrendProvider>(
      all, services,
      {TrendType::ScoreRecord, "points_record", "trends_game_score_record", "trends_score_record"});
  Add<AverageScoreTrendProvider>(all, services,
                                 {TrendType::AverageScore, "average_point",
                                  "trends_game_average_score", "trends_average_score"});
  Add<UsersBeatenTrendProvider>(
      all, services,
      {TrendType::UsersBeaten, "users_beat", "trends_users_beat", "trends_users_beat"});
  Add<WinStreakTrendProvider>(
      all, services,
      {TrendType::WinStreak, "streak_game", "trends_win_streak", "trends_win_streak"});
  Add<WinStreakRecordTrendProvider>(all, services,
                                    {TrendType::WinStreakRecord, "win_streak",
                                     "trends_win_streak_record", "trends_win_streak_record"});
  // Shares its sentence with WinGamesCount below; the two differ in when they speak and in their
  // analytics name.
  Add<WinGamesStageTrendProvider>(
      all, services,
      {TrendType::WinGamesStage, "win_games", "trends_win_games_stage", "trends_win_games"});
  Add<WinGamesCountTrendProvider>(
      all, services,
      {TrendType::WinGamesCount, "win_game", "trends_win_games_count", "trends_win_games"});
  Add<WinGamesTodayTrendProvider>(
      all, services,
      {TrendType::WinGamesToday, "one_day_wins", "trends_win_games_today", "trends_today_wins"});
  Add<MistakelessStreakTrendProvider>(
      all, services,
      {TrendType::WinStreakWithoutMistakes, "zero_mistake_streak",
       "trends_win_streak_without_mistakes", "trends_mistakeless_streak"});
  Add<MistakelessGamesTrendProvider>(all, services,
                                     {TrendType::MistakelessGames, "zero_mistake_game",
                                      "trends_mistakeless_games", "trends_mistakeless_games"});
  Add<DaysStreakTrendProvider>(
      all, services,
      {TrendType::DaysStreak, "day_streak", "trends_day_streak", "trends_dc_day_streak"});
  Add<WinRateImproveTrendProvider>(
      all, services,
      {TrendType::WinRateImprove, "winrate", "trends_current_win_rate", "trends_win_rate_improve"});
  Add<WeeklyWinRateTrendProvider>(all, services,
                                  {TrendType::WeeklyWinRate, "weekly_rate",
                                   "trends_weekly_win_rate", "trends_weekly_win_rate"});
  return all;
}

}  // namespace stats

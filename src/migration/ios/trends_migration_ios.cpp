/*
 * Copies what the trends can't count anew from the old settings into the data of this edition. For
 * the days and for each classic difficulty it translates the name of the last trend and takes over
 * the records; at the end come the days in a row, which need a believable date of the last win.
 * What is missing or makes no sense is skipped, and its key stays as it was.
 */
#include "migration/ios/trends_migration_ios.h"

#include "engine/base/clock.h"
#include "migration/old_database.h"
#include "migration/save_rows.h"
#include "puzzle/progress/difficulty_name.h"
#include "stats/trends/trend_provider_composite.h"

namespace migration {

using puzzle::GameMode, puzzle::GameType, puzzle::LevelDifficulty;
using stats::TrendType;

namespace {

// An unknown or empty name gives None, which copyLast doesn't store.
TrendType TrendCalled(std::string_view name) {
  using enum TrendType;
  constexpr std::pair<std::string_view, TrendType> names[] = {
      {"winrate", WinRateImprove},
      {"weekly_rate", WeeklyWinRate},
      {"streak_game", WinStreak},
      {"win_streak", WinStreakRecord},
      {"win_games", WinGamesStage},
      {"win_game", WinGamesCount},
      {"one_day_wins", WinGamesToday},
      {"time_record", TimeRecord},
      {"average_time", AverageTime},
      {"score_record", ScoreRecord},
      {"average_point", AverageScore},
      {"zero_mistake_streak", WinStreakWithoutMistakes},
      {"zero_mistake_game", MistakelessGames},
      {"day_streak", DaysStreak},
      {"users_beat", UsersBeaten}};
  const auto* const found = std::ranges::find(names, name, [](const auto& n) { return n.first; });
  return found == std::end(names) ? None : found->second;
}

// Zero and less mean that there is no record, so they are left out like a missing number.
template <class Number>
void Copy(const std::string& key, std::optional<Number> number, core::IDataProvider& data) {
  if (number && *number > 0) data.SetValue(key, *number);
}

}  // namespace

void MigrateTrends(const SettingsDTO& old, core::IDataProvider& data) {
  const auto copyLast = [&](const std::string& name, GameType type, LevelDifficulty difficulty) {
    const TrendType last = TrendCalled(old.TryGetValueNotEmpty(name).value_or(""));
    if (last != TrendType::None)
      data.SetValue(
          stats::TrendProviderComposite::GetLastTrendKey(type, GameMode::Classic, difficulty),
          last);
  };
  const std::string scoreKey = "trends_game_score_record", timeKey = "trends_game_time_record";
  // The days have one last trend for all difficulties, hence Undefined.
  copyLast("trend_last_dc", GameType::DailyChallenge, LevelDifficulty::Undefined);
  Copy(timeKey, old.TryGetFloat(timeKey), data);
  using enum LevelDifficulty;
  for (const auto difficulty : {Easy, Medium, Hard, Expert, Evil}) {
    copyLast("trend_last_st_" + puzzle::LowerCaseName(difficulty), GameType::Default, difficulty);
    // The records keep their keys, such as trends_game_score_record_Classic_Hard, while the last
    // trend has the difficulty in small letters there, as in trend_last_st_hard, and gets a new
    // key.
    const std::string level = "_Classic_" + engine::EnumName(difficulty);
    Copy(scoreKey + level, old.TryGetInt(scoreKey + level), data);
    Copy(timeKey + level, old.TryGetFloat(timeKey + level), data);
  }

  const std::string daysKey = "trends_day_streak_streak";
  const std::string lastWinKey = "trends_day_streak_last_win_date";
  // The date decides for both values: without a good one the number of days isn't copied either,
  // since nobody could tell whether the streak still goes on. IsTime comes before WallTime, so a
  // senseless number is never converted.
  const auto lastWin = old.TryGetLong(lastWinKey);
  // After a day that is still to come the streak would stand still until then.
  if (!lastWin || !IsTime(*lastWin) || *lastWin > engine::Clock::Get().UtcNow().UnixSeconds())
    return;
  // Only the day counts, so the time of day is dropped.
  data.SetValue(lastWinKey, WallTime(*lastWin).Date());
  Copy(daysKey, old.TryGetInt(daysKey), data);
}

}  // namespace migration

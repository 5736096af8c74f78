/*
 * Small stateless helpers for numbers, dates, enum names and configuration switches. The enum
 * conversions check their input and throw on a value they have no answer for, so callers must pass
 * only supported ones. The switches read the remote configuration with a built-in default, mostly
 * anew on each call; the tutorial switch and the sorted enum lists are computed once and kept.
 */
#include "puzzle/progress/game_helpers.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "core/container/project_context.h"
#include "core/storage/data_provider.h"
#include "engine/base/math.h"
#include "puzzle/analytics/error_handler.h"
#include "puzzle/progress/game_constants.h"
#include "services/config/config_controller.h"

namespace puzzle {

using engine::DateTime;

float TimeUtil::RoundToSeconds(float seconds) {
  // 2.5 becomes 2 and 3.5 becomes 4.
  return static_cast<float>(engine::RoundHalfEven(seconds));
}

float GetPercents(float share) { return std::clamp(share, 0.f, 1.f) * 100; }

std::int64_t ToUnixTimestamp(const DateTime& time) {
  const std::int64_t ticks = time.ToUtc().Ticks - DateTime::UnixEpoch;
  const std::int64_t seconds = ticks / DateTime::TicksPerSecond;
  // Integer division cuts towards zero, which is up for times before 1970. Half a second before it
  // gives 0 with a negative remainder, and so -1.
  return ticks % DateTime::TicksPerSecond < 0 ? seconds - 1 : seconds;
}

DateTime TimestampToDateTime(std::int64_t seconds, bool utc) {
  const DateTime time = DateTime::FromUnix(seconds);
  return utc ? time : time.ToLocal();
}

DateTime RoundToNearest(const DateTime& time, double rangeSeconds) {
  const std::int64_t range = std::llround(rangeSeconds * DateTime::TicksPerSecond);
  // The range must not come to zero ticks, or this divides by zero. With 60 seconds, a time 90
  // seconds past a multiple of the range leaves a rest of 30, not more than half, and goes down to
  // 60; at 91 it goes up to 120.
  const std::int64_t rest = time.Ticks % range;
  return {time.Ticks - rest + (rest > range / 2 ? range : 0), time.Kind};
}

std::string ToAnalyticsString(GameType type) {
  switch (type) {
    case GameType::Default:
      return "classic";
    case GameType::LiveOps:
      return "event";
    case GameType::DailyChallenge:
      return "daily";
    default:
      // SecretLevel ends here too, so check the type before asking for its name.
      throw std::out_of_range("gameType");
  }
}

std::string ToAnalyticsString(menus::StatisticsPeriod period) {
  using enum menus::StatisticsPeriod;
  switch (period) {
    case Today:
      return "day";
    case ThisWeek:
      return "week";
    case ThisMonth:
      return "month";
    case ThisYear:
      return "year";
    case AllTime:
      return "all time";
  }
  throw std::out_of_range("statisticsPeriod");
}

GameMode GetGameMode(menus::TutorialType type) {
  // Tutorial numbers run one ahead of mode numbers. Both enums must keep the same order, as
  // GetTutorialType adds the 1 that is taken off here.
  if (type >= menus::TutorialType::ClassicSudoku && type <= menus::TutorialType::EvenOddSudoku)
    return static_cast<GameMode>(static_cast<int>(type) - 1);
  throw std::invalid_argument("Tutorial type for game mode " + engine::EnumName(type) +
                              " not found!");
}

std::string Utils::GetSceneNameByGameMode(GameMode mode) {
  if (mode < GameMode::Classic || mode > GameMode::EvenOdd) throw std::out_of_range("gameMode");
  return engine::EnumName(mode) + "GameScene";
}

namespace {

template <class Enum>
const std::vector<Enum>& AllValues() {
  static const std::vector<Enum> all = [] {
    std::vector<Enum> values = engine::EnumValues<Enum>();
    // As unsigned, a negative number turns into a very large one: -1 becomes 4294967295 and sorts
    // behind the ordinary members.
    std::ranges::sort(values, {}, [](Enum value) { return static_cast<unsigned>(value); });
    return values;
  }();
  return all;
}

}  // namespace

const std::vector<GameType>& EnumExtensions::AllGameTypes() { return AllValues<GameType>(); }
const std::vector<GameMode>& EnumExtensions::AllGameModes() { return AllValues<GameMode>(); }
const std::vector<LevelDifficulty>& EnumExtensions::AllLevelDifficulties() {
  return AllValues<LevelDifficulty>();
}

int ConfigHelper::GetIntLikeBool(const std::string& key, int otherwise) {
  const int value = services::ConfigValue(key, otherwise);
  // A value of 2 is reported but still returned; SmartHintSwitches, which tests for 1, then treats
  // it as off.
  if (value != 0 && value != 1)
    ErrorHandler::Send({ModuleType::game, SourceType::config, ReasonType::invalid_value, key});
  return value;
}

bool TutorialUtil::IsTutorialAnimated() {
  // A static local is set on the first call, so the configuration should be ready by then: later
  // changes go unnoticed until a restart.
  static const bool isAnimated = services::ConfigValue(ExtendedParams::AnimatedTutorial, 0) == 1;
  return isAnimated;
}

bool SmartHintSwitches::Enabled() {
  return ConfigHelper::GetIntLikeBool(ExtendedParams::SmartHints, 0) == 1;
}

menus::TutorialType GetTutorialType(GameMode gameMode) {
  if (gameMode >= GameMode::Classic && gameMode <= GameMode::EvenOdd)
    return static_cast<menus::TutorialType>(static_cast<int>(gameMode) + 1);
  throw std::invalid_argument("Tutorial type for game mode " + engine::EnumName(gameMode) +
                              " not found!");
}

std::string GetPrefsKey(GameMode gameMode) {
  // The key contains the enum member's name, as in "KillerTutorialShown". Renaming a member would
  // make players see its tutorial as new.
  if (gameMode >= GameMode::Classic && gameMode <= GameMode::EvenOdd)
    return engine::EnumName(gameMode) + "TutorialShown";
  throw std::invalid_argument("Key for game mode " + engine::EnumName(gameMode) + " not found!");
}

bool GameplayDataUtils::IsGameTypeScoreIncluded(GameType gameType) {
  // While the switch is on, only Default games count; when it is off, games of every type do.
  return gameType == GameType::Default || !IsOnlyStandardDifficultyScores();
}

bool GameplayDataUtils::IsDifficultyScoreIncludedIn(LevelDifficulty difficulty) {
  return IsOnlyStandardDifficultyScores() ||
         (difficulty != LevelDifficulty::Fast && difficulty != LevelDifficulty::Giant);
}

bool DebugUtils::IsDebug(bool otherwise) {
  const auto* data = core::FindService<core::IDataProvider>();
  // Without a registered data provider the caller's own value is the answer, so this also works
  // before one exists.
  return data ? data->GetValue(PrefsConsts::LevelDebugInfoKey, otherwise) : otherwise;
}

bool GameplayDataUtils::IsOnlyStandardDifficultyScores() {
  // On unless the configuration says otherwise; a value other than 1 turns it off.
  return services::ConfigValue("score_only_standard", 1) == 1;
}

int GameplayDataUtils::GetBalanceVersion() {
  return services::ConfigValue("score_balance_version", 0);
}

}  // namespace puzzle

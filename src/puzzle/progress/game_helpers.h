#pragma once
#include <string>
#include <vector>

#include "engine/base/color.h"
#include "engine/base/date_time.h"
#include "menus/contract/statistics_period.h"
#include "menus/contract/tutorial_type.h"
#include "puzzle/contract/puzzle_types.h"

// Small conversions that the whole game shares.
namespace puzzle {

struct TimeUtil {
  // To whole seconds, halves to the even neighbour: wherever times are shown or compared.
  static float RoundToSeconds(float seconds);
};

// A share as percents; below 0 and above 1 it counts as 0 and 1.
float GetPercents(float share);

// Whole seconds since 1970, rounded down; a time that is not UTC counts as the player's own.
std::int64_t ToUnixTimestamp(const engine::DateTime& time);
engine::DateTime TimestampToDateTime(std::int64_t seconds, bool utc);
// To the nearest multiple of a range of seconds; exactly half goes down.
engine::DateTime RoundToNearest(const engine::DateTime& time, double rangeSeconds);

// "classic", "event" or "daily"; other types are never sent.
std::string ToAnalyticsString(GameType type);
// "day", "week", "month", "year" or "all time".
std::string ToAnalyticsString(menus::StatisticsPeriod period);

// The mode whose rules a tutorial explains. The math puzzle has no board: it is an error.
GameMode GetGameMode(menus::TutorialType type);
// The way back, and the key under which the player's having seen it is stored.
menus::TutorialType GetTutorialType(GameMode gameMode);
std::string GetPrefsKey(GameMode gameMode);

struct Utils {
  // The scene that holds the board of a mode: "KillerGameScene".
  static std::string GetSceneNameByGameMode(GameMode mode);
};

// Every member, in the order of their numbers; Undefined comes last.
struct EnumExtensions {
  static const std::vector<GameType>& AllGameTypes();
  static const std::vector<GameMode>& AllGameModes();
  static const std::vector<LevelDifficulty>& AllLevelDifficulties();
};

struct ConfigHelper {
  // A remote switch. Anything but 0 and 1 is reported, and returned all the same.
  static int GetIntLikeBool(const std::string& key, int otherwise);
};

struct TutorialUtil {
  // Read once, on first use.
  static bool IsTutorialAnimated();
};

// Hints that explain the next step. One remote value opens all that belongs to them.
struct SmartHintSwitches {
  static bool Enabled();
  static bool EnabledAdvanced() { return Enabled(); }  // the steps for players with experience
  static bool EnabledPromo() { return Enabled(); }     // the bubble that invites to a hint
};

struct GameplayDataUtils {
  // Whether only ordinary levels show a score.
  static bool IsOnlyStandardDifficultyScores();
  // Whether a score counts for what adds them up.
  static bool IsGameTypeScoreIncluded(GameType gameType);
  static bool IsDifficultyScoreIncludedIn(LevelDifficulty difficulty);
  // Which edition of the score tuning is in force.
  static int GetBalanceVersion();
};

struct DebugUtils {
  // Whether developers see more than players do.
  static bool IsDebug(bool otherwise);
};

namespace Colors {
inline constexpr engine::Color WhiteClean = engine::Color::FromRgb(0xFFFFFF, 0);
inline constexpr engine::Color White50Alpha = engine::Color::FromRgb(0xFFFFFF, 0.5f);
inline constexpr engine::Color BlackClean = engine::Color::FromRgb(0x000000, 0);
inline constexpr engine::Color Green = engine::Color::FromRgb(0x34C759);
inline constexpr engine::Color MyPuzzleRed = engine::Color::FromRgb(0xFF3B30);
inline constexpr engine::Color MyPuzzleGray = engine::Color::FromRgb(0xC1CBD5);
inline constexpr engine::Color PreviewBack = engine::Color::FromRgb(0xF0F4F9);
inline constexpr engine::Color HintPopupGrayBack = engine::Color::FromRgb(0xADB6C2);
inline constexpr engine::Color HintPopupBlueBack = engine::Color::FromRgb(0x0072E3);
}  // namespace Colors

}  // namespace puzzle

#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/base/files.h"
#include "puzzle/contract/puzzle_types.h"

// Rows of the save database as imports write them, named after its columns. Times are seconds since
// 1970.
namespace migration {

// Earlier editions knew no other times: what lies outside is none.
inline constexpr std::int64_t FirstTime = 946'684'800, LastTime = 4'102'444'800;  // 2000, 2100
constexpr bool IsTime(std::int64_t seconds) { return seconds >= FirstTime && seconds < LastTime; }

struct StartedLevelDTO {
  std::int64_t id = 0;
  int level_id = 0;
  puzzle::GameMode mode{};
  puzzle::GameType game_type{};
  puzzle::LevelDifficulty difficulty{};
  std::int64_t time_unix = 0;
};
struct CompletedLevelDTO {
  std::int64_t id = 0, time_unix = 0;
};
struct DCCompletedLevelDTO {
  std::int64_t id = 0, time_unix = 0;
  std::int64_t date_unix = 0;  // the midnight with which the level's day began
};
struct StatisticDTO {
  std::int64_t id = 0;
  float time_played = 0;
  int score = 0, mistakes = 0;
};
struct ExcludedLevelDTO {
  std::int64_t id = 0;
  int level_id = 0;
  puzzle::GameMode mode{};
  puzzle::GameType game_type{};
  puzzle::LevelDifficulty difficulty{};
};

// A board in progress: its puzzle, and the player's state.
struct SavedProgressDTO {
  std::int64_t id = 0;        // of an ordinary level: that of its row among the dealt ones
  std::int64_t date = 0;      // of a day's level: the midnight with which that day began
  std::int64_t playedAt = 0;  // last
  engine::Bytes config, data;
  int event_id = 0, level_id = 0;  // of an event's level
};

// A game that has come from an earlier edition: from which of its tables, and what tells it from
// others there.
struct ImportedGameDTO {
  int source = 0;
  std::int64_t id = 0, time = 0;
  auto operator<=>(const ImportedGameDTO&) const = default;
};

struct CupDTO {
  std::int64_t receipt_time_unix = 0;
};
struct SeasonMedalNewDTO {
  std::int64_t receipt_time_unix = 0;
  int seasonId = 0;
  std::string medal;
};

using StartedLevelsDTO = std::vector<StartedLevelDTO>;
using CompletedLevelsDTO = std::vector<CompletedLevelDTO>;
using DCCompletedLevelsDTO = std::vector<DCCompletedLevelDTO>;
using StatisticsDTO = std::vector<StatisticDTO>;
using ExcludedLevelsDTO = std::vector<ExcludedLevelDTO>;
using SavedProgressesDTO = std::vector<SavedProgressDTO>;
using ImportedGamesDTO = std::set<ImportedGameDTO>;
using CupsDTO = std::vector<CupDTO>;
using SeasonMedalsNewDTO = std::vector<SeasonMedalNewDTO>;

}  // namespace migration

#pragma once
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "migration/old_database.h"
#include "puzzle/contract/puzzle_types.h"

namespace migration {

// Rows of the earlier iOS edition's tables, named after their columns. Difficulties, types and
// modes are its own numbers. Times are seconds since 1970.

// A game that was begun.
struct StartedGameDTO {
  int id = 0;
  std::int64_t tl = 0;
  std::int64_t playedAt = 0;  // the same, where it is possible
  int difficulty = 0, lid = 0, type = 0, mode = 0;
};
// One that was won stands there once more.
struct CompletedGameDTO : StartedGameDTO {
  int gametime = 0, mistakes = 0, score = 0;
  int hints_used = 0, tips_used = 0;
};

// The level of a day.
struct DcLevelDTO {
  engine::DateTime date;
  int lid = 0, difficulty = 0;
  int percentage = 0;                     // 100: solved
  int mistakes = 0, mistakes_global = 0;  // those that count, and all
  int tips_counter = 0, tips_used_counter = 0, undos_used_counter = 0;
  int wait_restart = 0;
  int mode = 0;  // that of its game; the table does not tell
};
struct DcMonthDTO {
  engine::DateTime month;  // its first day
  std::string data;        // "1101...": which of its days are solved
};

// Something won in an event.
struct SeasonalAwardDTO {
  int season_id = 0;
  std::string theme;
  int type = 0;  // 1 is the best
  std::int64_t tl = 0;
};

struct StreakDTO {
  int id = 0, streak = 0;
  std::int64_t tl = 0;
  int gameType = 0, difficulty = 0, statistics = 0, mode = 0;
};

// Settings by their names; all are texts. What does not read as asked for is not there.
struct SettingsDTO {
  std::map<std::string, std::string, std::less<>> Values;

  std::optional<std::string> TryGetValueNotEmpty(std::string_view name) const;
  std::optional<int> TryGetInt(std::string_view name) const;
  std::optional<std::int64_t> TryGetLong(std::string_view name) const;
  std::optional<float> TryGetFloat(std::string_view name) const;
  std::optional<bool> TryGetBool(std::string_view name) const;
  int GetCount(std::string_view name) const;  // 0 where there is none
};

// What its numbers stand for.
struct DbDataConvertersIos {
  static puzzle::LevelDifficulty Difficulty(int difficulty);
  static puzzle::GameType GameType(int type);
  static puzzle::GameMode GameMode(int mode);
};

// Reads the database of the earlier iOS edition. Rows come as they were written, oldest first.
class DbDataProviderOldIos : public OldDatabase {
 public:
  DbDataProviderOldIos(puzzle::DbConnection& db, const engine::DateTime& now)
      : OldDatabase(db), _now(now) {}
  static bool IsIn(puzzle::DbConnection& db);
  static const char* const Tables;  // that it reads

  int GetCompletedLevelsCount() { return CountRows("completed"); }
  int GetSessionsCount() { return CountRows("sessions"); }
  std::optional<engine::DateTime> GetInstallDate();

  // Those that the player's statistics know.
  std::vector<CompletedGameDTO> GetCompletedLevels();
  std::vector<StartedGameDTO> GetStartedLevels();
  std::vector<DcLevelDTO> GetDCLevels();
  std::vector<DcMonthDTO> GetDcMonths();
  std::vector<SeasonalAwardDTO> GetSeasonalAwards();
  std::vector<StreakDTO> GetStreaks(bool nomistakes);
  SettingsDTO GetSettings() { return ReadSettings("settings"); }
  SettingsDTO GetSeasonalSettings() { return ReadSettings("seasonal_settings"); }

 private:
  int CountRows(const std::string& table);
  SettingsDTO ReadSettings(const std::string& table);
  const engine::DateTime _now;
};

}  // namespace migration

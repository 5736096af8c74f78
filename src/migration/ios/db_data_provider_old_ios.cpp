/*
 * Reads the database of the earlier iOS edition into plain rows, without writing to it. Each
 * getter passes a statement to ForEachRow and builds its rows by column number, so the order of a
 * SELECT and that of the fields belong together. Numbers for difficulty, type and mode stay as
 * that edition stored them until DbDataConvertersIos translates them. Settings are kept as text
 * and are parsed when one is asked for.
 */
#include "migration/ios/db_data_provider_old_ios.h"

#include "core/util/text_extensions.h"
#include "daily_challenge/progress/daily_challenge_utils.h"
#include "engine/base/math.h"
#include "migration/old_files.h"
#include "migration/save_rows.h"

namespace migration {

using engine::DateTime;

namespace {

using daily_challenge::DailyChallengeUtils;

// Nothing when there is no such day.
std::optional<DateTime> ReadDate(int year, int month, int day) {
  // Checked before a DateTime is made from the parts. The upper end of the day depends on the
  // month and comes after: 30 February passes here and fails below.
  if (year < 2000 || year >= 2100 || month < 1 || month > 12 || day < 1) return std::nullopt;
  const DateTime first = DateTime::FromParts(year, month, 1);
  if (day > DailyChallengeUtils::DaysInMonth(first)) return std::nullopt;
  return DateTime::FromParts(year, month, day);
}

}  // namespace

// Settings ---------------------------------------------------------------------------------------

std::optional<std::string> SettingsDTO::TryGetValueNotEmpty(std::string_view name) const {
  // A name that is missing and one with an empty value are the same to callers.
  const auto found = Values.find(name);
  return found == Values.end() || found->second.empty() ? std::nullopt
                                                        : std::optional(found->second);
}

std::optional<std::int64_t> SettingsDTO::TryGetLong(std::string_view name) const {
  return core::ParseInteger(TryGetValueNotEmpty(name).value_or(""));
}

std::optional<int> SettingsDTO::TryGetInt(std::string_view name) const {
  const auto number = TryGetLong(name);
  // A number beyond the range of int gives nothing instead of being cut: 3000000000 can be had
  // from TryGetLong, not from here.
  return number && std::in_range<int>(*number) ? std::optional(static_cast<int>(*number))
                                               : std::nullopt;
}

std::optional<float> SettingsDTO::TryGetFloat(std::string_view name) const {
  float number = 0;
  return engine::ParseNumbers(TryGetValueNotEmpty(name).value_or(""), &number, 1) == 1
             ? std::optional(number)
             : std::nullopt;
}

// Capitals don't matter, so TRUE is true. Any other text, such as 1 or yes, gives nothing and not
// false, which leaves the default to the caller.
std::optional<bool> SettingsDTO::TryGetBool(std::string_view name) const {
  const std::string text = core::ToLower(TryGetValueNotEmpty(name).value_or(""));
  return text == "true" || text == "false" ? std::optional(text == "true") : std::nullopt;
}

// For counters, where nothing and zero mean the same: a missing value gives 0, and so does -3.
int SettingsDTO::GetCount(std::string_view name) const {
  return std::max(TryGetInt(name).value_or(0), 0);
}

// What its numbers stand for ---------------------------------------------------------------------

puzzle::LevelDifficulty DbDataConvertersIos::Difficulty(int difficulty) {
  using enum puzzle::LevelDifficulty;
  // Numbers between the steps are not rounded: 25 is Undefined, as is 0.
  switch (difficulty) {
    case 20:
      return Easy;
    case 30:
      return Medium;
    case 40:
      return Hard;
    case 50:
      return Expert;
    case 60:
      return Evil;
    default:
      return Undefined;
  }
}

puzzle::GameType DbDataConvertersIos::GameType(int type) {
  using enum puzzle::GameType;
  // Whatever is neither 0 nor 1 counts as an event, unknown numbers included.
  return type == 0 ? Default : type == 1 ? DailyChallenge : LiveOps;
}

// Compares with the values of today's enum, so renumbering GameMode would change how old games are
// read. A number that none of them has becomes Classic.
puzzle::GameMode DbDataConvertersIos::GameMode(int mode) {
  auto known = puzzle::GameMode::Classic;
  for (const auto value : engine::EnumValues<puzzle::GameMode>())
    if (static_cast<int>(value) == mode) known = value;
  return known;
}

// Reading ----------------------------------------------------------------------------------------

const char* const DbDataProviderOldIos::Tables =
    "CREATE TABLE completed(id INTEGER PRIMARY KEY, tl, difficulty, lid, gametime, mistakes,"
    " hints_used, statistics, type, tips_used, score, mode);"
    "CREATE TABLE started(id INTEGER PRIMARY KEY, tl, difficulty, lid, type, statistics, mode);"
    "CREATE TABLE dc_levels(year, month, day, lid, difficulty, percentage, mistakes, tips_counter,"
    " tips_used_counter, undos_used_counter, mistakes_global, wait_restart);"
    "CREATE TABLE dc_months(year, month, data);"
    "CREATE TABLE seasonal_awards(season_id, theme, type, tl);"
    "CREATE TABLE sessions(id INTEGER PRIMARY KEY, tl);"
    "CREATE TABLE settings(name, value); CREATE TABLE seasonal_settings(name, value)";

// The table of completed games is what marks a database as one of this edition.
bool DbDataProviderOldIos::IsIn(puzzle::DbConnection& db) { return HasTable(db, "completed"); }

// SQL takes no parameter in place of a table name, so the name is joined into the text and should
// be a constant of the code. The count stays 0 when no row is delivered.
int DbDataProviderOldIos::CountRows(const std::string& table) {
  int count = 0;
  ForEachRow(table, "SELECT count(*) FROM " + table,
             [&](const Row& row) { count = CountIn(row, 0); });
  return count;
}

std::optional<DateTime> DbDataProviderOldIos::GetInstallDate() {
  std::optional<DateTime> date;
  // The session with the lowest id stands for the installation. If its time is impossible or lies
  // after the present, there is no date; later sessions are not tried instead.
  ForEachRow("sessions", "SELECT tl FROM sessions ORDER BY id LIMIT 1", [&](const Row& row) {
    const std::int64_t first = row.Integer(0);
    if (IsTime(first) && first <= _now.UnixSeconds()) date = DateTime::FromUnix(first);
  });
  return date;
}

namespace {

// What both tables of games begin with.
StartedGameDTO ReadStart(const puzzle::DbRows& row) {
  // Expects id, tl, difficulty, lid, type and mode as the first six columns, in this order. Both
  // statements that use it begin so; further columns start at 6.
  const std::int64_t time = row.Integer(1);
  return {CountIn(row, 0), time,           time, CountIn(row, 2), CountIn(row, 3),
          CountIn(row, 4), CountIn(row, 5)};
}

}  // namespace

std::vector<CompletedGameDTO> DbDataProviderOldIos::GetCompletedLevels() {
  std::vector<CompletedGameDTO> games;
  // IS NOT 0 also keeps rows where statistics is NULL, which <> 0 would drop.
  ForEachRow("completed",
             "SELECT id, tl, difficulty, lid, type, mode, gametime, mistakes, score, hints_used,"
             " tips_used FROM completed WHERE statistics IS NOT 0 LIMIT 1000000",
             [&](const Row& row) {
               games.push_back({ReadStart(row), CountIn(row, 6), CountIn(row, 7), CountIn(row, 8),
                                CountIn(row, 9), CountIn(row, 10)});
             });
  // Works on the whole list, so it waits until the last row is read.
  MakeTimesPossible(games, _now);
  return games;
}

std::vector<StartedGameDTO> DbDataProviderOldIos::GetStartedLevels() {
  std::vector<StartedGameDTO> games;
  // The same filter as for completed games, so that the two lists fit together.
  ForEachRow("started",
             "SELECT id, tl, difficulty, lid, type, mode FROM started WHERE statistics IS NOT 0"
             " LIMIT 1000000",
             [&](const Row& row) { games.push_back(ReadStart(row)); });
  MakeTimesPossible(games, _now);
  return games;
}

std::vector<DcLevelDTO> DbDataProviderOldIos::GetDCLevels() {
  std::vector<DcLevelDTO> levels;
  ForEachRow("dc_levels",
             "SELECT year, month, day, lid, difficulty, percentage, mistakes, mistakes_global,"
             " tips_counter, tips_used_counter, undos_used_counter, wait_restart FROM dc_levels"
             " LIMIT 100000",
             [&](const Row& row) {
               // A row whose date does not exist is skipped, and the others are still read. The
               // columns follow the fields of DcLevelDTO, not the order in the table:
               // mistakes_global comes right after mistakes.
               if (const auto date = ReadDate(CountIn(row, 0), CountIn(row, 1), CountIn(row, 2)))
                 levels.push_back({*date, CountIn(row, 3), CountIn(row, 4), CountIn(row, 5),
                                   CountIn(row, 6), CountIn(row, 7), CountIn(row, 8),
                                   CountIn(row, 9), CountIn(row, 10), CountIn(row, 11)});
             });
  return levels;
}

std::vector<DcMonthDTO> DbDataProviderOldIos::GetDcMonths() {
  std::vector<DcMonthDTO> months;
  ForEachRow("dc_months", "SELECT year, month, data FROM dc_months LIMIT 10000",
             [&](const Row& row) {
               // The table has no day, so the first one stands for the month and lets ReadDate
               // check the year and the month.
               const auto month = ReadDate(CountIn(row, 0), CountIn(row, 1), 1);
               if (!month) return;
               const int days = DailyChallengeUtils::DaysInMonth(*month);
               // Cuts what goes beyond the month: of 31 characters for a month of 30 days the last
               // is dropped. A shorter text stays as it is, so readers must not expect one
               // character for each day.
               months.push_back({*month, TextIn(row, 2).substr(0, static_cast<std::size_t>(days))});
             });
  return months;
}

std::vector<SeasonalAwardDTO> DbDataProviderOldIos::GetSeasonalAwards() {
  std::vector<SeasonalAwardDTO> awards;
  ForEachRow("seasonal_awards",
             "SELECT season_id, theme, type, tl FROM seasonal_awards LIMIT 10000",
             [&](const Row& row) {
               // The time is passed on as stored, without the check that games get from
               // MakeTimesPossible.
               awards.push_back({CountIn(row, 0), TextIn(row, 1), CountIn(row, 2), row.Integer(3)});
             });
  return awards;
}

std::vector<StreakDTO> DbDataProviderOldIos::GetStreaks(bool nomistakes) {
  // Both tables are read with the same columns, so the flag decides on nothing but the name.
  const std::string table = nomistakes ? "streaks_nomistakes" : "streaks";
  std::vector<StreakDTO> streaks;
  ForEachRow(table,
             "SELECT id, streak, tl, gameType, difficulty, statistics, mode FROM " + table +
                 " LIMIT 10000",
             [&](const Row& row) {
               streaks.push_back({CountIn(row, 0), CountIn(row, 1), row.Integer(2), CountIn(row, 3),
                                  CountIn(row, 4), CountIn(row, 5), CountIn(row, 6)});
             });
  return streaks;
}

SettingsDTO DbDataProviderOldIos::ReadSettings(const std::string& table) {
  SettingsDTO settings;
  // Serves any table that has the columns name and value. Values of other types become text here
  // as well, and the TryGet methods parse them again.
  ForEachRow(table, "SELECT name, value FROM " + table + " LIMIT 10000",
             [&](const Row& row) { settings.Values.emplace(TextIn(row, 0), TextIn(row, 1)); });
  return settings;
}

}  // namespace migration

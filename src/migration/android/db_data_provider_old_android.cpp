/*
 * Reads games and medals from the tables of an earlier Android edition and turns their texts into
 * the types of the puzzle. ReadGames has to run first: it fills _games, from which the getters for
 * started, completed, daily and unfinished levels choose. The medals and the count of completed
 * levels are asked of the database directly. Each query goes through ForEachRow, which logs a
 * database error and keeps the query in _problem, so callers get what was read until then.
 */
#include "migration/android/db_data_provider_old_android.h"

#include <algorithm>
#include <limits>
#include <set>

#include "engine/base/log.h"
#include "migration/old_files.h"
#include "migration/save_rows.h"

namespace migration {

using puzzle::DbRows;

namespace {

constexpr std::size_t LongestBoard = 1 << 16;  // a large one with all its notes has a quarter of it
constexpr std::size_t LongestWord = 64;

// Brings a 64-bit value into the range of a count before it is narrowed: -5 becomes 0, and
// 3000000000 becomes the largest int instead of wrapping round.
int Count(const DbRows& row, int column) {
  return static_cast<int>(
      std::clamp<std::int64_t>(row.Integer(column), 0, std::numeric_limits<int>::max()));
}

std::string Text(const DbRows& row, int column, std::size_t longest = LongestWord) {
  std::string text = row.Text(column);
  // A text that is too long is dropped whole, since a part of it could pass for a valid but
  // different value.
  return text.size() <= longest ? text : "";
}

SudokuGameDTO ReadGame(const DbRows& row) {
  // The numbers are places in the column list of ReadGames, so the two have to be changed
  // together. Columns 9 to 11 are read further down.
  SudokuGameDTO game{.type = Text(row, 0),
                     .id = Count(row, 1),
                     .seasonId = Count(row, 2),
                     .levelId = Count(row, 3),
                     .complexity = Text(row, 4),
                     .state = Text(row, 5),
                     .time = Count(row, 6),
                     .lastPlayed = row.Integer(7),
                     .hintsLeft = Count(row, 8),
                     .attempt = Count(row, 12),
                     .mistakesLimit = Count(row, 13),
                     .mistakesCount = Count(row, 14),
                     .mistakesCountAll = Count(row, 15),
                     .score = Count(row, 16),
                     .hintsEnded = Count(row, 17),
                     .hintsZero = Count(row, 18),
                     .erases = Count(row, 19),
                     .undoes = Count(row, 20),
                     .notesFilled = Count(row, 21),
                     .pencilOn = Count(row, 22),
                     .pencilOff = Count(row, 23),
                     .scoreTime = Count(row, 24)};
  // Only a NULL leaves the date unset, and GetDCLevels goes by whether it is set.
  if (!row.IsNull(11)) game.dcDate = Text(row, 11);
  // The long board texts are read only for games that can be continued, which keeps a long history
  // small in memory. The state has to be read before this question.
  if (!game.IsInProgress()) return game;
  game.cells = Text(row, 9, LongestBoard);
  game.solution = Text(row, 10, LongestBoard);
  return game;
}

}  // namespace

// What its texts stand for ------------------------------------------------------------------------

puzzle::LevelDifficulty DbDataConvertersAndroid::GameComplexity(std::string_view text) {
  // The place in this list is the value of the enum, so the order must follow LevelDifficulty:
  // "HARD" is at 2. Capitals matter, and an unknown text gives Undefined.
  constexpr std::string_view names[] = {"EASY", "MEDIUM", "HARD", "EXPERT", "FAST", "GIANT"};
  const auto* const found = std::ranges::find(names, text);
  return found == std::end(names) ? puzzle::LevelDifficulty::Undefined
                                  : static_cast<puzzle::LevelDifficulty>(found - names);
}

puzzle::GameMode DbDataConvertersAndroid::GameMode(std::string_view text) {
  // Any other text, an empty one included, counts as a classic game.
  return text == "killer" ? puzzle::GameMode::Killer : puzzle::GameMode::Classic;
}

puzzle::GameType DbDataConvertersAndroid::GameType(const std::optional<std::string>& dcDate,
                                                   int seasonId) {
  // The date is asked first, so a game with both a date and a season is a daily one.
  if (dcDate && !dcDate->empty()) return puzzle::GameType::DailyChallenge;
  return seasonId != 0 ? puzzle::GameType::LiveOps : puzzle::GameType::Default;
}

std::optional<engine::DateTime> DbDataConvertersAndroid::Date(std::string_view text, char between) {
  // Expects day, month and year of fixed width with the given sign between them. With a dot,
  // "05.12.2020" is put together as "2020-12-05" for parsing.
  if (text.size() != 10 || text[2] != between || text[5] != between) return std::nullopt;
  const auto part = [&](std::size_t at, std::size_t length) {
    return std::string(text.substr(at, length));
  };
  const auto date = engine::DateTime::Parse(part(6, 4) + "-" + part(3, 2) + "-" + part(0, 2));
  // A date that parses must also lie in the range that IsTime accepts.
  return date && IsTime(date->UnixSeconds()) ? date : std::nullopt;
}

// Reading ----------------------------------------------------------------------------------------

template <class Action>
void DbDataProviderOldAndroid::ForEachRow(const char* query, Action action) {
  // The loop is inside the try as well, so an error halfway ends the reading but keeps the rows
  // already handled. Other exceptions pass through.
  try {
    DbRows rows = _db.Select(query);
    while (rows.Next()) action(rows);
  } catch (const puzzle::DbError&) {
    engine::LogCurrentException("reading the earlier edition's games");
    _problem = query;
  }
}

const char* const DbDataProviderOldAndroid::Tables =
    "CREATE TABLE SudokuGame(type, id, seasonId, levelId, complexity, state, time, lastPlayed,"
    " hintsLeft, cells, solution, dcDate, attempt, mistakesLimit, mistakesCount, mistakesCountAll,"
    " score, hintsEnded, hintsZero, erases, undoes, notesFilled, pencilOn, pencilOff, scoreTime);"
    "CREATE TABLE SeasonMedal(date, seasonId, medal)";

bool DbDataProviderOldAndroid::IsIn(puzzle::DbConnection& db) { return HasTable(db, "SudokuGame"); }

int DbDataProviderOldAndroid::GetCompletedLevelsCount() {
  // Stays 0 if the query fails. It counts rows as they are, without the check of ids that
  // ReadGames makes.
  int count = 0;
  ForEachRow("SELECT COUNT(*) FROM SudokuGame WHERE state = 'COMPLETED'",
             [&](const DbRows& row) { count = Count(row, 0); });
  return count;
}

void DbDataProviderOldAndroid::ReadGames(const engine::DateTime& now) {
  const std::int64_t latest = now.UnixSeconds();
  // A game without a believable time gets that of the last row that had one, or now if there was
  // none yet. After rows with a good time and then 0, the second takes the first's time, so the
  // result depends on the order of the rows.
  std::int64_t played = latest;
  std::set<int> ids;
  const auto add = [&](const DbRows& row) {
    SudokuGameDTO game = ReadGame(row);
    // The column is in milliseconds, the limits are in seconds.
    const std::int64_t seconds = game.lastPlayed / 1000;
    if (seconds >= FirstTime && seconds <= latest) played = seconds;
    game.playedAt = played;
    // Ids start at 1, and negative ones have already become 0, so both are left out. Of rows with
    // the same id the first is kept. The set lives for one call, so a second call would add the
    // games again.
    if (game.id > 0 && ids.insert(game.id).second) _games.push_back(std::move(game));
  };
  ForEachRow(
      "SELECT type, id, seasonId, levelId, complexity, state, time, lastPlayed, hintsLeft, cells,"
      " solution, dcDate, attempt, mistakesLimit, mistakesCount, mistakesCountAll, score,"
      " hintsEnded, hintsZero, erases, undoes, notesFilled, pencilOn, pencilOff, scoreTime"
      " FROM SudokuGame LIMIT 1000000",
      add);
}

namespace {

// The test may be a member function or a lambda, as the ranges algorithm can call both. The games
// keep the order in which they were read.
template <class Test>
DbDataProviderOldAndroid::Choice Among(const std::vector<SudokuGameDTO>& games, Test test) {
  DbDataProviderOldAndroid::Choice chosen;
  std::ranges::copy_if(games, std::back_inserter(chosen), test);
  return chosen;
}

}  // namespace

DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetStartedLevels() const {
  return Among(_games, &SudokuGameDTO::IsStarted);
}
DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetCompletedLevels() const {
  // Daily games are left out here and come from GetDCLevels, which takes them in any state, so no
  // game is in both.
  return Among(_games,
               [](const SudokuGameDTO& game) { return game.IsCompleted() && !game.dcDate; });
}
DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetDCLevels() const {
  return Among(_games, [](const SudokuGameDTO& game) { return game.dcDate.has_value(); });
}
DbDataProviderOldAndroid::Choice DbDataProviderOldAndroid::GetLevelsInProgress() const {
  return Among(_games, &SudokuGameDTO::IsInProgress);
}

std::vector<AchievementDTO> DbDataProviderOldAndroid::GetAchievements() {
  std::vector<AchievementDTO> medals;
  // The order of the columns is that of the fields of AchievementDTO. A failed query leaves the
  // list with the medals read so far, or empty.
  ForEachRow("SELECT date, seasonId, medal FROM SeasonMedal LIMIT 10000", [&](const DbRows& row) {
    medals.push_back({Text(row, 0), Count(row, 1), Text(row, 2)});
  });
  return medals;
}

}  // namespace migration

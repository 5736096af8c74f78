/*
 * Copies rows of an earlier edition into the SQLite save database and reads a few tables back for
 * other migrations. Plain lists go through Insert, which runs one statement per row by way of
 * Execute and reports to the watch after each, so a cancelled import ends between two rows. A
 * board is spread over three tables: excluded_levels holds the deal, while saved_progress and
 * saved_history refer to its id. FreeLevelId therefore comes before SetSavedProgress, and PutOnTop
 * has to move the references along with the deal. SetHistory derives the totals from what is in
 * the database by then, so it comes last.
 */
#include "migration/db_data_provider.h"

#include <algorithm>

#include "puzzle/progress/game_helpers.h"
#include "puzzle/save/game_history.h"
#include "puzzle/save/save_manager.h"
#include "puzzle/save/sqlite_migration_tool.h"

namespace migration {

using puzzle::DbRows;

namespace {

// Gives back what the action returns. A DbError becomes a MigrationDbException that names the
// statement; other exceptions pass unchanged, among them the one that OnWritten throws inside
// SetHistory.
template <class Action>
auto Checked(const char* statement, const Action& action) {
  try {
    return action();
  } catch (const puzzle::DbError& error) {
    throw MigrationDbException(error.what(), statement);
  }
}

}  // namespace

// The result counts the rows that were changed: RemoveEarlierState relies on that to tell whether
// a board was there. The values are bound to the placeholders in their order.
template <class... Values>
int DbDataProvider::Execute(const char* statement, const Values&... values) {
  return Checked(statement, [&] { return _db.Execute(statement, values...); });
}

// The member pointers must stand in the order of the placeholders: SetCompletedLevels passes id
// for the first and time_unix for the second. An empty list runs no statement and leaves Written
// at the value of the list before.
template <class Row, class... Members>
void DbDataProvider::Insert(const char* statement, const std::vector<Row>& rows,
                            Members Row::*... members) {
  for (std::size_t i = 0; i < rows.size(); ++i) {
    Execute(statement, rows[i].*members...);
    OnWritten(i + 1, rows.size());
  }
}

// The count starts at 1 and comes after the row is written, so the division never meets an empty
// list. The third of four rows gives 0.75, the last one exactly 1.
void DbDataProvider::OnWritten(std::size_t count, std::size_t all) const {
  if (!_watch) return;
  _watch->Written = static_cast<float>(count) / static_cast<float>(all);
  // The row just counted is in the database already. Taking it back is up to whoever holds the
  // transaction.
  if (_watch->IsCancelled) throw MigrationDbException("the game ends", "");
}

bool DbDataProvider::HasGames() {
  return _db.Number("SELECT 1 FROM game_history LIMIT 1").has_value();
}
// SQLite keeps in sqlite_sequence the highest number that each AUTOINCREMENT table has given, even
// when the row is gone since. The maximum over them is thus a common floor for new ids in all
// these tables.
std::int64_t DbDataProvider::LastId() {
  return _db.Number("SELECT max(seq) FROM sqlite_sequence").value_or(0);
}

// Games ------------------------------------------------------------------------------------------

void DbDataProvider::SetStartedLevels(const StartedLevelsDTO& rows) {
  using Row = StartedLevelDTO;
  Insert(
      "INSERT INTO started_levels(id, level_id, mode, game_type, difficulty, time_unix)"
      " VALUES(?, ?, ?, ?, ?, ?)",
      rows, &Row::id, &Row::level_id, &Row::mode, &Row::game_type, &Row::difficulty,
      &Row::time_unix);
}
void DbDataProvider::SetCompletedLevels(const CompletedLevelsDTO& rows) {
  Insert("INSERT INTO completed_levels(id, time_unix) VALUES(?, ?)", rows, &CompletedLevelDTO::id,
         &CompletedLevelDTO::time_unix);
}
void DbDataProvider::SetDCCompletedLevels(const DCCompletedLevelsDTO& rows) {
  using Row = DCCompletedLevelDTO;
  Insert("INSERT INTO dc_completed_levels(id, time_unix, date_unix) VALUES(?, ?, ?)", rows,
         &Row::id, &Row::time_unix, &Row::date_unix);
}
void DbDataProvider::SetStatistics(const StatisticsDTO& rows, bool isDailyChallenge) {
  using Row = StatisticDTO;
  // Both tables have the same columns, so the flag picks the statement and the members stay the
  // same.
  Insert(isDailyChallenge
             ? "INSERT INTO dc_statistics(id, time_played, score, mistakes) VALUES(?, ?, ?, ?)"
             : "INSERT INTO statistics(id, time_played, score, mistakes) VALUES(?, ?, ?, ?)",
         rows, &Row::id, &Row::time_played, &Row::score, &Row::mistakes);
}
void DbDataProvider::SetExcludedLevels(const ExcludedLevelsDTO& rows) {
  using Row = ExcludedLevelDTO;
  Insert(
      "INSERT INTO excluded_levels(id, level_id, mode, game_type, difficulty)"
      " VALUES(?, ?, ?, ?, ?)",
      rows, &Row::id, &Row::level_id, &Row::mode, &Row::game_type, &Row::difficulty);
}

void DbDataProvider::SetImportedGames(const ImportedGamesDTO& rows) {
  using Row = ImportedGameDTO;
  // Insert reaches its rows by index in a vector, hence the copy.
  Insert("INSERT INTO imported_games(source, id, time) VALUES(?, ?, ?)",
         std::vector(rows.begin(), rows.end()), &Row::source, &Row::id, &Row::time);
}
ImportedGamesDTO DbDataProvider::GetImportedGames() {
  ImportedGamesDTO games;
  DbRows rows = _db.Select("SELECT source, id, time FROM imported_games");
  while (rows.Next())
    games.insert({static_cast<int>(rows.Integer(0)), rows.Integer(1), rows.Integer(2)});
  return games;
}

void DbDataProvider::SetHistory(std::vector<puzzle::GameRecord> games) {
  // Stable, so that events of the same time keep the order in which the caller listed them.
  std::ranges::stable_sort(games, {}, &puzzle::GameRecord::Time);
  // The calendar would take back what was played of these days since.
  for (puzzle::GameRecord& game : games)
    if (game.What == puzzle::GameRecord::Event::Lost) game.Day = {};
  // InsertGame has its own SQL, so an error carries this label instead of the full statement.
  // OnWritten is called in here too, which lets a long history be watched and cancelled like the
  // other lists.
  Checked("INSERT INTO game_history", [&] {
    for (std::size_t i = 0; i < games.size(); ++i) {
      puzzle::InsertGame(_db, games[i]);
      OnWritten(i + 1, games.size());
    }
  });
  using puzzle::SqliteMigrationTool, puzzle::SqliteMigrationToolSettings;
  const SqliteMigrationTool tool(SqliteMigrationToolSettings::Load());
  // Has to follow the last insertion, as games that are added later would be missing from the
  // totals. It runs for an empty list as well.
  Checked("INSERT INTO level_totals", [&] { tool.DeriveTotals(_db); });
}

// What was won beside levels ---------------------------------------------------------------------

// Of the game's own cups only the history knows the month.
void DbDataProvider::SetCups(const CupsDTO& rows) {
  // A cup becomes an event in game_history, not a row in the table cups that GetCups reads. Its
  // month serves both as the time and as the day of the event.
  for (const CupDTO& row : rows) {
    const engine::DateTime month{puzzle::TimestampToDateTime(row.receipt_time_unix, false).Ticks};
    puzzle::GameRecord cup{.What = puzzle::GameRecord::Event::Cup,
                           .Type = puzzle::GameType::DailyChallenge,
                           .Time = month,
                           .Day = month};
    // The column day holds Unix seconds while DateTime counts ticks, so the month is converted
    // back before the two are compared.
    const std::int64_t seconds =
        (month.Ticks - engine::DateTime::UnixEpoch) / engine::DateTime::TicksPerSecond;
    // Asked anew for each row, so this also finds a cup that the same call has just inserted: a
    // month listed twice gives one cup.
    if (!_db.Number("SELECT 1 FROM game_history WHERE kind = ? AND day = ?", cup.What, seconds))
      puzzle::InsertGame(_db, cup);
  }
}

void DbDataProvider::SetMedals(const SeasonMedalsNewDTO& rows) {
  using Row = SeasonMedalNewDTO;
  // Numbered parameters let each value be bound once and used twice. The condition sees the rows
  // inserted before, so a medal repeated within the list is dropped too, while SILVER beside GOLD
  // of the same season and time stays.
  Insert(
      "INSERT INTO season_medal(receipt_time_unix, seasonId, medal) SELECT ?1, ?2, ?3"
      " WHERE NOT EXISTS (SELECT 1 FROM season_medal"
      " WHERE receipt_time_unix = ?1 AND seasonId = ?2 AND medal = ?3)",
      rows, &Row::receipt_time_unix, &Row::seasonId, &Row::medal);
}

// Boards -----------------------------------------------------------------------------------------

// Boards that were saved here have a version. Its number may have grown by a million.
bool DbDataProvider::RemoveEarlierState(const puzzle::GameRecord& game, std::int64_t playedAt) {
  // A day matches when the midnights are less than 43200 seconds, or twelve hours, apart: two
  // hours of travel make 7200 and still match, the next day is 86400 away and does not. The inner
  // abs makes the sign of the stored date irrelevant.
  if (game.Type == puzzle::GameType::DailyChallenge)
    return Execute(
               "DELETE FROM dc_saved_progress WHERE version IS NULL AND time_unix < ?"
               " AND abs(abs(date) - ?) < 43200",
               playedAt, puzzle::ToUnixTimestamp(game.Day)) > 0;
  // A board that FreeLevelId has moved is found as well: 1000009 and 9 both leave 9. The 1000000
  // in the statement must stay equal to BehindAllPacks. The deal itself remains in
  // excluded_levels, and other types of games remove nothing.
  return game.Type == puzzle::GameType::Default &&
         Execute(
             "DELETE FROM saved_progress WHERE version IS NULL AND time_unix < ? AND excluded_id IN"
             " (SELECT id FROM excluded_levels WHERE id = excluded_id"
             "  AND level_id % 1000000 = ? AND mode = ? AND difficulty = ? AND game_type = 0)",
             playedAt, game.LevelId % puzzle::SaveManager::BehindAllPacks, game.Mode,
             game.Difficulty) > 0;
}

// Tries the plain number first and then goes up by a million until no board has it: 9, 1000009,
// 2000009. A number that comes in as 1000009 starts again at 9. Deals without a board don't count
// as taken, since SetSavedProgress replaces those.
int DbDataProvider::FreeLevelId(const ExcludedLevelDTO& level) {
  constexpr int BehindAllPacks = puzzle::SaveManager::BehindAllPacks;
  int id = level.level_id % BehindAllPacks;
  while (
      _db.Number("SELECT 1 FROM excluded_levels JOIN saved_progress ON excluded_id = id"
                 " WHERE level_id = ? AND mode = ? AND difficulty = ? AND game_type = 0",
                 id, level.mode, level.difficulty))
    id = id % BehindAllPacks + (id / BehindAllPacks + 1) * BehindAllPacks;
  return id;
}

// The level number should come from FreeLevelId. Were there a board under it, deleting its deal
// here would leave that board without one.
void DbDataProvider::SetSavedProgress(const SavedProgressDTO& board,
                                      const ExcludedLevelDTO& level) {
  // A board belongs to the first time that its level was dealt: this is it now.
  Execute(
      "DELETE FROM excluded_levels WHERE level_id = ? AND mode = ? AND difficulty = ?"
      " AND game_type = 0",
      level.level_id, level.mode, level.difficulty);
  SetExcludedLevels({level});
  // The deal's id links the two rows. No version is written, and by that RemoveEarlierState knows
  // a board that came with a copy.
  Execute("INSERT INTO saved_progress(excluded_id, data, level, time_unix) VALUES(?, ?, ?, ?)",
          level.id, board.data, board.config, board.playedAt);
}

// Higher ids were dealt later, so the highest one that has a board is the last. The join leaves
// out deals whose board is gone.
std::optional<std::int64_t> DbDataProvider::TopBoard(puzzle::GameMode mode) {
  return _db.Number(
      "SELECT max(id) FROM excluded_levels JOIN saved_progress ON excluded_id = id WHERE mode = ?",
      mode);
}

// The order of boards is that of their ids, so the deal is copied to a new id and the old one
// removed. An unknown id, or one that is on top of its mode already, changes nothing.
void DbDataProvider::PutOnTop(std::int64_t excludedId) {
  const auto mode = _db.Number("SELECT mode FROM excluded_levels WHERE id = ?", excludedId);
  if (!mode || TopBoard(static_cast<puzzle::GameMode>(*mode)) == excludedId) return;
  // Without an id in the list SQLite assigns a new one, above those in the table. The old row must
  // still exist here, as the copy is read from it.
  Execute(
      "INSERT INTO excluded_levels(level_id, mode, game_type, difficulty)"
      " SELECT level_id, mode, game_type, difficulty FROM excluded_levels WHERE id = ?",
      excludedId);
  // Read before another insertion can replace it.
  const std::int64_t top = _db.LastInsertedId();
  Execute("UPDATE saved_progress SET excluded_id = ? WHERE excluded_id = ?", top, excludedId);
  // Boards of other game types have numbers of their own, which may be equal; the condition on
  // game_type keeps their moves where they are.
  Execute("UPDATE saved_history SET board = ? WHERE board = ? AND game_type = 0", top, excludedId);
  Execute("DELETE FROM excluded_levels WHERE id = ?", excludedId);
}

// Midnights differ by some hours for a player who has travelled.
void DbDataProvider::SetDCSavedProgresses(const SavedProgressesDTO& rows) {
  using Row = SavedProgressDTO;
  // The first board of a day wins, also within one list: a second one two hours off is 7200
  // seconds away and is skipped.
  Insert(
      "INSERT INTO dc_saved_progress(id, date, config, data, time_unix) SELECT ?1, ?2, ?3, ?4,"
      " ?5 WHERE NOT EXISTS (SELECT 1 FROM dc_saved_progress WHERE abs(date - ?2) < 43200)",
      rows, &Row::id, &Row::date, &Row::config, &Row::data, &Row::playedAt);
}
void DbDataProvider::SetLiveopsSavedProgresses(const SavedProgressesDTO& rows) {
  using Row = SavedProgressDTO;
  Insert(
      "INSERT INTO liveops_saved_progress(id, event_id, level_id, config, data)"
      " VALUES(?, ?, ?, ?, ?)",
      rows, &Row::id, &Row::event_id, &Row::level_id, &Row::config, &Row::data);
}

// Reading ----------------------------------------------------------------------------------------

DCCompletedLevelsDTO DbDataProvider::GetDcCompletedLevels() {
  DCCompletedLevelsDTO levels;
  DbRows rows = _db.Select("SELECT id, time_unix, date_unix FROM dc_completed_levels");
  while (rows.Next()) levels.push_back({rows.Integer(0), rows.Integer(1), rows.Integer(2)});
  return levels;
}

SavedProgressesDTO DbDataProvider::GetDcSavedProgresees() {
  SavedProgressesDTO boards;
  // The time of the last move is not selected, so playedAt keeps its default in these rows.
  DbRows rows = _db.Select("SELECT id, date, config, data FROM dc_saved_progress WHERE date > 0");
  while (rows.Next())
    boards.push_back({.id = rows.Integer(0),
                      .date = rows.Integer(1),
                      .config = rows.Blob(2),
                      .data = rows.Blob(3)});
  return boards;
}

SavedProgressesDTO DbDataProvider::GetLiveopsSavedProgresees() {
  SavedProgressesDTO boards;
  DbRows rows = _db.Select(
      "SELECT id, event_id, level_id, config, data FROM liveops_saved_progress WHERE event_id > 0");
  // Designated initializers have to follow the order of the fields, so the column numbers jump:
  // config and data are columns 3 and 4, the event and the level 1 and 2.
  while (rows.Next())
    boards.push_back({.id = rows.Integer(0),
                      .config = rows.Blob(3),
                      .data = rows.Blob(4),
                      .event_id = static_cast<int>(rows.Integer(1)),
                      .level_id = static_cast<int>(rows.Integer(2))});
  return boards;
}

ExcludedLevelsDTO DbDataProvider::GetLiveopsCompletedLevels() {
  ExcludedLevelsDTO levels;
  // In this database 1 stands for LiveOps. The tables of the earlier iOS edition count
  // differently: there 1 is the daily challenge.
  DbRows rows =
      _db.Select("SELECT id, level_id, mode, difficulty FROM excluded_levels WHERE game_type = 1");
  while (rows.Next())
    levels.push_back({rows.Integer(0), static_cast<int>(rows.Integer(1)),
                      static_cast<puzzle::GameMode>(rows.Integer(2)), puzzle::GameType::LiveOps,
                      static_cast<puzzle::LevelDifficulty>(rows.Integer(3))});
  return levels;
}

CupsDTO DbDataProvider::GetCups() {
  CupsDTO cups;
  DbRows rows = _db.Select("SELECT receipt_time_unix FROM cups");
  while (rows.Next()) cups.push_back({rows.Integer(0)});
  return cups;
}

SeasonMedalsNewDTO DbDataProvider::GetMedals() {
  SeasonMedalsNewDTO medals;
  DbRows rows = _db.Select("SELECT receipt_time_unix, seasonId, medal FROM season_medal");
  while (rows.Next())
    medals.push_back({rows.Integer(0), static_cast<int>(rows.Integer(1)), rows.Text(2)});
  return medals;
}

}  // namespace migration

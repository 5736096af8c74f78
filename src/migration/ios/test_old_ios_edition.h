/*
 * Builds a database and board files like those of the earlier iOS edition, so that tests can
 * import them. The constructor makes the tables, the methods add rows through connections of their
 * own, and Board answers the bytes of a board, which the caller writes to a file himself.
 */
#pragma once
// For tests: what the earlier iOS edition has left in a folder.
#include "migration/ios/db_data_provider_old_ios.h"
#include "migration/ios/old_progress.h"
#include "migration/test_old_files.h"

namespace migration {

class TestOldIosEdition : public TestOldFiles {
 public:
  // Most rows below are inserted without column names, so the order of the columns here and that
  // of the values there must change together. The table streaks_nomistakes takes its columns from
  // streaks, which has no rows yet.
  explicit TestOldIosEdition(std::filesystem::path folder)
      : TestOldFiles(
            std::move(folder), "sudoku.db",
            "CREATE TABLE completed(id INTEGER PRIMARY KEY, tl INTEGER, difficulty INTEGER,"
            " lid INTEGER, gametime INTEGER, mistakes INTEGER, hints_used INTEGER,"
            " statistics INTEGER, type INTEGER, tips_used INTEGER, score INTEGER, mode INTEGER);"
            "CREATE TABLE started(id INTEGER PRIMARY KEY, tl INTEGER, difficulty INTEGER,"
            " lid INTEGER, type INTEGER, statistics INTEGER, mode INTEGER);"
            "CREATE TABLE dc_levels(name TEXT, year INTEGER, month INTEGER, day INTEGER,"
            " lid INTEGER, difficulty INTEGER, percentage INTEGER, mistakes INTEGER,"
            " tips_counter INTEGER, tips_used_counter INTEGER, undos_used_counter INTEGER,"
            " mistakes_global INTEGER, wait_restart INTEGER);"
            "CREATE TABLE dc_months(name TEXT, month INTEGER, year INTEGER, days INTEGER,"
            " data TEXT, tl INTEGER);"
            "CREATE TABLE seasonal_awards(season_id INTEGER, theme TEXT, type INTEGER, tl INTEGER);"
            "CREATE TABLE sessions(id INTEGER PRIMARY KEY, tl INTEGER);"
            "CREATE TABLE streaks(id INTEGER PRIMARY KEY, streak INTEGER, tl INTEGER,"
            " gameType INTEGER, difficulty INTEGER, statistics INTEGER, mode INTEGER);"
            "CREATE TABLE streaks_nomistakes AS SELECT * FROM streaks;"
            "CREATE TABLE settings(name TEXT, value TEXT);"
            "CREATE TABLE seasonal_settings(name TEXT, value TEXT)") {}

  // Games that were begun; those that were won were begun, too.
  void Begin(const std::vector<StartedGameDTO>& games) const {
    puzzle::DbConnection db(File);
    // SQLite doesn't let synchronous change inside a transaction, so it comes before BEGIN. One
    // transaction for all rows is much faster than one for each.
    db.RunScript("PRAGMA synchronous=OFF; BEGIN");
    for (const StartedGameDTO& game : games) AddStart(db, game);
    // Without this the rows would be rolled back when the connection closes.
    db.RunScript("COMMIT");
  }
  // Each win leaves two rows, as it did there. The ids are the primary key of completed, so games
  // in one database need different ones.
  void Win(const std::vector<CompletedGameDTO>& games) const {
    puzzle::DbConnection db(File);
    db.RunScript("PRAGMA synchronous=OFF; BEGIN");
    for (const CompletedGameDTO& game : games) {
      AddStart(db, game);
      // The 1 among the values is the column statistics; the other eleven come from the game in
      // the order of the table.
      db.Execute("INSERT INTO completed VALUES(?, ?, ?, ?, ?, ?, ?, 1, ?, ?, ?, ?)", game.id,
                 game.tl, game.difficulty, game.lid, game.gametime, game.mistakes, game.hints_used,
                 game.type, game.tips_used, game.score, game.mode);
    }
    db.RunScript("COMMIT");
  }
  void AddDay(const DcLevelDTO& day) const {
    puzzle::DbConnection(File).Execute(
        "INSERT INTO dc_levels VALUES('', ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?, ?)", day.date.Year(),
        day.date.Month(), day.date.Day(), day.lid, day.difficulty, day.percentage, day.mistakes,
        day.tips_counter, day.tips_used_counter, day.undos_used_counter, day.mistakes_global,
        day.wait_restart);
  }
  // Rows are added and not replaced: the table has no key, so a name that is set twice stands
  // there twice. The table's name is joined to the text because SQL can't bind it as a parameter.
  void Set(const std::map<std::string, std::string>& settings,
           const char* table = "settings") const {
    puzzle::DbConnection db(File);
    for (const auto& [name, value] : settings)
      db.Execute(("INSERT INTO " + std::string(table) + " VALUES(?, ?)").c_str(), name, value);
  }

  // A board of nine columns, as its file holds it. The puzzle gives what lies below the first two
  // rows, and so many cells are filled in these.
  static engine::Bytes Board(int filled, std::int64_t seconds = 60) {
    // It starts with zeros, so cells that aren't written below are empty and no cell has notes.
    engine::Bytes bytes(GameProgressDTO::SizeOf);
    // The lowest byte comes first: 60 seconds are 600000 parts, 0x0927C0, stored as C0, 27, 09 and
    // zeros.
    for (std::size_t i = 0; i < 8; ++i)
      bytes[4 + i] = static_cast<std::uint8_t>(seconds * 10'000 >> 8 * i);
    for (int cell = 0; cell < 81; ++cell) {
      // The file goes column by column: cell 1, the second of the first row, is stored as number
      // 9, at byte 123.
      std::uint8_t* stored = &bytes[static_cast<std::size_t>(24 + 11 * (cell % 9 * 9 + cell / 9))];
      // Board(7) fills seven cells and leaves eleven of the first two rows empty; from 18 on the
      // number changes nothing.
      if (cell < filled || cell >= 18) stored[0] = static_cast<std::uint8_t>(Answer(cell));
      stored[1] = cell >= 18;
    }
    return bytes;
  }

 private:
  // It uses the caller's connection, so the row belongs to his transaction. The id is left to
  // SQLite, and a won game therefore doesn't share its id with its start.
  static void AddStart(puzzle::DbConnection& db, const StartedGameDTO& game) {
    db.Execute(
        "INSERT INTO started(tl, difficulty, lid, type, statistics, mode)"
        " VALUES(?, ?, ?, ?, 1, ?)",
        game.tl, game.difficulty, game.lid, game.type, game.mode);
  }
};

}  // namespace migration

/*
 * Creates an old database and settings files in a folder, so that the migration can be tested on
 * real files. The constructor makes empty tables, Add puts games in, Run changes anything else by
 * script, and Set writes one XML file. Each call opens its own connection and closes it again, so
 * the file can be read or copied between calls. Boards and solutions come from the same formula
 * and therefore match.
 */
#pragma once
// For tests: what the earlier Android edition has left in a folder.
#include "engine/base/files.h"
#include "migration/android/db_data_provider_old_android.h"
#include "migration/android/pref_utils.h"

namespace migration {

class TestOldEdition {
 public:
  // The tables are created without a check, so the name must be new in the folder.
  explicit TestOldEdition(std::filesystem::path folder, const std::string& name = "sudoku.db")
      : Folder(std::move(folder)), File(Folder / name) {
    std::filesystem::create_directories(Folder);
    puzzle::DbConnection db(File);
    db.RunScript(
        "PRAGMA synchronous=OFF;"
        "CREATE TABLE SudokuGame(id INTEGER PRIMARY KEY, type TEXT, seasonId INTEGER,"
        " levelId INTEGER, complexity TEXT, state TEXT, time INTEGER, lastPlayed INTEGER,"
        " hintsLeft INTEGER, cells TEXT, solution TEXT, dcDate TEXT, attempt INTEGER,"
        " mistakesLimit INTEGER, mistakesCount INTEGER, mistakesCountAll INTEGER, score INTEGER,"
        " hintsEnded INTEGER, hintsZero INTEGER, erases INTEGER, undoes INTEGER,"
        " notesFilled INTEGER, pencilOn INTEGER, pencilOff INTEGER, scoreTime INTEGER);"
        "CREATE TABLE SeasonMedal(date TEXT, seasonId INTEGER, medal TEXT)");
  }

  // Rows shift by three, bands by one.
  static int Answer(int cell) { return (cell / 9 * 3 + cell / 27 + cell % 9) % 9 + 1; }
  // Begins with 123456789456789123: cell 9 starts the second row with (3 + 0 + 0) % 9 + 1 = 4.
  // Without commas it is read digit by digit.
  static std::string Solution() {
    std::string digits;
    for (int cell = 0; cell < 81; ++cell) digits += std::to_string(Answer(cell));
    return digits;
  }
  // A killer board whose first cells are filled, and whose cages are three cells in a row.
  static std::string Board(int filled) {
    // All cells may be changed, even the filled ones, so a test that needs a given has to replace
    // a field. Board(7) has 1 to 7 in its first cells and "(0||1|0)" in the others.
    std::string text;
    for (int cell = 0; cell < 81; ++cell)
      text += "(" + std::to_string(cell < filled ? Answer(cell) : 0) + "||1|0)";
    text += "---cages_delimiter---";
    // Gives "0,1,2|3,4,5|" and so on, 27 cages in all.
    for (int cell = 0; cell < 81; ++cell)
      text += std::to_string(cell) + (cell % 3 == 2 ? "|" : ",");
    return text;
  }

  // A killer game. Times are seconds since 1970.
  void Add(const std::vector<SudokuGameDTO>& games) {
    puzzle::DbConnection db(File);
    db.RunScript("PRAGMA synchronous=OFF; BEGIN");
    // The values follow the order of the columns in CREATE TABLE, so both must change together. An
    // empty type, complexity, state, board or solution gets a default, which means that an empty
    // one can only be stored with Run. The time of the last play is turned into milliseconds,
    // while time and scoreTime go in as they are.
    for (const SudokuGameDTO& game : games)
      db.Execute("INSERT INTO SudokuGame VALUES(?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?,?)",
                 game.id, game.type.empty() ? "killer" : game.type, game.seasonId, game.levelId,
                 game.complexity.empty() ? "EASY" : game.complexity,
                 game.state.empty() ? "COMPLETED" : game.state, game.time, game.playedAt * 1000,
                 game.hintsLeft, game.cells.empty() ? Board(5) : game.cells,
                 game.solution.empty() ? Solution() : game.solution, game.dcDate, game.attempt,
                 game.mistakesLimit, game.mistakesCount, game.mistakesCountAll, game.score,
                 game.hintsEnded, game.hintsZero, game.erases, game.undoes, game.notesFilled,
                 game.pencilOn, game.pencilOff, game.scoreTime);
    // Without it the rows would be lost when the connection closes.
    db.RunScript("COMMIT");
  }
  void Run(const std::string& script) { puzzle::DbConnection(File).RunScript(script); }

  // A file with settings, as what stands in its map.
  void Set(const std::string& name, const std::string& values) const {
    // The values go in as raw XML, so the caller must escape them. The name is given without
    // ".xml", as for PrefUtils.
    engine::WriteWhole(
        Folder / (name + ".xml"),
        "<?xml version='1.0' encoding='utf-8' standalone='yes' ?>\n<map>" + values + "</map>");
  }

  // Folder must stay before File, whose path is built from it.
  const std::filesystem::path Folder, File;
};

}  // namespace migration

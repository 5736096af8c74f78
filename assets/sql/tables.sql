-- Everything that is saved of the games played. A file of an earlier version gets the tables that
-- it lacks; none is ever changed here. A trigger or an index that doesn't stand here, letter by
-- letter, makes a file a damaged one.

-- One row for each attempt that has ended. Its id is never given again, since the rows of wins
-- outlive it when the player clears the statistics.
CREATE TABLE IF NOT EXISTS started_levels(
  id INTEGER PRIMARY KEY AUTOINCREMENT, level_id INTEGER, difficulty INTEGER, mode INTEGER,
  game_type INTEGER NOT NULL DEFAULT 0,
  time_unix INTEGER NOT NULL DEFAULT (CAST(strftime('%s','now') AS INTEGER)));

-- Wins and their results, by the id of the attempt; those of the days' levels apart.
CREATE TABLE IF NOT EXISTS completed_levels(
  id INTEGER, time_unix INTEGER NOT NULL DEFAULT (CAST(strftime('%s','now') AS INTEGER)));
CREATE TABLE IF NOT EXISTS statistics(
  id INTEGER, time_played REAL, score INTEGER, mistakes INTEGER);
CREATE TABLE IF NOT EXISTS dc_completed_levels(
  id INTEGER, date_unix INTEGER,
  time_unix INTEGER NOT NULL DEFAULT (CAST(strftime('%s','now') AS INTEGER)));
CREATE TABLE IF NOT EXISTS dc_statistics(
  id INTEGER, time_played REAL, score INTEGER, mistakes INTEGER);

-- Levels that were dealt, and the board of the one in progress. An id that came again would hand an
-- orphaned board to another level.
CREATE TABLE IF NOT EXISTS excluded_levels(
  id INTEGER PRIMARY KEY AUTOINCREMENT, level_id INTEGER, mode INTEGER,
  game_type INTEGER NOT NULL DEFAULT 0, difficulty INTEGER);
-- Every saved move looks its level up, among thousands.
CREATE INDEX IF NOT EXISTS excluded_levels_by_level ON excluded_levels(level_id, mode, difficulty);
CREATE TABLE IF NOT EXISTS saved_progress(
  excluded_id INTEGER, data BLOB, level BLOB, version TEXT,
  time_unix INTEGER NOT NULL DEFAULT (CAST(strftime('%s','now') AS INTEGER)));

-- Boards of the days' levels and of events' levels.
CREATE TABLE IF NOT EXISTS dc_saved_progress(
  id INTEGER PRIMARY KEY AUTOINCREMENT, date INTEGER, config BLOB, data BLOB, version TEXT,
  time_unix INTEGER NOT NULL DEFAULT (CAST(strftime('%s','now') AS INTEGER)));
CREATE TABLE IF NOT EXISTS liveops_saved_progress(
  id INTEGER PRIMARY KEY AUTOINCREMENT, event_id INTEGER, level_id TEXT, config BLOB, data BLOB,
  version TEXT);

-- The way back of these boards, apart from them so that a move costs the same after thousands: for each
-- move what the board before it differs in from the one before that. `board` is the excluded_id or
-- id above; secret levels, which are files, have their level's.
CREATE TABLE IF NOT EXISTS saved_history(
  board INTEGER, game_type INTEGER, move INTEGER, changes BLOB,
  PRIMARY KEY(board, game_type, move)) WITHOUT ROWID;
CREATE TRIGGER IF NOT EXISTS saved_progress_gone AFTER DELETE ON saved_progress
  BEGIN DELETE FROM saved_history WHERE game_type = 0 AND board = old.excluded_id; END;
CREATE TRIGGER IF NOT EXISTS liveops_saved_progress_gone AFTER DELETE ON liveops_saved_progress
  BEGIN DELETE FROM saved_history WHERE game_type = 1 AND board = old.id; END;
CREATE TRIGGER IF NOT EXISTS dc_saved_progress_gone AFTER DELETE ON dc_saved_progress
  BEGIN DELETE FROM saved_history WHERE game_type = 2 AND board = old.id; END;

-- What happened in the game, in this order: levels that began, were won, lost or left for another one,
-- and cups. Whatever else tells of the games played is made from it, and can be made anew. Times and
-- days are seconds since 1970 as the player's clock showed them.
CREATE TABLE IF NOT EXISTS game_history(
  id INTEGER PRIMARY KEY AUTOINCREMENT, kind INTEGER, game_type INTEGER, mode INTEGER,
  difficulty INTEGER, level_id INTEGER, time INTEGER, time_played REAL, score INTEGER,
  mistakes INTEGER, all_mistakes INTEGER, day INTEGER, event_id INTEGER, event_level TEXT);

-- What the tables above add up to, so that nobody has to count thousands of games after a win.
CREATE TABLE IF NOT EXISTS level_totals(
  game_type INTEGER, mode INTEGER, difficulty INTEGER, started INTEGER DEFAULT 0,
  won INTEGER DEFAULT 0, time_played REAL DEFAULT 0, score INTEGER DEFAULT 0, best_time REAL,
  UNIQUE(game_type, mode, difficulty));
CREATE INDEX IF NOT EXISTS started_levels_by_time ON started_levels(time_unix);
CREATE INDEX IF NOT EXISTS completed_levels_by_id ON completed_levels(id);
CREATE INDEX IF NOT EXISTS statistics_by_id ON statistics(id);
CREATE INDEX IF NOT EXISTS dc_completed_levels_by_id ON dc_completed_levels(id);
CREATE INDEX IF NOT EXISTS dc_statistics_by_id ON dc_statistics(id);

-- What was won beside levels.
CREATE TABLE IF NOT EXISTS cups(receipt_time_unix INTEGER);
CREATE TABLE IF NOT EXISTS season_medal(receipt_time_unix INTEGER, seasonId INTEGER, medal TEXT);

-- Games of an earlier edition that are here already, by what they were there. So each comes once, however
-- often its file does.
CREATE TABLE IF NOT EXISTS imported_games(source INTEGER, id INTEGER, time INTEGER);

PRAGMA user_version=6;

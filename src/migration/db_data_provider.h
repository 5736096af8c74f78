#pragma once
#include <atomic>
#include <optional>
#include <stdexcept>

#include "migration/save_rows.h"
#include "puzzle/contract/level_meta_info.h"
#include "puzzle/save/db_connection.h"
#include "puzzle/save/game_record.h"

namespace migration {

// The save database refuses. There is no sense in going on.
class MigrationDbException : public std::runtime_error {
 public:
  MigrationDbException(const std::string& why, std::string query)
      : runtime_error("Message: " + why + ", query: " + query), Query(std::move(query)) {}
  std::string Query;
};

// What another thread may see of a writer, and tell it.
struct ImportWatch {
  std::atomic<float> Written = 0;  // of the present list, 0 to 1
  std::atomic<bool> IsCancelled = false;
};

// Writes imported rows into the save database, and reads those that others need. It commits
// nothing: whoever opens the connection decides what belongs together.
class DbDataProvider {
 public:
  explicit DbDataProvider(puzzle::DbConnection& db, ImportWatch* watch = nullptr)
      : _db(db), _watch(watch) {}

  // What was there before. New rows get numbers above the last one that any table ever gave.
  bool HasGames();
  std::int64_t LastId();

  // Cups and medals that are there already don't come again.
  void SetStartedLevels(const StartedLevelsDTO& rows);
  void SetCompletedLevels(const CompletedLevelsDTO& rows);
  void SetDCCompletedLevels(const DCCompletedLevelsDTO& rows);
  void SetStatistics(const StatisticsDTO& rows, bool isDailyChallenge);
  void SetExcludedLevels(const ExcludedLevelsDTO& rows);
  void SetCups(const CupsDTO& rows);  // of months, by their first midnight
  void SetMedals(const SeasonMedalsNewDTO& rows);

  // Boards in progress. A dealt level has one at most, so an imported one that bears the number of
  // another level needs one of its own.
  int FreeLevelId(const ExcludedLevelDTO& level);
  void SetSavedProgress(const SavedProgressDTO& board, const ExcludedLevelDTO& level);
  // The game goes on with the board dealt last: has that be this one.
  void PutOnTop(std::int64_t excludedId);
  std::optional<std::int64_t> TopBoard(
      puzzle::GameMode mode = puzzle::GameModeHelper::CurrentGameMode);
  // A game that went on when an earlier copy was made is further now, or over. Removes the board
  // that has come with that copy, unless somebody has gone on with it here.
  bool RemoveEarlierState(const puzzle::GameRecord& game, std::int64_t playedAt);
  // A day that has a board keeps it.
  void SetDCSavedProgresses(const SavedProgressesDTO& rows);
  void SetLiveopsSavedProgresses(const SavedProgressesDTO& rows);

  // Each game comes once, however often an earlier edition's database does.
  void SetImportedGames(const ImportedGamesDTO& rows);
  ImportedGamesDTO GetImportedGames();

  // The end of an import: what happened in these games, from the first to the last, enters the
  // history, and the totals are added up anew.
  void SetHistory(std::vector<puzzle::GameRecord> games);

  DCCompletedLevelsDTO GetDcCompletedLevels();
  SavedProgressesDTO GetDcSavedProgresees();
  SavedProgressesDTO GetLiveopsSavedProgresees();
  ExcludedLevelsDTO GetLiveopsCompletedLevels();
  CupsDTO GetCups();
  SeasonMedalsNewDTO GetMedals();

 private:
  template <class... Values>
  int Execute(const char* statement, const Values&... values);
  template <class Row, class... Members>
  void Insert(const char* statement, const std::vector<Row>& rows, Members Row::*... members);

  void OnWritten(std::size_t count, std::size_t all) const;

  puzzle::DbConnection& _db;
  ImportWatch* const _watch;
};

}  // namespace migration

#pragma once
#include <functional>
#include <map>
#include <memory>
#include <stdexcept>
#include <vector>

#include "daily_challenge/progress/sudoku_dc_level_locker.h"
#include "migration/db_data_provider.h"
#include "migration/old_files.h"
#include "puzzle/progress/global_settings.h"
#include "ui/themes/i_theme_manager.h"

namespace migration {

// A step can't do all of its work. What it has done stays, and the next ones follow.
struct MigrationException : std::runtime_error {
  using runtime_error::runtime_error;
};

// A part of an import, as it is reported.
struct MigrationStep {
  int Stage = 0;
  enum class Thread { Main, Worker } On = Thread::Worker;
  std::function<void()> Do;
  float Progress = 0;  // of the whole, when it is done
};

// What the steps of an import work with. All that they write into the save database is one
// transaction: it is there once they have all run, or not at all.
struct Import {
  ImportWatch Watch;
  std::filesystem::path OldFile, SaveFile;
  bool IsOldWhole = true;  // if not, it is damaged, or still on its way here
  std::unique_ptr<puzzle::DbConnection> Old, SaveDb;
  std::unique_ptr<DbDataProvider> Saves;

  bool HasOwnGames = false;   // the player has played this edition before
  ImportedGamesDTO Known;     // games that have come before
  std::int64_t LastId = 0;    // imported rows have numbers above it
  int CompletedGames = 0;     // in the earlier edition
  bool HasRead = false;       // any games there
  bool HasImported = false;   // such as were not here yet
  bool HasProblems = false;   // some steps did not do all of their work
  bool IsUnreadable = false;  // the games: nothing else is touched
  bool IsStored = false;

  // A damaged database gives way to one with whatever can be read of these tables.
  void RescueOld(const char* tables);
  void OpenSaves();
  void Store();  // throws when there is nothing to be stored, because nothing could be read
};

// An earlier edition of the game: how what a player has there comes over.
class OldEdition {
 public:
  struct Services {
    core::IDataProvider& Data;
    puzzle::GlobalSettings& Settings;
    ui::IThemeManager& Themes;
  };
  // Other files of that edition lie in the folder.
  OldEdition(Import& import, std::filesystem::path folder, const Services& services);
  virtual ~OldEdition() = default;

  // From the opened database of that edition to the last row; Import::OpenSaves is one of them.
  // What they change of the player's settings is on the disk before what they write is stored.
  virtual std::vector<MigrationStep> Steps() = 0;
  // What could not be read since the last time; empty for nothing.
  virtual std::string TakeProblem() = 0;

 protected:
  // Each game comes once, whatever copies of the database follow.
  bool IsNew(const ImportedGameDTO& game);
  // Something that happened in a game, for the history. Only its end has a result.
  void Tell(puzzle::GameRecord game, puzzle::GameRecord::Event what);
  // That it was begun; once, also when an earlier copy has brought the board as it was then. That
  // board goes.
  void TellStart(const puzzle::GameRecord& game, std::int64_t playedAt, bool mayHaveCome);
  void StoreHistory();  // once all games are told of

  // The number of the next level that a source gives, for each mode and difficulty.
  using LevelsUsed = std::map<puzzle::GameMode, std::map<puzzle::LevelDifficulty, int>>;
  using Level = daily_challenge::SudokuDcLevelLocker::DcLockedLevelInfo;
  static void Use(const Level& level, LevelsUsed& used);
  void Store(const char* key, const LevelsUsed& used) const;
  void StoreLevelsOfDays() const;

  void StoreInstallDate(const engine::DateTime& installed) const;  // the earliest counts
  void SaveSettings() const;  // throws where nothing can be saved

  Import& _import;
  const std::filesystem::path _folder;
  const Services _services;
  const engine::DateTime _now;
  std::map<engine::DateTime, Level> _lockedLevels;  // that the days had
  LevelsUsed _dcLevelsUsed;

 private:
  ImportedGamesDTO _imported;
  std::vector<puzzle::GameRecord> _history;
};

}  // namespace migration

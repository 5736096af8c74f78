#pragma once
#include <filesystem>
#include <map>

#include "daily_challenge/progress/sudoku_dc_level_locker.h"
#include "migration/android/db_data_provider_old_android.h"
#include "migration/old_edition.h"
#include "puzzle/progress/global_settings.h"
#include "ui/themes/i_theme_manager.h"

namespace migration {

// Takes over what a player of the earlier Android edition has: his games, medals, boards in
// progress and settings. The calendar and the events follow, when there are such.
class MigrationManagerAndroid : public OldEdition {
 public:
  struct Services {
    core::IDataProvider& Data;
    puzzle::GlobalSettings& Settings;
    ui::IThemeManager& Themes;
  };
  // The files with settings lie in the folder.
  MigrationManagerAndroid(Import& import, std::filesystem::path folder, const Services& services);

  std::vector<MigrationStep> Steps() override;

 private:
  // The number of the next level that a source gives, for each mode and difficulty.
  using LevelsUsed = std::map<puzzle::GameMode, std::map<puzzle::LevelDifficulty, int>>;

  std::function<void()> Reading(void (MigrationManagerAndroid::*step)());
  void Begin();
  void MigrateStartedLevels();
  void MigrateCompletedLevels();
  void MigrateCompletedDCLevels();
  void MigrateCups();
  void MigrateSavedProgress();
  void MigrateBoard(const SudokuGameDTO& game, int noteModeGameId);
  void MigratePrefs();
  void MigrateTheme();
  void MigrateSettings();

  std::int64_t IdOf(const SudokuGameDTO& game) const { return _import.LastId + game.id; }
  void Tell(const SudokuGameDTO& game, puzzle::GameRecord::Event what);
  static void Use(const SudokuGameDTO& game, LevelsUsed& used);
  void Store(const char* key, const LevelsUsed& used) const;

  Import& _import;
  const std::filesystem::path _folder;
  Services _services;
  std::optional<DbDataProviderOldAndroid> _old;  // since the first step
  const engine::DateTime _now;
  std::vector<puzzle::GameRecord> _history;
  LevelsUsed _liveOpsLevelsUsed, _dcLevelsUsed;
  std::vector<std::string> _strangeDates;
  std::map<engine::DateTime, daily_challenge::SudokuDcLevelLocker::DcLockedLevelInfo> _lockedLevels;
};

}  // namespace migration

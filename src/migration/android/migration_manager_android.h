#pragma once
#include "migration/android/db_data_provider_old_android.h"
#include "migration/old_edition.h"

namespace migration {

// Takes over what a player of the earlier Android edition has: his games, medals, boards in
// progress and settings. The calendar and the events follow, when there are such.
class MigrationManagerAndroid : public OldEdition {
 public:
  using OldEdition::OldEdition;
  std::vector<MigrationStep> Steps() override;
  std::string TakeProblem() override { return _old ? _old->TakeProblem() : ""; }

 private:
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

  bool MayHaveCome(const SudokuGameDTO& game) const;  // while it went on
  std::int64_t IdOf(const SudokuGameDTO& game) const { return _import.LastId + game.id; }

  std::optional<DbDataProviderOldAndroid> _old;  // since the first step
  LevelsUsed _liveOpsLevelsUsed;
  std::vector<std::string> _strangeDates;
};

}  // namespace migration

#pragma once
#include <set>

#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "migration/ios/live_ops_migration_ios.h"
#include "migration/ios/old_progress.h"
#include "migration/old_edition.h"
#include "puzzle/session/level_provider.h"

namespace migration {

// Takes over what a player of the earlier iOS edition has. A game that was begun there has a row,
// and one more when it was won; what remains was lost, or goes on.
class MigrationManagerIos : public OldEdition {
 public:
  // The provider is that of the days.
  MigrationManagerIos(Import& import, std::filesystem::path folder, const Services& services,
                      puzzle::ILevelProvider& dailyLevels)
      : OldEdition(import, std::move(folder), services), _dailyLevels(dailyLevels) {}

  std::vector<MigrationStep> Steps() override;
  std::string TakeProblem() override { return _old ? _old->TakeProblem() : ""; }

 private:
  void InitializeOldDataBase();
  void GetCompletedLevelsCount();
  void InitializeNewDb();
  void GetOldTables();
  void MigrateStandardSavedProgress();
  void MigrateCompletedLevels();
  void MigrateDcSavedProgress();
  void MigrateDcLevelProgress(const DcLevelDTO& level, const puzzle::LevelConfig& puzzle,
                              const GameProgressDTO& progress,
                              const std::optional<StartedGameDTO>& started);
  void MigrateCompletedDCLevels();
  void MigrateExcludedLevels();
  void MigrateStartedLevels();
  void MigratePrefs();
  void MigrateLiveops();
  void MigrateCups();
  void MigrateTrends();
  void HandOver();

  // By its type, mode, difficulty and number there.
  using LevelKey = std::array<int, 4>;
  static LevelKey KeyOf(const StartedGameDTO& game) {
    return {game.type, game.mode, game.difficulty, game.lid};
  }
  // The last time that a level was begun; it counts no more.
  std::optional<StartedGameDTO> RemoveLast(const LevelKey& level);
  // Stores what all wins have, and answers their number; nothing when it has come before.
  std::optional<std::int64_t> AddWin(const CompletedGameDTO& game, const engine::DateTime& day);
  std::unique_ptr<puzzle::LevelData> ToBoard(const GameProgressDTO& progress, int hintClicks,
                                             int undos) const;

  puzzle::ILevelProvider& _dailyLevels;
  std::optional<DbDataProviderOldIos> _old;  // since the first step
  std::vector<CompletedGameDTO> _completed;
  std::map<LevelKey, std::vector<StartedGameDTO>> _started;
  std::vector<DcLevelDTO> _dcLevels;
  std::set<engine::DateTime> _solvedDays;
  SettingsDTO _settings;
  OldSeasons _seasons;

  std::int64_t _lastId = 0;
  std::vector<StartedGameDTO> _lost;           // not won, and over
  std::set<std::pair<int, int>> _dealtLevels;  // classic ones: difficulty and number
  struct OpenBoard {
    SavedProgressDTO Board;
    ExcludedLevelDTO Level;
  };
  std::optional<OpenBoard> _openBoard;
  daily_challenge::DailyChallengeCommonData _migratedDcData;
};

}  // namespace migration

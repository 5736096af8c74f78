#pragma once
#include <filesystem>

#include "puzzle/save/db_provider.h"
#include "puzzle/save/i_save_manager.h"
#include "puzzle/save/postponed_save.h"

namespace puzzle {

class ILevelProvider;

// Keeps the history, the dealt levels and most boards in the save database. Boards of secret levels
// and the cached event are files in the save folder, and work without a database.
class SaveManager : public ISaveManager {
 public:
  // The provider finds the puzzles of boards that were imported without them; may be null, and then
  // such boards do not load.
  explicit SaveManager(DbProvider& dbProvider, ILevelProvider* legacyLevelsProvider = nullptr)
      : _dbProvider(dbProvider), _legacyLevelsProvider(legacyLevelsProvider) {}

  void SaveSoon(engine::Trackable* owner, std::function<void()> save) override;
  void Flush() override;

  void AddStartedLevel(const LevelConfig& config, GameType gameType) override;
  void RemoveLastStartedLevel(int levelId, GameType gameType) override;
  void AddCompletedLevel(const IBoardModel& model) override;
  void AddCompletedDcLevel(const IBoardModel& model, const engine::DateTime& date) override;

  void AddExcludedLevel(const LevelConfig& config, GameType gameType) override;
  std::vector<int> GetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                     GameType gameType) override;
  void ResetExcludedLevels(GameMode mode, LevelDifficulty difficulty, GameType gameType) override;

  std::optional<LevelDifficulty> TryGetLastSavedDifficulty(GameMode mode) override;
  bool LevelProgressExists(GameMode mode, LevelDifficulty difficulty) override;
  void SaveLevelProgress(const IBoardModel& model) override;
  std::optional<LevelProgress> LoadLevelProgress(GameMode mode) override;
  void ClearSavedProgress(GameMode mode) override;

  void SaveLiveOpsLevelProgress(int eventId, const IBoardModel& model,
                                const std::string& loLevelId) override;
  std::optional<LevelProgress> LoadLiveOpsLevelProgress(int eventId,
                                                        const std::string& loLevelId) override;
  bool ClearLiveOpsProgress(int eventId, const std::string& levelId) override;
  bool ClearLiveOpsProgress(int eventId) override;

  void SaveDcLevelProgress(const engine::DateTime& date, const IBoardModel& model) override;
  std::optional<LevelProgress> LoadDcLevelProgress(const engine::DateTime& date) override;
  bool ClearDcProgress(const engine::DateTime& date) override;

  void SaveSecretLevelProgress(const IBoardModel& model) override;
  bool HasSecretLevelProgress(const LevelConfig& config) override;
  std::optional<LevelProgress> LoadSecretLevelProgress(const LevelConfig& config) override;
  bool ClearSecretProgress() override;

  void SaveCachedEvent(const stats::ClientEventGameFinish& eventGameFinish) override;
  void ClearCachedEvent() override;
  bool HasCachedEvent() override;
  bool LoadCachedEvent(stats::ClientEventGameFinish& eventGameFinish) override;

  void ClearAllData() override;

 private:
  bool IsReady();
  // Runs statements as one transaction, when there is a database.
  template <class Action>
  void Change(Action action);
  // The same with an answer, which is empty without a database.
  template <class Action>
  auto Ask(Action action);

  std::optional<LevelProgress> LoadLevelProgressInternal(DbConnection& db, GameMode mode);
  std::unique_ptr<LevelConfig> RestoreLegacyLevel(DbConnection& db, const LevelProgress& progress,
                                                  std::int64_t excludedId);
  // The board in the first row that a question finds: config, data and version. One that can't be
  // read is put out of the way, so that the level can be started and saved anew.
  template <class Find, class PutAway>
  std::optional<LevelProgress> LoadBoard(Find find, PutAway putAway);

  DbProvider& _dbProvider;
  ILevelProvider* _legacyLevelsProvider;
  engine::Ref<PostponedSave> _postponedSave;
};

}  // namespace puzzle

#pragma once
#include <deque>
#include <filesystem>

#include "puzzle/save/db_provider.h"
#include "puzzle/save/i_save_manager.h"
#include "puzzle/save/postponed_save.h"
#include "puzzle/save/saved_history.h"

namespace puzzle {

class ILevelProvider;

// Keeps the history, the dealt levels and most boards in the save database. Boards of secret levels
// and the cached event are files in the save folder, and work without a database.
class SaveManager : public ISaveManager {
 public:
  explicit SaveManager(DbProvider& dbProvider) : _dbProvider(dbProvider) {}
  ~SaveManager() override;

  // Boards may be imported without their puzzles, with this in their place. They wait until the
  // provider has the level. The number of one that was saved already has become so much higher.
  static const engine::Bytes LegacyPattern;
  static constexpr int BehindAllPacks = 1'000'000;
  void SetLegacyLevelsProvider(ILevelProvider& provider) { _legacyLevelsProvider = &provider; }

  void SaveSoon(engine::Trackable* owner, std::function<void()> save) override;
  void SaveSometime(engine::Trackable* owner, std::function<void()> save) override;
  void Flush() override;
  void AsOne(const std::function<void()>& changes) override;
  void StoreEvent(const GameRecord& level, std::function<void()> changes) override;
  bool HasUnstoredEvents() const override { return !_unstored.empty(); }
  void DropLastEvent() override { _unstored.pop_back(); }

  void AddStartedLevel(const LevelConfig& config, GameType gameType) override;
  void RemoveLastStartedLevel(int levelId, GameType gameType) override;
  void AddCompletedLevel(const IBoardModel& model) override;
  void AddCompletedDcLevel(const IBoardModel& model, const engine::DateTime& date) override;

  void AddExcludedLevel(const LevelConfig& config, GameType gameType) override;
  std::vector<int> GetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                     GameType gameType) override;
  void ResetExcludedLevels(GameMode mode, LevelDifficulty difficulty, GameType gameType) override;
  std::optional<LevelDifficulty> GetLastDifficulty(GameMode mode) override;

  std::optional<LevelDifficulty> TryGetLastSavedDifficulty(GameMode mode) override;
  bool LevelProgressExists(GameMode mode, LevelDifficulty difficulty) override;
  void SaveLevelProgress(const IBoardModel& model) override;
  std::optional<LevelProgress> LoadLevelProgress(GameMode mode) override;
  void ClearSavedProgress(GameMode mode) override;
  void SetAsideSavedProgress(GameMode mode) override;

  void SaveLiveOpsLevelProgress(int eventId, const IBoardModel& model,
                                const std::string& loLevelId) override;
  std::optional<LevelProgress> LoadLiveOpsLevelProgress(int eventId,
                                                        const std::string& loLevelId) override;
  bool ClearLiveOpsProgress(int eventId, const std::string& levelId) override;
  bool ClearLiveOpsProgress(int eventId) override;
  void ClearOtherLiveOpsProgress(int eventId) override;
  void SetAsideLiveOpsProgress(int eventId, const std::string& levelId) override;

  void SaveDcLevelProgress(const engine::DateTime& date, const IBoardModel& model) override;
  std::optional<LevelProgress> LoadDcLevelProgress(const engine::DateTime& date) override;
  bool ClearDcProgress(const engine::DateTime& date) override;
  void SetAsideDcProgress(const engine::DateTime& date) override;

  void SaveSecretLevelProgress(const IBoardModel& model) override;
  bool HasSecretLevelProgress(const LevelConfig& config) override;
  std::optional<LevelProgress> LoadSecretLevelProgress(const LevelConfig& config) override;
  bool ClearSecretProgress() override;
  void SetAsideSecretProgress(const LevelConfig& config) override;

  void SaveCachedEvent(const stats::ClientEventGameFinish& eventGameFinish) override;
  void ClearCachedEvent() override;
  bool HasCachedEvent() override;
  bool LoadCachedEvent(stats::ClientEventGameFinish& eventGameFinish) override;

  void ClearAllData() override;

 private:
  void Postpone(engine::Trackable* owner, std::function<void()> save, double seconds);
  bool IsReady();
  // Runs statements as one transaction, when there is a database. Without one the answer is empty.
  template <class Action>
  auto Change(Action action);
  // The same for a question; what fails is empty, too.
  template <class Action>
  auto Ask(Action action);

  // What did not fit on the disk, in its order. Throws while there is no room.
  void StoreTheRest();
  void TryToStoreTheRest();
  bool IsOver(GameType type, const LevelConfig& level) const;

  void RestoreLegacyLevel(GameMode mode);

  // Stores a board: the first function puts the state into its row, and knows the board's number if
  // there is one; the second makes the row.
  template <class Update, class Insert>
  void SaveBoard(const IBoardModel& model, GameType type, Update update, Insert insert);
  // The board in the first row that a question finds: its number, puzzle, state and version. One
  // that can't be played is set aside.
  template <class Find, class SetAside>
  std::optional<LevelProgress> LoadBoard(GameType type, Find find, SetAside setAside);
  void ReadBoard(DbConnection& db, const DbRows& row, GameType type, LevelProgress& progress);

  // How much of a state's way back is stored for a board.
  std::size_t CountStoredMoves(const LevelData& data, const SavedBoard& board) const;
  void RememberMoves(LevelData& data, const SavedBoard& board);

  DbProvider& _dbProvider;
  ILevelProvider* _legacyLevelsProvider = nullptr;
  engine::Ref<PostponedSave> _postponedSave;
  bool _isUrgent = false;  // what is postponed
  struct Unstored {
    GameRecord Level;
    std::function<void()> Changes;
  };
  std::deque<Unstored> _unstored;
  bool _isStoringTheRest = false;
  bool _hasSecretEnded = false;  // with what is being stored
  // The state that was saved or loaded last, and where.
  struct {
    engine::Ref<LevelData> Data;
    SavedBoard Board;
  } _last;
};

}  // namespace puzzle

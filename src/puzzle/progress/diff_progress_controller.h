#pragma once
#include <memory>
#include <optional>

#include "puzzle/model/board_model.h"
#include "puzzle/progress/diff_progress_storage.h"
#include "puzzle/progress/diff_progress_time_limits.h"
#include "puzzle/progress/game_profile_manager.h"
#include "puzzle/session/level_events_provider.h"

namespace puzzle {

// What brings a difficulty to its next level: stars for good wins, or wins. The two kinds of stars
// differ only in how they are shown.
enum class DiffProgressType { None, Stars_1, Stars_2, Games };

// What the last level did, for the report that it has ended.
struct DiffProgressAnalytics {
  static inline int LastLevelStars = 0;
  static inline int DiffStars = 0;
  static inline int DiffProgress = 0;
  static inline int DiffLevel = 0;
  static inline int Streak = 0;
};

// Gives every difficulty a level that rises with the player's wins, and counts wins in a row.
// Ordinary levels on phones only, and none before the first win of all.
//
// Most players are in no group that has it: then it reads and writes nothing, and answers as if
// nothing was played.
class DiffProgressController : public engine::Trackable {
 public:
  explicit DiffProgressController(LevelEventsProvider& levelEventsProvider)
      : _levelEventsProvider(levelEventsProvider) {
    Initialize(DiffProgressType::None);
  }
  void Initialize(DiffProgressType type);

  // Follows a level from its start, and lets go of it when it is closed.
  void Subscribe(IBoardModel& model, GameType gameType);
  void Unsubscribe();

  static bool IsEnabled() { return _isEnabled; }
  bool IsActive() const;
  bool NeedShowStarsInLevel() const;
  bool NeedShowStarsOnWinScreen() const { return _isEnabled && _needShowStarsOnWinScreen; }
  bool NeedShowProgressIcon() const { return IsActive() && IsStarsType(); }
  bool NeedShowProgressForDifficulty(LevelDifficulty difficulty) const {
    return difficulty == _storage.ActiveDifficulty();
  }
  int TypeOfPopup() const { return _type == DiffProgressType::Stars_1 ? 1 : 2; }

  int Streak() const { return _storage.Streak(); }
  int LastResolvedLevelStars() const { return _storage.GetLastResolvedLevelStars(); }
  struct LevelAndProgress {
    int Level = 1;
    int Progress = 0;
    int Goal = 0;
  };
  LevelAndProgress GetLevelAndProgress(LevelDifficulty difficulty) const;
  int GetTimeLimitForLevel(const LevelConfig& level) const;  // minutes

 private:
  bool IsStarsType() const {
    return _type == DiffProgressType::Stars_1 || _type == DiffProgressType::Stars_2;
  }
  int GoalOf(int level) const;

  void OnLevelStart(const LevelConfig& config);
  void OnCellChanged(CellChangedMeta&);
  void OnLevelResolved();
  void OnLevelFinished(bool isWin, const ILevelMetaInfo*, const LevelConfig&,
                       const LevelStatistics&);
  void OnSecondChance(const ILevelMetaInfo*);
  int CalculateStarsCount(const LevelConfig& config, const LevelStatistics& statistics) const;
  void AddResult(const LevelConfig& config, int stars);
  void UpdateDiffProgress(LevelDifficulty difficulty, int amount);
  void UpdateAnalyticsData(const LevelConfig& config) const;

  static inline bool _isEnabled = false;
  LevelEventsProvider& _levelEventsProvider;
  DiffProgressType _type = DiffProgressType::None;
  DiffProgressStorage _storage;
  std::unique_ptr<DiffProgressTimeLimitManager> _timeLimitManager;  // for stars only
  GameProfileManager* _gameProfileManager = nullptr;

  engine::Ref<IBoardModel> _model;
  GameType _gameType = GameType::Default;
  int _savedStreaks = 0;  // before a loss that a second chance may undo
  bool _needShowStarsOnWinScreen = false;
};

}  // namespace puzzle

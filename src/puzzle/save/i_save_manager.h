#pragma once
#include <functional>
#include <optional>
#include <vector>

#include "engine/base/date_time.h"
#include "engine/base/event.h"
#include "puzzle/model/board_model.h"
#include "puzzle/save/game_record.h"
#include "puzzle/save/level_progress.h"

namespace stats {
struct ClientEventGameFinish;
}

namespace puzzle {

// Remembers what was played, and keeps the boards of levels in progress.
//
// Without a database everything is empty and nothing is kept. What the database refuses, as a full
// disk does, is an exception (DbError): who must go on all the same puts an engine::Guard around
// the call.
class ISaveManager {
 public:
  virtual ~ISaveManager() = default;

  // One move raises many events, and the level is to be saved after each of them. Whoever listens
  // hands the save over, and it is done once, before the frame with the move is drawn:
  //
  //   _saveManager->SaveSoon(this, [this] { _saveManager->SaveLevelProgress(*_model); });
  //
  // It is done earlier when anything else is asked of the save manager, so everything happens in
  // the order in which it was asked for; also before a scene is unloaded, when the window is
  // left or minimised and when the program ends. A level that is closed in another way calls Flush
  // while its model is still there. Failures are logged and go no further.
  virtual void SaveSoon(engine::Trackable* /*owner*/, std::function<void()> save) { save(); }
  // The same for what nobody would miss, such as the clock of a level: it is done with the next
  // move, or twenty seconds later.
  virtual void SaveSometime(engine::Trackable* /*owner*/, std::function<void()> save) { save(); }
  virtual void Flush() {}

  // What is asked for in the function is stored as one: all of it or, with an exception, nothing.
  // So a level can't end twice, nor be lost at its end. Files are apart from that.
  virtual void AsOne(const std::function<void()>& changes) { changes(); }

  // The same for what must not be lost, such as the end of a level. Where the disk refuses, it
  // waits for room and is then stored before anything else; until then the level's board counts as
  // gone.
  virtual void StoreEvent(const GameRecord& /*level*/, std::function<void()> changes) {
    AsOne(changes);
  }
  virtual bool HasUnstoredEvents() const { return false; }
  virtual void DropLastEvent() {}  // of those that still wait
  engine::Event<> EventsStored;    // none waits any more

  // The history: one entry for an attempt that has ended.
  virtual void AddStartedLevel(const LevelConfig& config, GameType gameType) = 0;
  virtual void RemoveLastStartedLevel(int levelId, GameType gameType) = 0;
  virtual void AddCompletedLevel(const IBoardModel& model) = 0;
  virtual void AddCompletedDcLevel(const IBoardModel& model, const engine::DateTime& date) = 0;

  // Levels that were dealt already, so that they do not come again too soon.
  virtual void AddExcludedLevel(const LevelConfig& config, GameType gameType) = 0;
  virtual std::vector<int> GetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                             GameType gameType) = 0;
  virtual void ResetExcludedLevels(GameMode mode, LevelDifficulty difficulty,
                                   GameType gameType) = 0;
  // Of the ordinary level dealt last, whatever became of it.
  virtual std::optional<LevelDifficulty> GetLastDifficulty(GameMode mode) = 0;

  // Boards in progress. One that can't be read or played is set aside: it stays, but no longer
  // hides a new one.

  // The ordinary level of a mode: the one dealt last, where an import has brought others.
  virtual std::optional<LevelDifficulty> TryGetLastSavedDifficulty(GameMode mode) = 0;
  virtual bool LevelProgressExists(GameMode mode, LevelDifficulty difficulty) = 0;
  virtual void SaveLevelProgress(const IBoardModel& model) = 0;
  virtual std::optional<LevelProgress> LoadLevelProgress(GameMode mode) = 0;
  virtual void ClearSavedProgress(GameMode mode) = 0;
  virtual void SetAsideSavedProgress(GameMode mode) = 0;

  // Levels of events.
  virtual void SaveLiveOpsLevelProgress(int eventId, const IBoardModel& model,
                                        const std::string& loLevelId) = 0;
  virtual std::optional<LevelProgress> LoadLiveOpsLevelProgress(int eventId,
                                                                const std::string& loLevelId) = 0;
  virtual bool ClearLiveOpsProgress(int eventId,
                                    const std::string& levelId) = 0;  // true: there was one
  virtual bool ClearLiveOpsProgress(int eventId) = 0;
  virtual void ClearOtherLiveOpsProgress(int eventId) = 0;  // of all events but this one
  virtual void SetAsideLiveOpsProgress(int eventId, const std::string& levelId) = 0;

  // One level for every day.
  virtual void SaveDcLevelProgress(const engine::DateTime& date, const IBoardModel& model) = 0;
  virtual std::optional<LevelProgress> LoadDcLevelProgress(const engine::DateTime& date) = 0;
  virtual bool ClearDcProgress(const engine::DateTime& date) = 0;
  virtual void SetAsideDcProgress(const engine::DateTime& date) = 0;

  // Secret levels.
  virtual void SaveSecretLevelProgress(const IBoardModel& model) = 0;
  virtual bool HasSecretLevelProgress(const LevelConfig& config) = 0;
  virtual std::optional<LevelProgress> LoadSecretLevelProgress(const LevelConfig& config) = 0;
  virtual bool ClearSecretProgress() = 0;
  virtual void SetAsideSecretProgress(const LevelConfig& config) = 0;

  // The end of a lost game, to be told later.
  virtual void SaveCachedEvent(const stats::ClientEventGameFinish& eventGameFinish) = 0;
  virtual void ClearCachedEvent() = 0;
  virtual bool HasCachedEvent() = 0;
  virtual bool LoadCachedEvent(stats::ClientEventGameFinish& eventGameFinish) = 0;

  virtual void ClearAllData() = 0;
};

}  // namespace puzzle

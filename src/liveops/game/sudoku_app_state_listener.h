/*
 * Passes the game's reports about levels and the tutorial on to the events by raising the matching
 * event of the shared sender. A level's description is cut down to its id and stage on the way.
 * Handlers are called straight from the reporting call, and nothing is kept here between reports.
 */
#pragma once
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "liveops/events/live_ops_contracts.h"

namespace liveops {

// Hands on what the game reports, as events are told.
class SudokuAppStateListener : public engine::Trackable, public ISudokuAppStateListener {
 public:
  explicit SudokuAppStateListener(ILiveOpsAppStateSender& events) : _events(events) {}

  engine::Event<puzzle::GameType> OnLevelComplete;  // of any kind

  void OnLiveOpsLevelStarted(const LiveOpsLevelInfo& level) override {
    _events.LiveOpsLevelStarted.Raise(level.LOLevelId, level.Stage);
  }
  void OnLiveOpsLevelProgressChanged(const std::string& levelId, float progress) override {
    _events.LiveOpsLevelProgressChanged.Raise(levelId, progress);
  }
  void OnLiveOpsLevelComplete(const LiveOpsLevelInfo& level, float progress, int seconds,
                              const Boosters& used) override {
    _events.LiveOpsLevelComplete.Raise(level.LOLevelId, progress, seconds, used, level.Stage);
  }
  void OnLiveOpsLevelFailed(const LiveOpsLevelInfo& level, float progress, int seconds) override {
    _events.LiveOpsLevelFailed.Raise(level.LOLevelId, progress, seconds, level.Stage);
  }
  void OnAnyLevelComplete(puzzle::GameType type) override {
    OnLevelComplete.Raise(type);
    // A level of an event has its own report in OnLiveOpsLevelComplete, so just the other kinds
    // are told here.
    if (type != puzzle::GameType::LiveOps) _events.NotLiveOpsLevelComplete.Raise();
  }
  void OnTutorialComplete() override { _events.TutorialComplete.Raise(); }

 private:
  // Not owned: the sender must outlive this listener.
  ILiveOpsAppStateSender& _events;
};

}  // namespace liveops

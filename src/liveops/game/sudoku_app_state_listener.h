#pragma once
#include "liveops/contract/i_sudoku_app_state_listener.h"
#include "liveops/events/live_ops_contracts.h"

namespace liveops {

// Hands on what the game reports, as events are told.
class SudokuAppStateListener : public engine::Trackable, public ISudokuAppStateListener {
 public:
  explicit SudokuAppStateListener(ILiveOpsAppStateSender& events) : _events(events) {}

  engine::Event<puzzle::GameType> OnLevelComplete;  // of any kind
  engine::Event<bool> ApplicationPause;             // or it goes on

  void OnLiveOpsLevelStarted(const LiveOpsLevelInfo& level) override {
    OnLiveOpsLevelStarted(level.LOLevelId, level.Stage);
  }
  void OnLiveOpsLevelStarted(const std::string& levelId, int stage) {
    _events.LiveOpsLevelStarted.Raise(levelId, stage);
  }
  void OnLiveOpsLevelProgressChanged(const std::string& levelId, float progress) override {
    _events.LiveOpsLevelProgressChanged.Raise(levelId, progress);
  }
  void OnLiveOpsLevelComplete(const LiveOpsLevelInfo& level, float progress, int seconds,
                              const Boosters& used) override {
    OnLiveOpsLevelComplete(level.LOLevelId, progress, seconds, used, level.Stage);
  }
  void OnLiveOpsLevelComplete(const std::string& levelId, float progress, int seconds,
                              const Boosters& used, int stage) {
    _events.LiveOpsLevelComplete.Raise(levelId, progress, seconds, used, stage);
  }
  void OnLiveOpsLevelFailed(const LiveOpsLevelInfo& level, float progress, int seconds) override {
    OnLiveOpsLevelFailed(level.LOLevelId, progress, seconds, level.Stage);
  }
  void OnLiveOpsLevelFailed(const std::string& levelId, float progress, int seconds, int stage) {
    _events.LiveOpsLevelFailed.Raise(levelId, progress, seconds, stage);
  }
  void OnAnyLevelComplete(puzzle::GameType type) override {
    OnLevelComplete.Raise(type);
    if (type != puzzle::GameType::LiveOps) OnNotLiveOpsLevelComplete();
  }
  void OnNotLiveOpsLevelComplete() { _events.NotLiveOpsLevelComplete.Raise(); }
  void OnTutorialComplete() override { _events.TutorialComplete.Raise(); }

 private:
  ILiveOpsAppStateSender& _events;
};

}  // namespace liveops

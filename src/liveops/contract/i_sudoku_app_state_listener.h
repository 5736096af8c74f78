#pragma once
#include <map>
#include <string>

#include "liveops/contract/live_ops_level_info.h"

namespace liveops {

// Where the game reports what events want to know. This class itself listens to nothing: there are
// no events.
class ISudokuAppStateListener {
 public:
  using Boosters = std::map<std::string, int>;
  virtual ~ISudokuAppStateListener() = default;

  virtual void OnLiveOpsLevelStarted(const LiveOpsLevelInfo&) {}
  virtual void OnLiveOpsLevelProgressChanged(const std::string& /*levelId*/, float /*progress*/) {}
  virtual void OnLiveOpsLevelComplete(const LiveOpsLevelInfo&, float /*progress*/, int /*seconds*/,
                                      const Boosters& /*used*/) {}
  virtual void OnLiveOpsLevelFailed(const LiveOpsLevelInfo&, float /*progress*/, int /*seconds*/) {}
  virtual void OnAnyLevelComplete(puzzle::GameType) {}
  virtual void OnTutorialComplete() {}  // also when it was left early
};

}  // namespace liveops

#pragma once
#include "liveops/events/live_ops_contracts.h"
#include "liveops/events/live_ops_current_event.h"

namespace liveops {

// What the game tells of a level of the present event becomes progress, and reports.
class LiveOpsLevelReports : public engine::Trackable {
 public:
  LiveOpsLevelReports(ILiveOpsAppStateSender& game, const LiveOpsCurrentEvent& current);

 private:
  using Boosters = ILiveOpsAppStateSender::Boosters;
  void OnStarted(const std::string& levelId, int stage);
  void OnProgress(const std::string& levelId, float progress);
  void OnComplete(const std::string& levelId, float progress, int seconds, const Boosters& boosters,
                  int stage);
  void OnFailed(const std::string& levelId, float progress, int seconds, int stage);

  const LiveOpsCurrentEvent& _current;
};

}  // namespace liveops

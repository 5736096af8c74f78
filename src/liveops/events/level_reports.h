#pragma once
#include "liveops/events/live_ops_contracts.h"
#include "liveops/events/present_event.h"

namespace liveops {

// What the game tells of a level of the present event becomes progress, and reports.
class LevelReports : public engine::Trackable {
 public:
  LevelReports(ILiveOpsAppStateSender& game, const PresentEvent& current);

 private:
  using Boosters = ILiveOpsAppStateSender::Boosters;
  void OnStarted(const std::string& levelId, int stage);
  void OnProgress(const std::string& levelId, float progress);
  void OnComplete(const std::string& levelId, float progress, int seconds, const Boosters& boosters,
                  int stage);
  void OnFailed(const std::string& levelId, float progress, int seconds, int stage);

  const PresentEvent& _current;
};

}  // namespace liveops

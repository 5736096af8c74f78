#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "liveops/content/live_ops_config.h"
#include "liveops/events/live_ops_contracts.h"
#include "liveops/events/timer_behaviour.h"

namespace liveops {

// Waits until the game is as far as an event asks for. Nobody who is no longer there hears of it.
class LiveOpsConditionCheckerBase : public engine::Trackable {
 public:
  using LiveOpsConditionDelegate = std::function<void()>;

  // The first one hears what is new in the record of what has been reached, the second one that all
  // of it is, once.
  void Initialize(LiveOpsConditionDelegate progressChanged,
                  LiveOpsConditionDelegate conditionReached);
  // The record of what has been reached stays there until the end.
  void StartChecking(const LiveopsEventConditionsMeta& target, LiveopsEventConditionsMeta& current);
  void StopChecking();

  bool IsReady() const { return _isReady; }
  bool IsStarted() const { return _isStarted; }

 protected:
  virtual void OnStartChecking() = 0;
  virtual void OnStopChecking() = 0;
  void OnConditionReached();
  void OnProgressChanged() const;

  const LiveopsEventConditionsMeta& Target() const { return _target; }
  LiveopsEventConditionsMeta& Current() const { return *_current; }

 private:
  LiveOpsConditionDelegate _progressChanged, _conditionReached;
  LiveopsEventConditionsMeta _target;
  LiveopsEventConditionsMeta* _current = nullptr;
  bool _isReady = false, _isStarted = false;
};

using LiveOpsConditionCheckers = std::vector<std::unique_ptr<LiveOpsConditionCheckerBase>>;

// All of several.
class AggregateConditionChecker : public LiveOpsConditionCheckerBase {
 public:
  explicit AggregateConditionChecker(LiveOpsConditionCheckers checkers)
      : _checkers(std::move(checkers)) {}

 protected:
  void OnStartChecking() override;
  void OnStopChecking() override;

 private:
  void OnPartReached();

  LiveOpsConditionCheckers _checkers;
  std::size_t _waiting = 0;
};

// One for each thing that an event asks for.
LiveOpsConditionCheckers MakeConditionCheckers(const LiveopsEventConditionsMeta& target,
                                               const engine::DateTime& installDate,
                                               ILiveOpsAppStateSender& game,
                                               TimerBehaviour& timers);

}  // namespace liveops

/*
 * Keeps weak references to timers, while whoever set one up holds the shared pointer, so letting
 * go of that pointer is all it takes to cancel. SetupTimer adds to the list, OnUpdate takes out
 * what is due or dropped and then calls what was due, and SecondsUntilDue tells how long the next
 * look can wait.
 */
#include "liveops/events/timer_behaviour.h"

#include <algorithm>

#include "engine/base/log.h"
#include "liveops/content/live_ops_time_manager.h"

namespace liveops {

TimerBehaviour::Timer TimerBehaviour::SetupTimer(const engine::DateTime& target,
                                                 std::function<void()> callback) {
  if (target <= LiveOpsTimeManager::Now()) {
    callback();
    return nullptr;
  }
  const auto timer = std::make_shared<const TimerData>(target, std::move(callback));
  _timers.push_back(timer);
  return timer;
}

void TimerBehaviour::OnUpdate() {
  if (_timers.empty()) return;
  const engine::DateTime now = LiveOpsTimeManager::Now();
  // Calls wait until erase_if is done: a callback may set up a new timer, and that would change
  // _timers in the middle of the walk.
  std::vector<std::weak_ptr<const TimerData>> due;
  std::erase_if(_timers, [&](const auto& timer) {
    const Timer held = timer.lock();
    if (held && held->TargetTime <= now) due.push_back(timer);
    return !held || held->TargetTime <= now;
  });
  // One that is called may end others.
  for (const auto& timer : due)
    if (const Timer held = timer.lock()) engine::Guard("a timer of events", held->Callback);
}

// Now and then at least: the clock may have been set.
double TimerBehaviour::SecondsUntilDue() const {
  constexpr double Often = 600;
  if (_timers.empty()) return engine::Never;
  const engine::DateTime now = LiveOpsTimeManager::Now();
  // With targets 50 and 3600 seconds away the answer is 50; with 3600 alone it is 600.
  double seconds = Often;
  for (const auto& timer : _timers)
    if (const Timer held = timer.lock())
      seconds = std::min(seconds, held->TargetTime.SecondsSince(now));
  // A target already passed gives a negative difference, which becomes 0.
  return std::max(0.0, seconds);
}

}  // namespace liveops

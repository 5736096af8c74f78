/*
 * Counts down to a moment by the clock of LiveOpsTimeManager, writes the time left, and at the end
 * hides its nodes and calls back once.
 */
#include "liveops/screens/lumo_timer.h"

#include <algorithm>
#include <cmath>

#include "engine/scene/node.h"
#include "liveops/content/live_ops_localization.h"
#include "liveops/content/live_ops_time_manager.h"

namespace liveops {

void LumoTimer::StartTimer(const engine::DateTime& target, std::function<void()> callback) {
  _target = target;
  _callback = std::move(callback);
  _isStarted = true;
  Show(true);
  OnUpdate();
}

double LumoTimer::SecondsLeft() const { return _target.SecondsSince(LiveOpsTimeManager::Now()); }

void LumoTimer::Show(bool isShown) {
  timerLayout->SetActive(isShown);
  for (const auto& object : _timerObjects) object->SetActive(isShown);
}

void LumoTimer::OnUpdate() {
  if (!_isStarted) return;
  const double seconds = SecondsLeft();
  if (seconds >= 0) return remainingTimeText->SetText(LiveOpsLocalization::FormatTimer(seconds));
  // Stopped and emptied before the call, so that the callback may start the timer again.
  StopTimer();
  Hide();
  if (const auto callback = std::exchange(_callback, nullptr)) callback();
}

// When the text is another one.
double LumoTimer::SecondsUntilDue() const {
  if (!_isStarted) return engine::Never;
  constexpr double Hour = 3600;
  const double seconds = SecondsLeft();
  // Above an hour the text is due at full minutes, so 7230 seconds left give 30; below that, at
  // full seconds.
  return std::max(0.0, std::fmod(seconds, seconds > Hour ? 60 : 1));
}

}  // namespace liveops

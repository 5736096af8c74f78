/*
 * Answers what time it is, from the system or from held values, and adds up the time of the
 * frames. NextFrame and Rest both end in Step, the one place where the frame's delta, the sums and
 * the frame number change, so these stay in line with each other.
 */
#include "engine/base/clock.h"

#include <algorithm>
#include <chrono>

namespace engine {

Clock& Clock::Get() {
  static Clock clock;
  return clock;
}

DateTime Clock::UtcNow() const {
  if (_held) return _heldWall;
  const auto now = std::chrono::system_clock::now().time_since_epoch();
  // Steps of 100 nanoseconds are the ticks of DateTime, so the count can be added to UnixEpoch as
  // it is.
  const auto steps =
      std::chrono::duration_cast<std::chrono::duration<std::int64_t, std::ratio<1, 10'000'000>>>(
          now);
  return {DateTime::UnixEpoch + steps.count(), DateTimeKind::Utc};
}

double Clock::PlaySeconds() const {
  if (_held) return _heldPlay;
  // On Linux the steady clock does not count the time that the machine sleeps.
  const auto now = std::chrono::steady_clock::now().time_since_epoch();
  return std::chrono::duration<double>(now).count();
}

void Clock::NextFrame() {
  const double now = PlaySeconds();
  // A negative _lastFrame means that there is no frame to measure from, and the first one passes
  // no time.
  const double passed = _lastFrame < 0 ? 0 : now - _lastFrame;
  Step(now, std::clamp<double>(passed, 0, LongestDelta));
}

double Clock::ToRealSeconds(double gameSeconds) const {
  if (gameSeconds <= 0) return 0;
  return TimeScale > 0 ? gameSeconds / TimeScale : Never;
}

// Counts on from the last frame instead of reading the time, so it needs a frame before it. After
// a frame at 10 s and a rest of 0.5 s the last frame lies at 10.5, and a NextFrame at 10.52 passes
// just 0.02 s.
void Clock::Rest(double seconds) { Step(_lastFrame + seconds, seconds); }

void Clock::Step(double now, double delta) {
  _lastFrame = now;
  _delta = static_cast<float>(delta);
  // Game time takes the time scale as it is at this moment; a later change does not touch what is
  // already summed.
  _gameSeconds += Delta();
  _realSeconds += _delta;
  ++_frame;
}

void Clock::Hold(DateTime wall) {
  // Read before _held is set, since PlaySeconds answers with the held value from then on.
  _heldPlay = PlaySeconds();
  _heldWall = wall.ToUtc();
  _held = true;
}

void Clock::Advance(double seconds) {
  _heldPlay += seconds;
  _heldWall = _heldWall.AddSeconds(seconds);
}

void Clock::SetWall(DateTime wall) { _heldWall = wall.ToUtc(); }

void Clock::Release() {
  _held = false;
  // Held time may be far from the system's, so the next frame must not measure from it.
  _lastFrame = -1;
}

}  // namespace engine

#pragma once
#include <limits>

#include "engine/base/date_time.h"

namespace engine {

// Seconds until what does not come by itself.
inline constexpr double Never = std::numeric_limits<double>::infinity();

// The program's one clock. Nothing else reads the system's time, so tests can move it.
class Clock {
 public:
  static Clock& Get();

  // Wall time: what the calendar on the wall says. The player may set it at any moment.
  DateTime UtcNow() const;
  DateTime Now() const { return UtcNow().ToLocal(); }

  // Play time: seconds that only ever grow, and stand still while the machine sleeps.
  double PlaySeconds() const;

  // Frame time: the same for everything that runs in one frame.
  long Frame() const { return _frame; }
  float Delta() const { return _delta * TimeScale; }  // game seconds since the frame before
  float UnscaledDelta() const { return _delta; }
  double GameSeconds() const { return _gameSeconds; }   // the sum of all deltas
  double RealSeconds() const { return _realSeconds; }   // the sum of all unscaled deltas
  float TimeScale = 1;
  // How long it takes until so much game time has passed: for ever at time scale 0.
  double ToRealSeconds(double gameSeconds) const;

  // Begins a frame. A long stop counts as a third of a second at most.
  void NextFrame();
  static constexpr float LongestDelta = 1.0f / 3;
  // Begins a frame behind a rest in which nothing was due: that one counts whole.
  void Rest(double seconds);

  // From now on time stands still until Advance moves it, wall and play time together.
  void Hold(DateTime wall);
  void Advance(double seconds);
  void SetWall(DateTime wall);
  // Back to the system's time.
  void Release();

 private:
  void Step(double now, double delta);

  bool _held = false;
  DateTime _heldWall;
  double _heldPlay = 0;
  double _lastFrame = -1;
  long _frame = 0;
  float _delta = 0;
  double _gameSeconds = 0;
  double _realSeconds = 0;
};

}  // namespace engine

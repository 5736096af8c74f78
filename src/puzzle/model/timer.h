#pragma once
#include <functional>

#include "engine/base/event.h"
#include "engine/scene/tween.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// Counts seconds of play while it runs and nothing freezes it, and tells the sum once a period.
// Neither a corrected wall clock nor a sleeping machine adds anything.
class Timer : public engine::Trackable {
 public:
  using PauseCondition = std::function<bool(TimerFreezeFactors)>;

  // Stands still while the condition holds for the factors. The period must be above 0.
  Timer(PauseCondition pauseCondition, float tickPeriod);
  ~Timer() override;

  engine::Event<float> Tick;

  void Start();
  void Pause();
  void Reset();  // back to 0
  void InvokeTick() { Tick.Raise(Time); }

  TimerFreezeFactors FreezeFactors() const { return _freezeFactors; }
  void SetFreezeFactors(TimerFreezeFactors factors);

  float TickPeriod() const { return _tickPeriod; }
  float Time = 0;

 private:
  void Sample();
  void Freeze();

  PauseCondition _pauseCondition;
  float _tickPeriod;
  engine::Tween _tween;  // the schedule of ticks
  bool _isFrozen = false;
  double _lastTime = 0;
  TimerFreezeFactors _freezeFactors = TimerFreezeFactors::None;
};

}  // namespace puzzle

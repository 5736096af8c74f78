#include "puzzle/model/timer.h"

#include <stdexcept>
#include <utility>

#include "engine/base/clock.h"

namespace puzzle {

Timer::Timer(PauseCondition pauseCondition, float tickPeriod)
    : _pauseCondition(std::move(pauseCondition)), _tickPeriod(tickPeriod) {
  if (tickPeriod <= 0)
    throw std::invalid_argument("Tick period must be greater than 0 (tickPeriod)");
}

Timer::~Timer() { _tween.Kill(); }

void Timer::Sample() {
  const double now = engine::Clock::Get().PlaySeconds();
  Time += static_cast<float>(now - _lastTime);
  _lastTime = now;
  InvokeTick();
}

void Timer::Start() {
  if (_tween.IsActive()) return;
  _lastTime = engine::Clock::Get().PlaySeconds();
  _tween = engine::Sequence(this).Wait(_tickPeriod).Call([this] { Sample(); }).Loops(-1);
  _isFrozen = false;
  if (_pauseCondition(_freezeFactors)) Freeze();
}

// This and Pause end the ticks first: whoever hears the last one may stop the clock as well.
void Timer::Freeze() {
  if (std::exchange(_isFrozen, true)) return;
  _tween.Pause();
  Sample();
}

void Timer::SetFreezeFactors(TimerFreezeFactors factors) {
  _freezeFactors = factors;
  if (!_tween.IsActive()) return;
  if (_pauseCondition(factors)) return Freeze();
  // Only a frozen clock starts anew: a release that changes nothing must not lose the time since
  // the last tick.
  if (!std::exchange(_isFrozen, false)) return;
  _lastTime = engine::Clock::Get().PlaySeconds();
  _tween.Play();
}

void Timer::Pause() {
  if (!_tween.IsActive()) return;
  std::exchange(_tween, {}).Kill();
  if (!_isFrozen) Sample();
}

void Timer::Reset() {
  Pause();
  Time = 0;
}

}  // namespace puzzle

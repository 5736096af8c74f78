/*
 * Runs an action later, as a routine that a component owns. DelayFrames counts frames in
 * AfterFrames, while the other two share AfterDelay and differ only in the wait they choose for a
 * delay near zero. The routines take the action by value, so it lives on in them after the caller
 * has returned.
 */
#include "core/util/delayed_calls.h"

#include <cmath>

namespace core {
namespace {

using engine::Routine;
using engine::Wait;

Routine AfterFrames(std::function<void()> action, int frames) {
  for (; frames > 0; --frames) co_await engine::EndOfFrame();
  if (action) action();
}

Routine AfterDelay(std::function<void()> action, float delay, bool isRealTime,
                   Wait::Kind nearZero) {
  const Wait::Kind timed = isRealTime ? Wait::Kind::RealSeconds : Wait::Kind::GameSeconds;
  // The size is looked at before the sign, so -0.0005 still waits for nearZero. From -0.001 down
  // neither branch applies and the action runs without a wait.
  if (std::abs(delay) < 0.001f)
    co_await Wait(nearZero);
  else if (delay > 0)
    co_await Wait(timed, delay);
  if (action) action();
}

}  // namespace

engine::RoutineHandle DelayFrames(engine::Component& host, std::function<void()> action,
                                  int frames) {
  return host.Start(AfterFrames(std::move(action), frames));
}

engine::RoutineHandle InvokeAction(engine::Component& host, std::function<void()> action,
                                   float delay, bool isRealTime) {
  return host.Start(AfterDelay(std::move(action), delay, isRealTime, Wait::Kind::NextFrame));
}

engine::RoutineHandle InvokeWithArguments(engine::Component& host, std::function<void()> action,
                                          float delay, bool isRealTime) {
  return host.Start(AfterDelay(std::move(action), delay, isRealTime, Wait::Kind::EndOfFrame));
}

}  // namespace core

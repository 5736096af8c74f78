#pragma once
#include <functional>

#include "engine/scene/component.h"

namespace core {

// Calls that come later. They belong to a component: when it ends before, they never come.

// After this many frames have been drawn: 1 is the end of the present one. At 0 or below it runs at
// once.
engine::RoutineHandle DelayFrames(engine::Component& host, std::function<void()> action,
                                  int frames);

// After a delay in seconds of game time, or of real time. Below zero it runs at once; nearer to
// zero than a thousandth it runs in the next frame.
engine::RoutineHandle InvokeAction(engine::Component& host, std::function<void()> action,
                                   float delay, bool isRealTime = false);

// The same for an action with arguments, which are kept as they are now. Near zero it runs at the
// end of the present frame.
engine::RoutineHandle InvokeWithArguments(engine::Component& host, std::function<void()> action,
                                          float delay, bool isRealTime = false);
template <class Action, class... Arguments>
  requires(sizeof...(Arguments) > 0)
engine::RoutineHandle InvokeAction(engine::Component& host, Action action, float delay,
                                   bool isRealTime, Arguments... arguments) {
  return InvokeWithArguments(
      host, [=] { action(arguments...); }, delay, isRealTime);
}

}  // namespace core

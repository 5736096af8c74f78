#pragma once
#include "engine/ui/controls/button.h"

namespace stats {

// Clicks the button it stands on, or in, for as long as that is held, ever faster.
class DebugHold : public engine::Component,
                  public engine::PointerDownListener,
                  public engine::PointerUpListener {
 public:
  void OnPointerDown(engine::Pointer&) override { _hold = Start(Repeat()); }
  void OnPointerUp(engine::Pointer&) override { _hold.Stop(); }

 private:
  engine::Routine Repeat() {
    co_await engine::Seconds(0.6);
    for (double delay = 0.1;; delay *= 0.98) {
      Owner().GetInParents<engine::Button>()->Click();
      co_await engine::Seconds(delay);
    }
  }

  engine::RoutineHandle _hold;

 public:
  using Described = engine::Fields<>;
};
inline const bool DebugHoldKnown = engine::Know<DebugHold>();

}  // namespace stats

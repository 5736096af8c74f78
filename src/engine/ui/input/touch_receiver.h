#pragma once
#include "engine/base/clock.h"
#include "engine/scene/template_component.h"

namespace engine {

// Stands on the root of a window. Switched off (SetEnabled), nothing in the window can be touched,
// nor what it covers.
class TouchReceiver : public Component {
 public:
  void OnEnable() override { TellOpened(); }
  // Again, for a window that comes into sight later than it takes touches.
  void TellOpened() { _openTime = Clock::Get().PlaySeconds(); }
  // Nobody has aimed at anything in it yet.
  bool HasJustOpened() const {
    constexpr double Seconds = 0.5;
    return Clock::Get().PlaySeconds() - _openTime < Seconds;
  }

 private:
  double _openTime = 0;
};
inline const bool TouchReceiverKnown = Know<TouchReceiver>();

}  // namespace engine

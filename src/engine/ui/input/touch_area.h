#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/input/touch_target.h"

namespace engine {

// Can be touched and draws nothing: makes a small button easier to hit, or catches touches beside a
// sheet.
class TouchArea : public Component, public TouchTarget {
 public:
  bool IsHit(Vec2) const override { return true; }
};
inline const bool TouchAreaKnown = Know<TouchArea>();

}  // namespace engine

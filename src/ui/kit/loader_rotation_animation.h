#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace ui {

// Turns its node without end, as long as it is seen.
class LoaderRotationAnimation : public engine::Component {
 public:
  void OnEnable() override {
    Owner().SetRotation(0);
    if (_cycleTime <= 0) return;
    _rotation = TurnTo(Owner(), -360, _cycleTime).Ease(engine::Ease::Linear).Loops(-1).Unscaled();
  }
  void OnDisable() override { _rotation.Kill(); }

 private:
  float _cycleTime = 1.2f;  // seconds for a whole turn; 0: it stands still
  engine::Tween _rotation;

 public:
  using Described = engine::Fields<&LoaderRotationAnimation::_cycleTime>;
};
inline const bool LoaderRotationAnimationKnown = engine::Know<LoaderRotationAnimation>();

}  // namespace ui

/*
 * Turns a hand in four steps with a rest before each, for as long as the component is enabled.
 * OnEnable builds the endless sequence and OnDisable kills it, so enabling again starts a fresh
 * round from angle 0.
 */
#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace ui {

// A clock whose hand jumps on by a quarter each second.
class DynamicTimer : public engine::Component {
 public:
  void OnEnable() override {
    _arrowDynamic->SetRotation(0);
    engine::Sequence round(this);
    // The targets are absolute: -90, -180, -270, -360. The last looks like 0, so the loop restarts
    // without a jump. By default a step takes 0.7 + 0.3 = 1 second.
    for (int quarter = 1; quarter <= 4; ++quarter)
      round.Wait(_quarterDelay)
          .Append(TurnTo(*_arrowDynamic, -90.0f * static_cast<float>(quarter), _quarterDuration)
                      .Ease(_quarterEase));
    if (_isIndependentUpdate) round.Unscaled();
    _animationSequence = round.Loops(-1);
  }
  void OnDisable() override { _animationSequence.Kill(); }

 private:
  engine::Ref<engine::Node> _arrowDynamic;
  float _quarterDuration = 0.3f, _quarterDelay = 0.7f;
  engine::Ease _quarterEase = engine::Ease::OutSine;
  bool _isIndependentUpdate = true;  // of the game's time scale
  engine::Tween _animationSequence;

 public:
  using Described = engine::Fields<&DynamicTimer::_arrowDynamic, &DynamicTimer::_quarterDuration,
                                   &DynamicTimer::_quarterDelay, &DynamicTimer::_quarterEase,
                                   &DynamicTimer::_isIndependentUpdate>;
};
inline const bool DynamicTimerKnown = engine::Know<DynamicTimer>();

}  // namespace ui

#pragma once
#include <vector>

#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace game_screen {

// A small face whose parts, the nodes below its own, play an emotion of about a second.
class BaseEmotionAnimator : public engine::Component {
 public:
  // Where the parts are now; they can be put back there at any time.
  void SaveInitialState();
  void RestoreInitialState();
  // Begins where the parts are now.
  virtual engine::Sequence CreateEmotionTween() = 0;

 private:
  struct AnimatorElementState {
    engine::Ref<engine::Node> Element;
    engine::Vec2 Position, Scale;
    float Rotation;
  };
  std::vector<AnimatorElementState> _elementStates;
};

// Lifts its glasses and winks.
class Emotion3Animator : public BaseEmotionAnimator {
 public:
  engine::Sequence CreateEmotionTween() override;

 private:
  engine::Ref<engine::Node> _mouth, _eye, _glasses, _hand;

 public:
  using Described = engine::Fields<&Emotion3Animator::_mouth, &Emotion3Animator::_eye,
                                   &Emotion3Animator::_glasses, &Emotion3Animator::_hand>;
};
inline const bool Emotion3AnimatorKnown = engine::Know<Emotion3Animator>();

// Cheers with both hands.
class Emotion4Animator : public BaseEmotionAnimator {
 public:
  engine::Sequence CreateEmotionTween() override;

 private:
  engine::Ref<engine::Node> _leftEye, _rightEye, _mouth, _leftHand, _rightHand;

 public:
  using Described = engine::Fields<&Emotion4Animator::_leftEye, &Emotion4Animator::_rightEye,
                                   &Emotion4Animator::_mouth, &Emotion4Animator::_leftHand,
                                   &Emotion4Animator::_rightHand>;
};
inline const bool Emotion4AnimatorKnown = engine::Know<Emotion4Animator>();

// Tips its hat, bows, and finds it all very well done.
class Emotion5Animator : public BaseEmotionAnimator {
 public:
  engine::Sequence CreateEmotionTween() override;

 private:
  engine::Ref<engine::Node> _hat, _leftBrow, _rightBrow, _leftEye, _rightEye, _mouth, _hand,
      _okHand;

 public:
  using Described = engine::Fields<&Emotion5Animator::_hat, &Emotion5Animator::_leftBrow,
                                   &Emotion5Animator::_rightBrow, &Emotion5Animator::_leftEye,
                                   &Emotion5Animator::_rightEye, &Emotion5Animator::_mouth,
                                   &Emotion5Animator::_hand, &Emotion5Animator::_okHand>;
};
inline const bool Emotion5AnimatorKnown = engine::Know<Emotion5Animator>();

}  // namespace game_screen

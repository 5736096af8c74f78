#pragma once
#include "engine/scene/tween.h"
#include "engine/ui/graphics/text.h"
#include "ui/controls/press_button.h"

namespace board {

// A key of the number pad. It shows what it is told, and by itself that it is pressed.
class NumberButton : public ui::PressButton {
 public:
  struct State {
    bool IsVisible = true;
    bool IsAvailable = true;  // false: there are enough of it on the board
    bool IsUsable = true;     // false: the whole pad can't be used now
    bool IsTinted = false;    // pale, since another number is meant
    bool IsDotVisible = false;
    bool IsEditsMode = false;
    bool IsFastMode = false;  // only the active number has a ground, in the selected cell's colour
    bool operator==(const State&) const = default;
  };
  void Show(const State& state);

  int Number() const { return _number; }
  void SetNumber(int number);

  // The number grows for a moment: it was chosen without a touch.
  void ScaleAnimation();

  void OnCreate() override;
  void OnPointerDown(engine::Pointer& pointer) override;
  void OnPointerUp(engine::Pointer& pointer) override;
  void OnPointerExit(engine::Pointer& pointer) override;

 protected:
  void CrossFade(const engine::Tint& tint, float seconds) override;

 private:
  void SetZoomed(bool isZoomed);
  void PlayPress();
  void Refresh();
  bool IsActiveInFastMode() const { return _state.IsFastMode && !_state.IsTinted; }
  engine::Color Tint() const;

  engine::Ref<engine::Text> _numberText;
  engine::Ref<engine::Graphic> _backgroundImage;
  engine::Ref<engine::Graphic> _dotImage;
  engine::Ref<engine::Graphic> _animatedImage;  // a line that shrinks to the dot
  engine::Ref<engine::Node> _zoomPopover;       // shows the number above the finger
  engine::Ref<engine::Text> _zoomedNumberText;
  bool isZoomedByTouch = false;  // with every touch, as on phones
  float _animationTime = 0.1f;   // for each of the two steps

  int _number = 0;
  State _state;
  bool _isZoomed = false;
  engine::Tween _zoomTween, _scaleTween;

 public:
  using Described =
      engine::Extends<PressButton, &NumberButton::_numberText, &NumberButton::_backgroundImage,
                      &NumberButton::_dotImage, &NumberButton::_animatedImage,
                      &NumberButton::_zoomPopover, &NumberButton::_zoomedNumberText,
                      &NumberButton::isZoomedByTouch, &NumberButton::_animationTime>;
};
inline const bool NumberButtonKnown = engine::Know<NumberButton>();

}  // namespace board

/*
 * Draws one key from two sources: the state it is told through Show, and its own press and zoom.
 * Both end in Refresh, which sets paints, visibility and popover anew from the current fields, so
 * the order of changes doesn't matter to the result. Refresh then has the button choose its colour
 * again, and CrossFade overrides that choice for the active number, pale keys and dead touches.
 */
#include "board/input/number_button.h"

#include "board/board_number_formatter.h"

namespace board {

void NumberButton::OnCreate() {
  Pressed.Add(this, [this] { SetZoomed(true); });
  Released.Add(this, [this] { SetZoomed(false); });
  // Show skips a state equal to the present one, so a first state of defaults would never be drawn
  // without this.
  Refresh();
}

void NumberButton::SetNumber(int number) {
  _number = number;
  _numberText->SetText(BoardNumberFormatter::ToString(number));
  _zoomedNumberText->SetText(BoardNumberFormatter::ToString(number));
}

void NumberButton::Show(const State& state) {
  // Has to be read before the exchange below replaces the state it depends on.
  const bool wasActive = IsActiveInFastMode();
  if (std::exchange(_state, state) == state) return;
  SetInteractable(state.IsVisible && state.IsAvailable && state.IsUsable);
  Refresh();
  if (IsActiveInFastMode() != wasActive) RefreshState(true);
}

void NumberButton::Refresh() {
  const auto color = engine::Paint::Named(_state.IsEditsMode ? "General_NumberControlGrayColor"
                                                             : "Popups_HintPopoverColor");
  for (engine::Graphic* graphic : {static_cast<engine::Graphic*>(_numberText.Get()),
                                   static_cast<engine::Graphic*>(_zoomedNumberText.Get()),
                                   _dotImage.Get(), _animatedImage.Get()})
    graphic->SetPaint(color);
  for (engine::Graphic* graphic :
       {static_cast<engine::Graphic*>(_numberText.Get()), _dotImage.Get()})
    graphic->SetMultiplier(Tint());
  _numberText->SetEnabled(_state.IsVisible && !_isZoomed);
  _backgroundImage->SetEnabled(_state.IsVisible && (!_state.IsFastMode || IsActiveInFastMode()));
  _dotImage->SetEnabled(_state.IsVisible && _state.IsDotVisible);
  // A held finger opens the popover without the zoom animation, but not on a pale key or in fast
  // mode. Both press conditions are needed, since a finger that left and came back fulfils just
  // one.
  const bool isTouched = isZoomedByTouch && IsPressed() && !_state.IsTinted && !_state.IsFastMode &&
                         CurrentState() == Selectable::State::Pressed;
  _zoomPopover->SetActive(_state.IsVisible && (_isZoomed || isTouched));
  RefreshState();
}

// These are opacities, the same in every theme.
engine::Color NumberButton::Tint() const {
  engine::Color tint;
  const auto multiply = [&](std::string_view name) {
    tint = tint * engine::Paint::Named(name).Get();
  };
  // The two opacities multiply, so a number that is both used up and pale is fainter than either:
  // 0.5 and 0.5 would give 0.25.
  if (!_state.IsAvailable) multiply("General_NumberControlUnavailableColor");
  if (_state.IsTinted)
    multiply(_state.IsEditsMode ? "General_NumberControlTintGrayColor"
                                : "General_NumberControlTintColor");
  return tint;
}

// Touches ---------------------------------------------------------------------------------------

void NumberButton::OnPointerDown(engine::Pointer& pointer) {
  // A dead key ignores the press, yet release and exit below are passed on regardless. A key
  // disabled under the finger can so still end its press.
  if (!IsInteractable()) return;
  PressButton::OnPointerDown(pointer);
  Refresh();
}

void NumberButton::OnPointerUp(engine::Pointer& pointer) {
  PressButton::OnPointerUp(pointer);
  Refresh();
}

void NumberButton::OnPointerExit(engine::Pointer& pointer) {
  PressButton::OnPointerExit(pointer);
  Refresh();
}

void NumberButton::CrossFade(const engine::Tint& tint, float seconds) {
  // The active number keeps the selected cell's colour in whatever state the button is, pressed or
  // not.
  if (IsActiveInFastMode())
    return PressButton::CrossFade(engine::Paint::Named("Board_CellsColors_Selected"), seconds);
  // A tap on a pale number only puts the other one away, and a finger that comes back to the key
  // taps nothing any more. Neither looks pressed.
  const bool isDead = CurrentState() == Selectable::State::Pressed && !IsPressed();
  PressButton::CrossFade(_state.IsTinted || isDead ? engine::Tint(Colors().normal) : tint, seconds);
}

// Animations ------------------------------------------------------------------------------------

void NumberButton::SetZoomed(bool isZoomed) {
  // The zoom is ended by the release or by the animation, whichever is first; the later one stops
  // here.
  if (std::exchange(_isZoomed, isZoomed) == isZoomed) return;
  Refresh();
  _zoomTween.Kill();
  _animatedImage->Owner().SetActive(false);
  if (isZoomed) PlayPress();
}

void NumberButton::PlayPress() {
  engine::Node& line = _animatedImage->Owner();
  const float height = line.Size().Y;
  const engine::Vec2 dot{height, height}, whole{line.Parent()->Size().X, height};
  line.SetActive(true);
  line.SetSize(dot);
  _animatedImage->SetAlpha(0);
  // With the default of 0.1 the line is whole and opaque at 0.1, a dot again at 0.2, and then the
  // zoom ends.
  _zoomTween = engine::Sequence(this)
                   .Append(SizeTo(line, whole, _animationTime))
                   .Join(FadeTo(*_animatedImage, 1, _animationTime))
                   .Append(SizeTo(line, dot, _animationTime))
                   .Call([this] { SetZoomed(false); });
}

void NumberButton::ScaleAnimation() {
  constexpr float Size = 1.2f, Seconds = 0.2f;
  engine::Node& text = _numberText->Owner();
  // A growth still under way is dropped and the scale set back, or the new one would start from a
  // larger number. Two loops go from 1 to 1.2 and back in 0.4 seconds.
  _scaleTween.Kill();
  text.SetScale(1);
  _scaleTween = ScaleTo(text, Size, Seconds).Loops(2, engine::Tween::Loop::YoYo);
}

}  // namespace board

/*
 * Turns presses, drags and the arrow keys into a number from min to max and places the fill and
 * the handle by it. Both ways of input end in Set, which rounds, clamps and stores, and moves the
 * parts before it raises Changed, so listeners find the slider up to date.
 */
#include "engine/ui/controls/slider.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/input/input.h"

namespace engine {

void Slider::SetRange(float least, float most) {
  min = least;
  max = most;
  SetValue(value);
  // Set returns early if the value still fits, yet its place has moved: 5 is halfway in 0 to 10,
  // but a quarter of the way in 0 to 20.
  Show();
}

void Slider::OnEnable() {
  Selectable::OnEnable();
  Show();
}

void Slider::OnPointerDown(Pointer& pointer) {
  Selectable::OnPointerDown(pointer);
  Input::Get().Select(&Owner());
  Follow(pointer);
}

bool Slider::OnKey(const KeyPress& key) {
  const bool isRight = key.Name == "Right";
  if ((!isRight && key.Name != "Left") || !IsInteractable()) return false;
  // In a mirrored window the greater values are on the left.
  const bool isMore = isRight != Owner().IsMirrored();
  const float step = isWhole ? 1 : (max - min) / 20;
  SetValue(isMore ? value + step : value - step);
  return true;
}

void Slider::Follow(const Pointer& pointer) {
  const Rect rect = Owner().LocalRect();
  if (!IsInteractable() || rect.Width <= 0) return;
  const float part = (Owner().ToLocal(pointer.Position).X - rect.X) / rect.Width;
  SetValue(Lerp(min, max, std::clamp(part, 0.0f, 1.0f)));
}

void Slider::Set(float number, bool isTold) {
  if (isWhole) number = std::round(number);
  // Clamping needs an upper bound that isn't below the lower one; with min above max, the value
  // becomes min.
  number = std::clamp(number, min, std::max(min, max));
  if (value == number) return;
  value = number;
  Show();
  if (isTold) Changed.Raise(value);
}

void Slider::Show() {
  const float part = max > min ? std::clamp((value - min) / (max - min), 0.0f, 1.0f) : 0;
  if (_fill) _fill->SetAnchors(_fill->AnchorMin(), {part, _fill->AnchorMax().Y});
  if (_handle) _handle->SetAnchors({part, _handle->AnchorMin().Y}, {part, _handle->AnchorMax().Y});
}

}  // namespace engine

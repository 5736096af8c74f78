/*
 * Boils the flags for hold, hover, selection and use down to one state and tints a graphic to
 * match. The callbacks set their flag and call RefreshState, which works out the state, compares
 * it with the one last shown and starts a fade if they differ. Disabling clears the flags without
 * drawing; the next enable then applies the tint at once.
 */
#include "engine/ui/controls/selectable.h"

#include "engine/ui/canvas_group.h"
#include "engine/ui/input/input.h"

namespace engine {

bool Selectable::IsInteractable() const {
  return interactable && CanvasGroup::AllowsInput(Owner());
}

void Selectable::SetInteractable(bool value) {
  interactable = value;
  RefreshState();
}

void Selectable::SetColors(const ColorBlock& block, bool atOnce) {
  colors = block;
  // The state is the same as before, only its colours are not: RefreshState would return early if
  // it still knew what it had shown.
  _shownState.reset();
  RefreshState(atOnce);
}

Graphic* Selectable::Target() const { return _target ? _target.Get() : Owner().Get<Graphic>(); }

// State -----------------------------------------------------------------------------------------

Selectable::State Selectable::CurrentState() const {
  if (!IsInteractable()) return State::Disabled;
  // The order is the priority. A held control that the pointer has slid off is no longer Pressed,
  // but is so again when the pointer returns before it is let go.
  if (_isHeld && _isUnderPointer) return State::Pressed;
  if (_isSelected) return State::Selected;
  return _isUnderPointer ? State::Highlighted : State::Normal;
}

void Selectable::RefreshState(bool atOnce) {
  if (!IsActive()) return;
  const State state = CurrentState();
  // With atOnce it goes on even for an equal state, which also ends a fade that is still under
  // way.
  if (_shownState == state && !atOnce) return;
  _shownState = state;
  CrossFade(TintOf(state), atOnce ? 0 : colors.fadeTime);
}

Tint Selectable::TintOf(State state) const {
  const Paint pressed = colors.pressed.value_or(colors.normal);
  // Six tenths of the way from normal to pressed. Without a pressed colour both ends are normal,
  // so hovering changes nothing.
  const Tint highlighted =
      colors.highlighted ? Tint(*colors.highlighted) : Tint(colors.normal, pressed, 0.6f);
  switch (state) {
    case State::Highlighted: return highlighted;
    case State::Pressed: return pressed;
    case State::Selected: return colors.selected ? Tint(*colors.selected) : highlighted;
    case State::Disabled: return colors.disabled.value_or(colors.normal);
    default: return colors.normal;
  }
}

void Selectable::CrossFade(const Tint& tint, float seconds) {
  if (Graphic* target = Target()) target->CrossFade(tint, seconds, colors.multiplier);
}

// Input -----------------------------------------------------------------------------------------

void Selectable::OnDisable() {
  _isHeld = _isUnderPointer = false;
  // Only its own selection is given up: another control may hold it by now.
  if (Input::Get().Selected() == &Owner()) Input::Get().Select(nullptr);
  _isSelected = false;
}

void Selectable::OnPointerDown(Pointer&) {
  _isHeld = true;
  RefreshState();
}
void Selectable::OnPointerUp(Pointer&) {
  _isHeld = false;
  RefreshState();
}
void Selectable::OnPointerEnter(Pointer&) {
  _isUnderPointer = true;
  RefreshState();
}
void Selectable::OnPointerExit(Pointer&) {
  _isUnderPointer = false;
  RefreshState();
}
void Selectable::OnSelect(bool isSelected) {
  _isSelected = isSelected;
  RefreshState();
}

}  // namespace engine

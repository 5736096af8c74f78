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
  _shownState.reset();
  RefreshState(atOnce);
}

Graphic* Selectable::Target() const { return _target ? _target.Get() : Owner().Get<Graphic>(); }

void Selectable::SetTarget(Graphic* graphic) {
  _target = graphic;
  _shownState.reset();
  RefreshState(true);
}

// State -----------------------------------------------------------------------------------------

Selectable::State Selectable::CurrentState() const {
  if (!IsInteractable()) return State::Disabled;
  if (_isHeld && _isUnderPointer) return State::Pressed;
  if (_isSelected) return State::Selected;
  return _isUnderPointer ? State::Highlighted : State::Normal;
}

void Selectable::RefreshState(bool atOnce) {
  if (!IsActive()) return;
  const State state = CurrentState();
  if (_shownState == state && !atOnce) return;
  _shownState = state;
  CrossFade(TintOf(state), atOnce ? 0 : colors.fadeTime);
}

const Paint& Selectable::TintOf(State state) const {
  const auto orNormal = [this](const std::optional<Paint>& paint) -> const Paint& {
    return paint ? *paint : colors.normal;
  };
  switch (state) {
    case State::Highlighted: return orNormal(colors.highlighted);
    case State::Pressed: return orNormal(colors.pressed);
    case State::Selected: return orNormal(colors.selected);
    case State::Disabled: return orNormal(colors.disabled);
    default: return colors.normal;
  }
}

void Selectable::CrossFade(const Paint& tint, float seconds) {
  if (Graphic* target = Target()) target->CrossFade(tint, seconds, colors.multiplier);
}

// Input -----------------------------------------------------------------------------------------

void Selectable::OnDisable() {
  _isHeld = _isUnderPointer = false;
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

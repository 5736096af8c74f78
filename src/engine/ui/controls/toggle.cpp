/*
 * Keeps an on/off value and shows it by fading a mark and moving a knob. Taps and Return come in
 * through Flip, which checks that the toggle can be used and plays the sound. Set then keeps the
 * rule of the group, and Take stores, shows and tells.
 */
#include "engine/ui/controls/toggle.h"

#include <cmath>

#include "engine/ui/controls/toggle_group.h"

namespace engine {

ToggleGroup* Toggle::Group() const { return Owner().GetInParents<ToggleGroup>(); }

void Toggle::OnEnable() {
  Selectable::OnEnable();
  Show(0);
}

bool Toggle::OnKey(const KeyPress& key) {
  if (key.Name != "Return" || key.IsRepeat) return false;
  Flip();
  return true;
}

void Toggle::Flip() {
  if (!IsActive() || !IsInteractable() || IsNeeded()) return;
  PlaySound(sound);
  SetOn(!isOn);
}

// Of a group that needs one, the last can't be switched off but by another.
bool Toggle::IsNeeded() const {
  const ToggleGroup* group = Group();
  return isOn && group && !group->AllowsNone() && group->Chosen() == this;
}

void Toggle::Set(bool on, bool isTold) {
  if (isOn == on) return;
  if (!on && IsNeeded()) return;
  ToggleGroup* group = Group();
  // This one goes on before the others go off, so a group that needs one is at no time without.
  Take(on, isTold);
  if (on && group) group->SwitchOffOthers(*this, isTold);
}

void Toggle::Take(bool on, bool isTold) {
  if (isOn == on) return;
  isOn = on;
  Show(moveTime);
  if (isTold) Changed.Raise(on);
}

void Toggle::Show(float seconds) {
  // Ends the moves named after this toggle, or they would go on writing against the new ones.
  KillAll(this);
  if (_mark) {
    if (seconds > 0) FadeTo(*_mark, isOn ? 1 : 0, seconds).Unscaled().Named(this);
    else _mark->SetAlpha(isOn ? 1 : 0);
  }
  if (_knob) {
    // Measured once, at the first Show: halfway through a later move the knob would give too short
    // a reach.
    if (!_knobReach) _knobReach = std::abs(_knob->Position().X);
    const float place = isOn ? *_knobReach : -*_knobReach;
    if (seconds > 0) MoveXTo(*_knob, place, seconds).Unscaled().Named(this);
    else _knob->SetX(place);
  }
}

}  // namespace engine

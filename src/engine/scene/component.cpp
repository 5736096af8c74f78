/*
 * Passes a component's requests on to its node, which works out whether it takes part, and to the
 * World, which holds the routines and the list of destroyed components.
 */
#include "engine/scene/component.h"

#include "engine/base/type_info.h"
#include "engine/scene/node.h"
#include "engine/scene/routine_runner.h"
#include "engine/scene/world.h"

namespace engine {

Component::~Component() = default;

void Component::SetEnabled(bool enabled) {
  if (_isEnabled == enabled) return;
  _isEnabled = enabled;
  if (_owner) _owner->SwitchComponent(*this);
}

void Component::Destroy() {
  if (IsGone() || std::exchange(_isDestroyed, true)) return;
  if (_owner) {
    // Must come before Expire: SwitchComponent returns at once for a component that is gone, and
    // OnDisable would not run.
    _owner->SwitchComponent(*this);
    StopAllRoutines();
    World::Get()._destroyedComponents.push_back(this);
  }
  Expire();
}

RoutineHandle Component::Start(Routine routine) {
  return World::Get()._routines->Start(*this, std::move(routine));
}

void Component::StopAllRoutines() { World::Get()._routines->StopAll(*this); }

std::string Component::TypeName() const {
  return ShortName(typeid(*this));
}

void Component::Redraw() {
  if (_owner) _owner->Redraw();
}

void Component::Relayout() {
  if (_owner) _owner->Relayout();
}

}  // namespace engine

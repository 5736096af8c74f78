/*
 * Holds at most one save, taken in by Set and run by OnLateUpdate once its play time has come, or
 * earlier by Flush.
 */
#include "puzzle/save/postponed_save.h"

#include <algorithm>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/world.h"

namespace puzzle {

PostponedSave& PostponedSave::Make() {
  return engine::Node::Make("PostponedSave", &engine::World::Get().Persistent().Root())
      .Add<PostponedSave>();
}

void PostponedSave::OnCreate() {
  engine::World::Get().BeforeUnload.Add<&PostponedSave::OnBeforeUnload>(this);
}

void PostponedSave::Set(engine::Trackable* owner, std::function<void()> save, double seconds) {
  if (_owner.Object() != owner) Flush();
  const double due = engine::Clock::Get().PlaySeconds() + seconds;
  // If 15 seconds of an earlier wait are left, a new wait of 20 keeps the 15, and one of 0 is due
  // at once.
  _due = _save ? std::min(_due, due) : due;
  _owner = engine::AnyRef(owner);
  _save = std::move(save);
}

void PostponedSave::OnLateUpdate() {
  if (_save && engine::Clock::Get().PlaySeconds() >= _due) Flush();
}

double PostponedSave::SecondsUntilDue() const {
  return _save ? std::max(0.0, _due - engine::Clock::Get().PlaySeconds()) : engine::Never;
}

void PostponedSave::Flush() {
  // The save is taken out before it runs, so one that calls Flush again finds nothing to do.
  const auto save = std::exchange(_save, {});
  if (save && _owner.Object()) engine::Guard("saving a level", save);
}

}  // namespace puzzle

#include "puzzle/save/postponed_save.h"

#include "engine/scene/world.h"

namespace puzzle {

PostponedSave& PostponedSave::Make() {
  return engine::Node::Make("PostponedSave", &engine::World::Get().Persistent().Root())
      .Add<PostponedSave>();
}

void PostponedSave::OnCreate() {
  engine::World::Get().BeforeUnload.Add<&PostponedSave::OnBeforeUnload>(this);
}

void PostponedSave::Set(engine::Trackable* owner, std::function<void()> save) {
  if (_owner.Object() != owner) Flush();
  _owner = engine::AnyRef(owner);
  _save = std::move(save);
}

void PostponedSave::Flush() {
  const auto save = std::exchange(_save, {});
  if (save && _owner.Object()) engine::Guard("saving a level", save);
}

}  // namespace puzzle

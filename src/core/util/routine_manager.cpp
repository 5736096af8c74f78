/*
 * Makes the shared routine host under the persistent root whenever the stored reference is empty.
 */
#include "core/util/routine_manager.h"

#include "engine/scene/world.h"

namespace core {

RoutineManager& RoutineManager::Instance() {
  if (!_instance)
    _instance = &engine::Node::Make("RoutineManager", &engine::World::Get().Persistent().Root())
                     .Add<RoutineManager>();
  return *_instance;
}

}  // namespace core

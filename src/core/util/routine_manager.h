#pragma once
#include "engine/scene/component.h"

namespace core {

// A host that outlives all scenes, for routines of code that is no component itself.
class RoutineManager : public engine::Component {
 public:
  static RoutineManager& Instance();  // made on first use

  engine::RoutineHandle StartCor(engine::Routine routine) { return Start(std::move(routine)); }
  void StopCor(engine::RoutineHandle routine) { routine.Stop(); }

 private:
  static inline engine::Ref<RoutineManager> _instance;
};

}  // namespace core

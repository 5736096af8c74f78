#pragma once
#include "app/base_scene_context.h"

namespace app {

// Opens the start screen.
class MenuSceneContext : public BaseSceneContext {
 public:
  void OnStart() override;

 public:
  using Described = engine::Extends<BaseSceneContext>;
};
inline const bool MenuSceneContextKnown = engine::Know<MenuSceneContext>();

}  // namespace app

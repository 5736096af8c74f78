#pragma once
#include "app/base_scene_context.h"

namespace app {

// Opens the start screen, unless another one already lies over it.
class MenuSceneContext : public BaseSceneContext {
 public:
  void OnStart() override;

 protected:
  void OnUnload() override;

 private:
  static void SetStartScreenWindows(ui::IWindowsManager* windows);

 public:
  using Described = engine::Extends<BaseSceneContext>;
};
inline const bool MenuSceneContextKnown = engine::Know<MenuSceneContext>();

}  // namespace app

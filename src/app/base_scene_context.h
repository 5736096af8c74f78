#pragma once
#include "core/container/scene_context.h"
#include "engine/scene/template_component.h"
#include "ui/windows/windows_manager.h"

namespace app {

// What every scene with windows has: a manager for them, whose windows are remembered.
class BaseSceneContext : public core::SceneContext {
 protected:
  void InitContainer() override;
  // The scene gives way to another one; not when the program ends.
  virtual void OnUnload() {}

  // Another game may be recommended in the first scene of a run.
  static void ShowCrossPromoOnce();

  engine::Ref<ui::WindowsManager> _windowsManager;

 private:
  void BeforeSceneUnloaded();
  void OnOpenWindow(ui::IWindowController* window);

 public:
  using Described = engine::Fields<&BaseSceneContext::_windowsManager>;
};

}  // namespace app

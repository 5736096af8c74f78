#include "app/base_scene_context.h"

#include "app/contract/scene_helper.h"
#include "core/container/project_context.h"
#include "ui/windows/window_history_manager.h"

namespace app {

using core::ProjectContext;

void BaseSceneContext::InitContainer() {
  _windowsManager->Initialize(ProjectContext::GetInstance<ui::ILocalizationListener>());
  ProjectContext::GetInstance<ui::WindowHistoryManager>()->Init(*_windowsManager);
  Bind<ui::IWindowsManager>(_windowsManager.Get());
  SceneHelper::BeforeSceneUnloaded.Add<&BaseSceneContext::BeforeSceneUnloaded>(this);
}

void BaseSceneContext::BeforeSceneUnloaded() {
  SceneHelper::BeforeSceneUnloaded.Remove<&BaseSceneContext::BeforeSceneUnloaded>(this);
  OnUnload();
}

}  // namespace app

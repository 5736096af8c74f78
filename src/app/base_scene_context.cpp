/*
 * Hands a scene's windows manager to the window history and the container, tells the adverts
 * module which window has opened, and lets the scene hear when it gives way to another.
 */
#include "app/base_scene_context.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ads/ad_module_screen_provider.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/windows/window_history_manager.h"

namespace app {

using core::ProjectContext;

void BaseSceneContext::InitContainer() {
  _windowsManager->Initialize(ProjectContext::GetInstance<ui::ILocalizationListener>());
  core::Service<ui::WindowHistoryManager>().Init(*_windowsManager);
  Bind<ui::IWindowsManager>(_windowsManager.Get());
  _windowsManager->OpenWindow.Add<&BaseSceneContext::OnOpenWindow>(this);
  core::SceneHelper::BeforeSceneUnloaded.Add<&BaseSceneContext::BeforeSceneUnloaded>(this);
}

// Adverts depend on what the player sees.
void BaseSceneContext::OnOpenWindow(ui::IWindowController* window) {
  if (window)
    core::Service<services::AdModuleScreenProvider>().SetActiveScreenToModule(window->ScreenId());
}

void BaseSceneContext::ShowCrossPromoOnce() {
  auto& run = core::Service<puzzle::CrossSceneData>();
  // The mark is set in the same step that reads it, so a second call in the run does nothing.
  if (!std::exchange(run.IsShownCrossPromoOnStart, true))
    core::Service<services::IAdsSudokuManager>().ShowCrossPromo();
}

void BaseSceneContext::BeforeSceneUnloaded() {
  // The event is static and outlives the scene; left in place, the handler would be called on a
  // scene that is gone.
  core::SceneHelper::BeforeSceneUnloaded.Remove<&BaseSceneContext::BeforeSceneUnloaded>(this);
  OnUnload();
}

}  // namespace app

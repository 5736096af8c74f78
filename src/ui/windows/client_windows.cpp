/*
 * Builds the windows manager that outlives scenes from a template, and binds it in the project
 * together with the history of windows.
 */
#include "ui/windows/client_windows.h"

#include "engine/scene/template.h"
#include "services/ads/ad_module_screen_provider.h"
#include "ui/localization/localization_listener.h"
#include "ui/windows/window_history_manager.h"

namespace ui {

void InstallWindows(core::ProjectContext& game) {
  game.Bind<WindowHistoryManager>(std::make_unique<WindowHistoryManager>());
  // Its node hangs under the persistent root, so a change of scene does not end it. ClientWindows
  // keeps only a reference to it.
  auto& windows = *engine::Template::Named("app/client_windows")
                       ->Instantiate<WindowsManager>(&engine::World::Get().Persistent().Root());
  windows.Initialize(&core::Service<ILocalizationListener>());
  windows.OpenWindow.Add(&game, [](const IWindowController* window) {
    if (window)
      core::Service<services::AdModuleScreenProvider>().SetActiveScreenToModule(window->ScreenId());
  });
  game.Bind<ClientWindows>(std::make_unique<ClientWindows>(windows));
}

}  // namespace ui

#pragma once
#include "core/container/project_context.h"
#include "ui/windows/windows_manager.h"

namespace ui {

// The manager of windows that stay while scenes change. Whoever looks for IWindowsManager wants
// that of the present scene, so it is bound by this name.
struct ClientWindows {
  IWindowsManager& Manager;
  static IWindowsManager& Get() { return core::Service<ClientWindows>().Manager; }
};

// Makes it, and what remembers where the player has been.
void InstallWindows(core::ProjectContext& game);

}  // namespace ui

#include "app/menu_scene_context.h"

#include "core/container/project_context.h"
#include "menus/start/main_menu_window_controller.h"
#include "puzzle/session/cross_scene_data.h"
#include "ui/themes/global_fade.h"

namespace app {

void MenuSceneContext::OnStart() {
  const auto& data = *core::ProjectContext::GetInstance<puzzle::CrossSceneData>();
  _windowsManager->Open<menus::MainMenuWindowController>(
      menus::MainMenuWindowSettings{.From = data.From});
  ui::GlobalFade::Instance()->Hide();
}

}  // namespace app

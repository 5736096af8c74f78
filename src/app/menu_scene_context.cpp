#include "app/menu_scene_context.h"

#include "core/container/project_context.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "menus/start/main_menu_window_controller.h"
#include "puzzle/session/cross_scene_data.h"
#include "stats/game/i_cached_event_controller.h"
#include "ui/themes/global_fade.h"

namespace app {

using core::ProjectContext;
using daily_challenge::ISudokuDcController;
using liveops::ILiveOpsScreen;

void MenuSceneContext::OnStart() {
  if (!ProjectContext::GetInstance<ILiveOpsScreen>()->IsActive() &&
      !ProjectContext::GetInstance<ISudokuDcController>()->IsCalendarActive())
    _windowsManager->Open<menus::MainMenuWindowController>(menus::MainMenuWindowSettings{
        .From = ProjectContext::GetInstance<puzzle::CrossSceneData>()->From});
  SetStartScreenWindows(_windowsManager.Get());
  ui::GlobalFade::Instance()->Hide();
  ShowCrossPromoOnce();
  auto& lost = *ProjectContext::GetInstance<stats::ICachedEventController>();
  if (lost.HasEventCached()) lost.SendCachedEventAndClearCache();
}

void MenuSceneContext::OnUnload() { SetStartScreenWindows(nullptr); }

void MenuSceneContext::SetStartScreenWindows(ui::IWindowsManager* windows) {
  ProjectContext::GetInstance<ILiveOpsScreen>()->SetStartScreenWindows(windows);
  ProjectContext::GetInstance<ISudokuDcController>()->SetStartScreenWindows(windows);
}

}  // namespace app

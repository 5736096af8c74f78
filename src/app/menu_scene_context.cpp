/*
 * Brings up the main menu when its scene starts, and lends the scene's windows manager to the
 * live-ops screen and the sudoku calendar until the scene is unloaded.
 */
#include "app/menu_scene_context.h"

#include "core/container/project_context.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "liveops/contract/i_live_ops_screen.h"
#include "menus/start/main_menu_window_controller.h"
#include "puzzle/session/cross_scene_data.h"
#include "stats/game/i_cached_event_controller.h"
#include "ui/themes/global_fade.h"

namespace app {

using core::Service;
using daily_challenge::ISudokuDcController;
using liveops::ILiveOpsScreen;

void MenuSceneContext::OnStart() {
  if (!Service<ILiveOpsScreen>().IsActive() && !Service<ISudokuDcController>().IsCalendarActive())
    _windowsManager->Open<menus::MainMenuWindowController>(
        menus::MainMenuWindowSettings{.From = Service<puzzle::CrossSceneData>().From});
  SetStartScreenWindows(_windowsManager.Get());
  ui::GlobalFade::Instance()->Hide();
  ShowCrossPromoOnce();
  auto& lost = Service<stats::ICachedEventController>();
  // An event left in the cache is sent from here and cleared, so that the next visit does not send
  // it again.
  if (lost.HasEventCached()) lost.SendCachedEventAndClearCache();
}

// Takes the pointer back, so that neither service goes on using the windows of a scene that is
// gone.
void MenuSceneContext::OnUnload() { SetStartScreenWindows(nullptr); }

void MenuSceneContext::SetStartScreenWindows(ui::IWindowsManager* windows) {
  Service<ILiveOpsScreen>().SetStartScreenWindows(windows);
  Service<ISudokuDcController>().SetStartScreenWindows(windows);
}

}  // namespace app

/*
 * Opens the warning if the tutorial of the current game mode is complete and an interstitial is
 * ready for the placement.
 */
#include "menus/rewarded/ad_warning_controller.h"

#include "menus/contract/tutorial_provider.h"
#include "menus/rewarded/ad_warning_window_controller.h"
#include "puzzle/contract/level_meta_info.h"
#include "ui/windows/client_windows.h"

namespace menus {

bool AdWarningController::TryShowAdWarning(const std::string& placement,
                                           const std::function<void()>& onClosed) {
  const auto& tutorials = core::Service<ITutorialProvider>();
  // On false nothing is opened and onClosed is never called, so the caller has to go on by itself.
  if (!tutorials.IsTutorialComplete(puzzle::GameModeHelper::CurrentGameMode) ||
      !_adsManager.IsInterstitialReady(placement))
    return false;
  ui::ClientWindows::Get().Open<AdWarningWindowController>(
      AdWarningWindowSettings{onClosed}, std::make_shared<ui::EmptyTransition>(), true);
  return true;
}

}  // namespace menus

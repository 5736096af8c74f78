#include "menus/rewarded/ad_warning_controller.h"

#include "core/container/project_context.h"
#include "menus/contract/tutorial_provider.h"
#include "menus/rewarded/ad_warning_window_controller.h"
#include "puzzle/contract/level_meta_info.h"

namespace menus {

bool AdWarningController::TryShowAdWarning(const std::string& placement,
                                           const std::function<void()>& onClosed) {
  auto* windows = core::ProjectContext::GetInstance<ui::IWindowsManager>();  // none at the start
  const auto& tutorials = core::Service<ITutorialProvider>();
  if (!windows || !tutorials.IsTutorialComplete(puzzle::GameModeHelper::CurrentGameMode) ||
      !_adsManager.IsInterstitialReady(placement))
    return false;
  windows->Open<AdWarningWindowController>(AdWarningWindowSettings{onClosed},
                                           std::make_shared<ui::EmptyTransition>());
  return true;
}

}  // namespace menus

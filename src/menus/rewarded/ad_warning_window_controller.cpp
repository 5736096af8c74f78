/*
 * Holds input back while the window is subscribed, and runs the callback when its time is over.
 */
#include "menus/rewarded/ad_warning_window_controller.h"

#include "engine/scene/tween.h"
#include "engine/scene/world.h"
#include "engine/ui/input/input.h"
#include "ui/themes/global_fade.h"

namespace menus {

void AdWarningWindowController::OnSubscribe() {
  engine::Input::Get().IsEnabled = false;
  // Closing with the scene also ends the subscription, which gives input back.
  engine::World::Get().BeforeUnload.Add(
      WhileSubscribed(), [this](engine::Scene*) { _manager->Close<AdWarningWindowController>(); });
  // Anew when another window was over it.
  engine::Tween::Call(WhileSubscribed(), duration, [this] {
    // Emptied before the call, so a timer that starts anew finds nothing to repeat.
    const auto callback = std::exchange(_settings.Callback, {});
    if (!callback) return;
    ui::GlobalFade::Instance()->ShowInstant();
    callback();
  }).Unscaled();
}

void AdWarningWindowController::OnUnsubscribe() { engine::Input::Get().IsEnabled = true; }

}  // namespace menus

#include "menus/rewarded/ad_warning_window_controller.h"

#include "engine/scene/tween.h"
#include "ui/themes/global_fade.h"

namespace menus {

void AdWarningWindowController::Open(AdWarningWindowSettings settings) {
  if (!settings.Callback) return;
  engine::Tween::Call(this, duration, [callback = std::move(settings.Callback)] {
    ui::GlobalFade::Instance()->ShowInstant();
    callback();
  }).Unscaled();
}

}  // namespace menus

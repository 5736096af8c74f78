/*
 * Picks the transition for each step between the windows: on a tablet the panel's own for going on
 * and back, on a phone a fading slide that runs the other way when going back.
 */
#include "menus/settings/ways.h"

#include "core/util/screen_utils.h"
#include "menus/settings/hanging_panel.h"
#include "ui/kit/lumo_transition.h"

namespace menus::ways {

using core::ScreenUtils;
using enum ui::LumoTransitionType;
using enum ui::LumoTransitionDirection;

ui::WindowTransition Next() {
  if (ScreenUtils::IsTablet()) return std::make_shared<PanelTransition>();
  return std::make_shared<ui::LumoTransitionWithFading>(Forward, FromRightToLeft);
}

ui::WindowTransition Previous() {
  if (ScreenUtils::IsTablet()) return std::make_shared<PanelTransition>();
  return std::make_shared<ui::LumoTransitionWithFading>(Back, FromLeftToRight);
}

ui::WindowTransition ToTheScreen() {
  // No transition is handed over here, so callers must be able to pass on null.
  if (ScreenUtils::IsTablet()) return nullptr;
  return std::make_shared<ui::LumoTransition>(Back, UpToDown);
}

}  // namespace menus::ways

/*
 * Keeps the minimum and preferred height of a layout element equal to the strip above the safe
 * area, at the start and after each change of the screen; its widths stay.
 */
#include "ui/layout/layout_element_top_safe_area.h"

#include "core/util/screen_utils.h"
#include "engine/scene/world.h"

namespace ui {

void LayoutElementTopSafeArea::OnStart() {
  Apply();
  engine::World::Get().ScreenChanged.Add<&LayoutElementTopSafeArea::Apply>(this);
}

void LayoutElementTopSafeArea::Apply() {
  const engine::Vec2 full = _fullScreen->Size();
  const float covered = full.Y - core::ScreenUtils::ScaledSafeArea({0, 0, full.X, full.Y}).Top();
  SetMin({Min().X, covered});
  SetPreferred({Preferred().X, covered});
}

}  // namespace ui

/*
 * Sets each bar's thickness to the gap between the full-screen node and the scaled safe area, at
 * start and at each screen change.
 */
#include "ui/layout/safe_area_borders.h"

#include "core/util/screen_utils.h"
#include "engine/scene/world.h"

namespace ui {

void SafeAreaBorders::OnStart() {
  Apply();
  engine::World::Get().ScreenChanged.Add<&SafeAreaBorders::Apply>(this);
}

void SafeAreaBorders::Apply() {
  if (!_fullScreen) return;
  const engine::Vec2 full = _fullScreen->Size();
  const engine::Rect safe = core::ScreenUtils::ScaledSafeArea({0, 0, full.X, full.Y});
  // With a height of 100 and a safe area from 10 to 95, this gives 5, and the bottom bar gets 10.
  if (_top) _top->SetHeight(full.Y - safe.Top());
  if (_bottom) _bottom->SetHeight(safe.Y);
  if (_left) _left->SetWidth(safe.X);
  if (_right) _right->SetWidth(full.X - safe.Right());
  IsApplied = true;
  Applied.Raise();
}

}  // namespace ui

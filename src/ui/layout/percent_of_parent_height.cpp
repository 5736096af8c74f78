/*
 * Turns a percentage into a node's height above the parent's bottom. The same calculation runs at
 * the start, from the setters, and when the screen, the safe area or the orientation changes.
 */
#include "ui/layout/percent_of_parent_height.h"

#include "engine/scene/world.h"

namespace ui {

void PercentOfParentHeight::OnStart() {
  _windowsManager = Owner().GetInParents<IWindowsManager>();
  Recalculate();
  engine::World::Get().ScreenChanged.Add<&PercentOfParentHeight::Recalculate>(this);
  if (_safeArea) _safeArea->Applied.Add<&PercentOfParentHeight::Recalculate>(this);
  if (_windowsManager)
    _windowsManager->OrientationChanged.Add<&PercentOfParentHeight::OnOrientationChanged>(this);
}

void PercentOfParentHeight::Recalculate() {
  // Without a windows manager the node counts as upright.
  const bool isSideways = _windowsManager && !engine::HasFlag(_windowsManager->Orientation(),
                                                              LumoScreenOrientation::Portrait);
  const float part = (_changeOnLandscape && isSideways ? _percentOnLandscape : percent) / 100;
  const float height = Owner().Parent()->Size().Y;
  // Until the borders have been applied nothing is added; their Applied event brings the node here
  // again.
  const bool isOffered = _safeArea && _safeArea->IsApplied && _safeArea->Bottom();
  const float covered = isOffered ? _safeArea->Bottom()->Size().Y : 0;
  // Y counts from the anchor, so that is taken off: 25 percent of 812 with an anchor at 0.5 gives
  // -203, which is 203 above the bottom.
  Owner().SetY(covered + height * (part - Owner().AnchorMin().Y));
}

}  // namespace ui

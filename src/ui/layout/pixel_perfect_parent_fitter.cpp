#include "ui/layout/pixel_perfect_parent_fitter.h"

#include "engine/scene/world.h"
#include "ui/layout/resolution_depended_object.h"

namespace ui {
namespace {

// The next whole multiple of a unit. What lies above one by less than a rounding error is that one.
float RoundUp(float value, float unit) { return std::ceil(value / unit - 0.001f) * unit; }

}  // namespace

void PixelPerfectParentFitter::OnEnable() {
  engine::World::Get().ScreenChanged.Add<&PixelPerfectParentFitter::UpdateRect>(this);
  UpdateRect();
}

void PixelPerfectParentFitter::OnDisable() {
  engine::World::Get().ScreenChanged.Remove<&PixelPerfectParentFitter::UpdateRect>(this);
}

void PixelPerfectParentFitter::UpdateRect() {
  engine::Node& node = Owner();
  if (!IsActive() || !node.Parent()) return;

  // Step 1: the size, in the units of the canvas.
  const engine::Vec2 parent = node.Parent()->Size();
  const float unit = static_cast<float>(_roundToPixels) /
                     ResolutionDependedObject::GetScaleForExpandMode(node);
  node.Fill();
  node.SetSize({RoundUp(parent.X, unit), RoundUp(parent.Y, unit)});

  // Step 2: the place, in those of the world.
  const float pixel = 1 / engine::World::Get().PixelsPerUnit();
  engine::Vec2 place = node.WorldPosition();
  if (_fitPixelPosHorizontal) place.X = RoundUp(place.X, pixel);
  if (_fitPixelPosVertical) place.Y = RoundUp(place.Y, pixel);
  node.SetWorldPosition(place);
}

}  // namespace ui

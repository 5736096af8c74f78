/*
 * Keeps heights fixed in screen pixels by dividing them by the present scale. OnStart records the
 * original heights once, and Rescale starts from those at each screen change, so repeated calls
 * don't compound the division.
 */
#include "ui/layout/resolution_depended_object.h"

#include "engine/scene/world.h"
#include "ui/layout/canvas_scaler_util.h"

namespace ui {

float ResolutionDependedObject::GetScaleForExpandMode(const engine::Node& node) {
  const auto* scaler = node.GetInParents<CanvasScalerUtil>();
  return scaler ? scaler->ScaleFactor() : engine::World::Get().PixelsPerUnit();
}

void ResolutionDependedObject::OnStart() {
  // Read before the first Rescale, which overwrites the node's height.
  _height = Owner().Size().Y;
  _layoutElement = Owner().Get<engine::LayoutElement>();
  if (_layoutElement) {
    _minHeight = _layoutElement->Min().Y;
    _preferredHeight = _layoutElement->Preferred().Y;
  }
  Rescale();
  engine::World::Get().ScreenChanged.Add<&ResolutionDependedObject::Rescale>(this);
}

void ResolutionDependedObject::Rescale() {
  const float scale = GetScaleForExpandMode(Owner());
  Owner().SetHeight(_height / scale);
  if (!_layoutElement) return;
  // At scale 2 a height of 3 becomes 1.5, while the negative default -1 stays -1.
  const auto inUnits = [scale](float pixels) { return pixels < 0 ? pixels : pixels / scale; };
  _layoutElement->SetMin({_layoutElement->Min().X, inUnits(_minHeight)});
  _layoutElement->SetPreferred({_layoutElement->Preferred().X, inUnits(_preferredHeight)});
}

}  // namespace ui

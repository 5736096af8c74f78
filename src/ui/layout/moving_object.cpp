/*
 * Lifts a node by an offset when it starts, then lets it sink back to its original height after a
 * delay, on unscaled time.
 */
#include "ui/layout/moving_object.h"

#include "engine/scene/tween.h"

namespace ui {

void MovingObject::OnStart() {
  engine::Node& node = Owner();
  const float place = node.Position().Y;
  node.SetY(place + _offset);
  engine::MoveYTo(node, place, _time).Curve(_curve[0], _curve[1]).Delay(_delay).Unscaled();
}

}  // namespace ui

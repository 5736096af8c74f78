/*
 * Builds tweens that take one property of a node to a goal. Tween::Value gets the node, a getter
 * for the present value, the goal, the seconds and a setter that writes a value back. The getters
 * and setters hold the node by reference, so they must not be called once it is gone.
 */
#include "engine/scene/node.h"
#include "engine/scene/tween.h"

namespace engine {

Tween MoveTo(Node& node, Vec2 position, float seconds) {
  return Tween::Value(&node, [&node] { return node.Position(); }, position, seconds,
                      [&node](Vec2 value) { node.SetPosition(value); });
}
// The setter passes on X alone, so this can share a node with MoveYTo, while MoveTo writes both
// axes.
Tween MoveXTo(Node& node, float x, float seconds) {
  return Tween::Value(&node, [&node] { return node.Position().X; }, x, seconds,
                      [&node](float value) { node.SetX(value); });
}
Tween MoveYTo(Node& node, float y, float seconds) {
  return Tween::Value(&node, [&node] { return node.Position().Y; }, y, seconds,
                      [&node](float value) { node.SetY(value); });
}
Tween MoveWorldTo(Node& node, Vec2 worldPosition, float seconds) {
  return Tween::Value(&node, [&node] { return node.WorldPosition(); }, worldPosition, seconds,
                      [&node](Vec2 value) { node.SetWorldPosition(value); });
}
Tween ScaleTo(Node& node, Vec2 scale, float seconds) {
  return Tween::Value(&node, [&node] { return node.Scale(); }, scale, seconds,
                      [&node](Vec2 value) { node.SetScale(value); });
}
Tween ScaleTo(Node& node, float both, float seconds) {
  return ScaleTo(node, Vec2{both, both}, seconds);
}
Tween TurnTo(Node& node, float degrees, float seconds) {
  return Tween::Value(&node, [&node] { return node.Rotation(); }, degrees, seconds,
                      [&node](float value) { node.SetRotation(value); });
}
Tween SizeTo(Node& node, Vec2 sizeDelta, float seconds) {
  return Tween::Value(&node, [&node] { return node.SizeDelta(); }, sizeDelta, seconds,
                      [&node](Vec2 value) { node.SetSizeDelta(value); });
}
// SetAnchors takes both corners, so the setter reads AnchorMin anew for each value: a minimum that
// changes meanwhile is not put back.
Tween AnchorMaxTo(Node& node, Vec2 anchor, float seconds) {
  return Tween::Value(&node, [&node] { return node.AnchorMax(); }, anchor, seconds,
                      [&node](Vec2 value) { node.SetAnchors(node.AnchorMin(), value); });
}

}  // namespace engine

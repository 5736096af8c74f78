#include "engine/ui/input/topmost_node.h"

#include <algorithm>
#include <vector>

#include "engine/draw/clip_area.h"
#include "engine/draw/shape_mask.h"
#include "engine/scene/world.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/input/touch_receiver.h"
#include "engine/ui/input/touch_target.h"

namespace engine {
namespace {

// Where something stands in the picture: its order and its place in the tree, first within the
// screen, then within each scope around it. The greater one is drawn later.
using Depth = std::vector<std::pair<int, int>>;

bool CanBeHit(const Node& node, Vec2 point) {
  const Vec2 local = node.ToLocal(point);
  if (!node.LocalRect().Contains(local)) return false;
  return std::ranges::any_of(node.Components(), [local](const auto& component) {
    const auto* target = dynamic_cast<const TouchTarget*>(component.get());
    return target && component->IsActive() && target->IsHit(local);
  });
}

// Whether a touch gets through a component to the node it stands on and to all below.
bool LetsThrough(const Component& component, Vec2 point) {
  if (!component.IsActive()) return true;
  if (const auto* group = dynamic_cast<const CanvasGroup*>(&component))
    return group->BlocksTouches();
  if (const auto* canvas = dynamic_cast<const Canvas*>(&component)) return canvas->IsShown();
  if (const auto* clip = dynamic_cast<const ClipArea*>(&component))
    return clip->Shows(component.Owner().ToLocal(point));
  if (const auto* mask = dynamic_cast<const ShapeMask*>(&component))
    return mask->Shows(component.Owner().ToLocal(point));
  return true;
}

class HitTest {
 public:
  explicit HitTest(Vec2 point) : _point(point) {}

  void Visit(Node& node) {
    if (!node.IsActive()) return;
    _way.push_back({&node, _count++});
    if (CanBeHit(node, _point)) Consider(node);
    for (Node* child : node.Children()) Visit(*child);
    _way.pop_back();
  }
  Node* Topmost() const { return _isReceived ? _topmost : nullptr; }

 private:
  struct Step {
    Node* Item;
    int Place;  // in the order of the tree
  };

  // Few nodes come this far, so only here the components around them are looked at.
  void Consider(Node& node) {
    Depth depth{{0, _way.back().Place}};
    bool isReceived = true;
    for (const Step& step : _way) {
      for (const auto& component : step.Item->Components()) {
        if (!LetsThrough(*component, _point)) return;
        if (dynamic_cast<const TouchReceiver*>(component.get()))
          isReceived &= component->IsEnabled();
        if (component->IsActive()) Enter(*component, step.Place, depth);
      }
    }
    if (_topmost && depth < _depth) return;
    _topmost = &node;
    _isReceived = isReceived;
    _depth = std::move(depth);
  }

  void Enter(const Component& component, int place, Depth& depth) const {
    const auto* canvas = dynamic_cast<const Canvas*>(&component);
    const auto* order = dynamic_cast<const SortOrder*>(&component);
    if (order && (!canvas || canvas->HasOrder())) {
      if (order->IsGlobal()) depth = {{0, _way.back().Place}};
      depth.back().first = order->Order();
    }
    if (!canvas && !dynamic_cast<const DrawScope*>(&component)) return;
    depth.back().second = place;
    depth.push_back({0, _way.back().Place});
  }

  Vec2 _point;
  std::vector<Step> _way;  // from the root to the node at hand
  int _count = 0;
  Node* _topmost = nullptr;
  bool _isReceived = true;  // its window takes touches
  Depth _depth;
};

}  // namespace

Node* TopmostNodeAt(Vec2 point) {
  World* world = World::Current();
  if (!world) return nullptr;
  world->LayOutNow();  // what has changed since the last frame is in its place by now
  HitTest test(point);
  for (const auto& scene : world->Scenes()) test.Visit(scene->Root());
  test.Visit(world->Persistent().Root());
  return test.Topmost();
}

}  // namespace engine

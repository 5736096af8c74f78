/*
 * Finds the node that a touch at a point reaches. The search goes through the persistent root
 * first, then the scenes from last to first, and asks children from last to first before their
 * parent. A node is taken when an active target on it accepts the point and nothing from it up to
 * its root keeps touches out.
 */
#include "engine/ui/hit_test.h"

#include "engine/scene/world.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/touch_receiver.h"
#include "engine/ui/touch_target.h"

namespace engine {
namespace {

bool CanBeHit(const Node& node, Vec2 point) {
  const Vec2 local = node.ToLocal(point);
  if (!node.LocalRect().Contains(local)) return false;
  for (const auto& component : node.Components())
    if (component->IsActive())
      if (const auto* target = dynamic_cast<const TouchTarget*>(component.get()))
        if (target->IsHit(local)) return true;
  return false;
}

// Whether touches get through to what is in this node.
bool LetsIn(const Node& node, Vec2) {
  for (const auto& component : node.Components()) {
    // Stands before the check of IsActive, so a receiver that is switched off blocks instead of
    // being skipped.
    if (dynamic_cast<const TouchReceiver*>(component.get()) && !component->IsEnabled()) return false;
    if (!component->IsActive()) continue;
    if (const auto* group = dynamic_cast<const CanvasGroup*>(component.get()))
      if (!group->BlocksTouches()) return false;
  }
  return true;
}

Node* TopmostBelow(Node& node, Vec2 point) {
  if (!node.IsActive()) return nullptr;
  // Children are asked before this node's rectangle is tested, so one that reaches beyond its
  // parent can still be hit.
  for (std::size_t i = node.Children().size(); i-- > 0;)
    if (Node* hit = TopmostBelow(*node.Children()[i], point)) return hit;
  if (!CanBeHit(node, point)) return nullptr;
  // A refusal gives null and does not end the search: the callers go on to whatever comes next.
  for (const Node* each = &node; each; each = each->Parent())
    if (!LetsIn(*each, point)) return nullptr;
  return &node;
}

}  // namespace

Node* TopmostNodeAt(Vec2 point) {
  World* world = World::Current();
  if (!world) return nullptr;
  if (Node* hit = TopmostBelow(world->Persistent().Root(), point)) return hit;
  for (std::size_t i = world->Scenes().size(); i-- > 0;)
    if (Node* hit = TopmostBelow(world->Scenes()[i]->Root(), point)) return hit;
  return nullptr;
}

}  // namespace engine

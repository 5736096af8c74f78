/*
 * Holds what groups share whatever their arrangement: collecting the children that take room, and
 * putting a child at a distance from the upper left edges. LayoutPass has Gather run at the start
 * of a pass; the distances that Place later hands to PlaceChild are right only because Gather has
 * anchored the children to that corner.
 */
#include "engine/ui/layout/layout_group.h"

namespace engine {
namespace {

// Places are counted from the upper left corner. A node that was anchored elsewhere keeps its size.
void AnchorToCorner(Node& node) {
  constexpr Vec2 corner{0, 1};
  if (node.AnchorMin() == corner && node.AnchorMax() == corner) return;
  // Must be read before the anchors change, since the size depends on them.
  const Vec2 size = node.Size();
  node.SetAnchors(corner, corner);
  node.SetSizeDelta(size);
}

}  // namespace

void LayoutGroup::OnSizeChanged() {
  if (Owner().Size() != _settledSize) Relayout();
}

void LayoutGroup::Gather() {
  _children.clear();
  for (Node* node : Owner().Children()) {
    if (!node->IsActive()) continue;
    // Wants and HasOpinion are filled in later, by LayoutPass, for one axis at a time.
    Child child{node, {}, false, nullptr, false};
    bool isIgnored = false;
    for (const auto& component : node->Components()) {
      auto* part = component->IsActive() ? dynamic_cast<LayoutPart*>(component.get()) : nullptr;
      if (!part) continue;
      if (LayoutGroup* group = part->AsGroup()) child.Group = group;
      child.HasSizers |= part->AsSizer() != nullptr;
      isIgnored |= part->IgnoresLayout();
    }
    // Leaves before the anchoring, so an ignored child keeps its own anchors.
    if (isIgnored) continue;
    AnchorToCorner(*node);
    _children.push_back(child);
  }
}

void LayoutGroup::PlaceChild(const Child& child, Axis axis, float start,
                             std::optional<float> length) {
  Node& node = *child.Item;
  Vec2 size = node.SizeDelta();
  if (length) Along(size, axis) = *length;
  node.SetSizeDelta(size);
  // A position is that of the pivot: start 10, width 40 and pivot 0.5 give 30. Heights count
  // upwards, hence the minus below.
  if (axis == Axis::Horizontal) node.SetX(start + size.X * node.Pivot().X);
  else node.SetY(-start - size.Y * (1 - node.Pivot().Y));
}

}  // namespace engine

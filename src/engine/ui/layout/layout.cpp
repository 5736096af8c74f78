/*
 * Works out sizes and places for the nodes that asked for it. LayOut climbs from each of them to
 * the topmost node that depends on it, drops duplicates and runs LayoutPass on the rest, outer
 * ones first. A pass finishes the widths before it begins the heights; for either axis it measures
 * from the innermost group up, lets fitters act, then places from the outermost group down. The
 * steps hand over through the groups themselves: Gather fills _children, Measure fills Wants and
 * _wishes, and _settledSize, written last, keeps OnSizeChanged from asking again for a size that
 * was already laid out.
 */
#include "engine/ui/layout/layout.h"

#include <algorithm>
#include <climits>
#include <vector>

#include "engine/ui/layout/layout_group.h"

namespace engine {
namespace {

// The order is relied on: children are gathered in the horizontal round, and settled sizes are
// written in the vertical one.
constexpr Axis Axes[] = {Axis::Horizontal, Axis::Vertical};

template <class Action>
void ForEachPart(const Node& node, Action action) {
  for (const auto& component : node.Components())
    if (component->IsActive())
      if (auto* part = dynamic_cast<LayoutPart*>(component.get())) action(*part);
}

// With several active groups on a node the last one counts, as in LayoutGroup::Gather; null if
// there is none.
LayoutGroup* GroupOn(const Node& node) {
  LayoutGroup* group = nullptr;
  ForEachPart(node, [&](LayoutPart& part) {
    if (LayoutGroup* found = part.AsGroup()) group = found;
  });
  return group;
}

bool IgnoresLayout(const Node& node) {
  bool isIgnored = false;
  ForEachPart(node, [&](LayoutPart& part) { isIgnored |= part.IgnoresLayout(); });
  return isIgnored;
}

// The topmost node whose layout depends on this one.
Node& TopOf(Node& node) {
  // A text in a card in a list leads to the list, if card and list have groups. A node that
  // ignores the layout is its own top.
  Node* top = &node;
  while (top->Parent() && GroupOn(*top->Parent()) && !IgnoresLayout(*top)) top = top->Parent();
  return *top;
}

int DepthOf(const Node& node) {
  int depth = 0;
  for (const Node* parent = node.Parent(); parent; parent = parent->Parent()) ++depth;
  return depth;
}

}  // namespace

// Lays out one node and the unbroken chain of groups below it.
class LayoutPass {
 public:
  static void Run(Node& top) {
    LayoutGroup* group = GroupOn(top);
    bool hasSizers = false;
    ForEachPart(top, [&](LayoutPart& part) { hasSizers |= part.AsSizer() != nullptr; });
    if (!group && !hasSizers) return;
    for (const Axis axis : Axes) {
      // A fitter reads the wishes that Measure has just stored, and Place needs the length that
      // the fitter sets, so these three cannot change places.
      if (group) Measure(*group, axis);
      if (hasSizers) FitSize(top, axis);
      if (group) Place(*group, axis);
    }
    if (hasSizers) Settle(top);
  }

 private:
  static void Measure(LayoutGroup& group, Axis axis) {
    if (axis == Axis::Horizontal) group.Gather();
    const bool isDecided = group.DecidesLength(axis);
    for (LayoutGroup::Child& child : group._children) {
      // The inner group goes first, because WishOf below reads the wishes this stores.
      if (child.Group) Measure(*child.Group, axis);
      if (child.HasSizers && !isDecided) FitSize(*child.Item, axis);
      child.Wants = isDecided ? Layout::WishOf(*child.Item, axis) : Component::Wish{};
      Complete(child, axis);
    }
    group._wishes[static_cast<int>(axis)] = group.Measure(axis);
  }

  // Fills the gaps that opinions leave, so that groups can calculate with what is there.
  static void Complete(LayoutGroup::Child& child, Axis axis) {
    Component::Wish& wish = child.Wants;
    child.HasOpinion = wish.Min >= 0 || wish.Preferred >= 0 || wish.Flexible >= 0;
    // Gather has anchored the child to a single point, so its SizeDelta is its whole length.
    if (!child.HasOpinion) wish.Min = wish.Preferred = Along(child.Item->SizeDelta(), axis);
    wish.Min = std::max(wish.Min, 0.0f);
    // Min is already 0 or more here: a wish of 50, -1, -1 becomes 50, 50, 0.
    wish.Preferred = std::max(wish.Preferred, wish.Min);
    wish.Flexible = std::max(wish.Flexible, 0.0f);
  }

  static void Place(LayoutGroup& group, Axis axis) {
    group.Place(axis);
    for (const LayoutGroup::Child& child : group._children) {
      if (child.Group) Place(*child.Group, axis);
      // Only after the vertical round are both lengths final.
      if (child.HasSizers && axis == Axis::Vertical) Settle(*child.Item);
    }
    if (axis == Axis::Vertical) group._settledSize = group.Owner().Size();
  }

  static void FitSize(Node& node, Axis axis) {
    ForEachPart(node, [&](LayoutPart& part) {
      if (SelfSizer* sizer = part.AsSizer()) sizer->FitSize(axis);
    });
  }

  // The size for which a part was laid out: being told of it later is no news.
  static void Settle(Node& node) {
    ForEachPart(node, [&](LayoutPart& part) {
      if (SelfSizer* sizer = part.AsSizer()) sizer->_settledSize = node.Size();
    });
  }
};

namespace {

void LayOut(const std::vector<Ref<Node>>& asked) {
  // Step 1: climb from each node to the topmost one that depends on it.
  struct Top {
    int Depth;
    Node* Item;
    // Compares Depth first, then the pointer, so that equal tops end up side by side, as unique
    // needs them.
    auto operator<=>(const Top&) const = default;
  };
  std::vector<Top> tops;
  for (const Ref<Node>& node : asked) {
    if (!node || !node->IsActive()) continue;
    Node& top = TopOf(*node);
    tops.push_back({DepthOf(top), &top});
  }

  // Step 2: outer ones come first, since what they decide may be what inner ones fill.
  std::ranges::sort(tops);
  const auto rest = std::ranges::unique(tops);
  tops.erase(rest.begin(), rest.end());
  for (const Top& top : tops) LayoutPass::Run(*top.Item);
}

}  // namespace

void Layout::RebuildNow(Node& node) {
  // Marking alone would wait for the next layout; LayOutNow also handles whatever else is marked
  // in the world.
  Mark(node);
  World::Get().LayOutNow();
}

void Layout::Use(World& world) {
  if (!world.LayOut) world.LayOut = LayOut;
}

// Min, Preferred and Flexible are settled apart from one another, so they may come from different
// components.
Component::Wish Layout::WishOf(const Node& node, Axis axis) {
  Component::Wish settled;
  int priorities[3] = {INT_MIN, INT_MIN, INT_MIN};
  // The highest priority decides; among equals the largest.
  const auto consider = [&](float& present, int& priority, float value, int itsPriority) {
    // A negative value leaves before it can raise the priority: preferred 80 at priority 0
    // survives a -1 at priority 1, but gives way to a 120 there.
    if (value < 0 || itsPriority < priority) return;
    present = itsPriority > priority ? value : std::max(present, value);
    priority = itsPriority;
  };
  for (const auto& component : node.Components()) {
    if (!component->IsActive()) continue;
    const Component::Wish wish =
        axis == Axis::Horizontal ? component->WidthWish() : component->HeightWish();
    consider(settled.Min, priorities[0], wish.Min, wish.Priority);
    consider(settled.Preferred, priorities[1], wish.Preferred, wish.Priority);
    consider(settled.Flexible, priorities[2], wish.Flexible, wish.Priority);
  }
  return settled;
}

}  // namespace engine

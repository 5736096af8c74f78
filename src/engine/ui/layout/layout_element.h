#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_part.h"

namespace engine {

// Says what its node wants in a group, over what the node's texts and groups say. -1: no opinion.
//
//   <LayoutElement preferred="120 -1" flexible="1 0"/>
class LayoutElement : public LayoutPart {
 public:
  Vec2 Min() const { return min; }
  Vec2 Preferred() const { return preferred; }
  Vec2 Flexible() const { return flexible; }
  void SetMin(Vec2 size) { Set(min, size); }
  void SetPreferred(Vec2 size) { Set(preferred, size); }
  void SetFlexible(Vec2 shares) { Set(flexible, shares); }

  // The group above places its other children as if this one were not there.
  bool IgnoresLayout() const override { return ignoresLayout; }
  void SetIgnoresLayout(bool ignores);

  Wish WidthWish() override { return {min.X, preferred.X, flexible.X, priority}; }
  Wish HeightWish() override { return {min.Y, preferred.Y, flexible.Y, priority}; }

 private:
  void Set(Vec2& field, Vec2 value);

  Vec2 min{-1, -1}, preferred{-1, -1}, flexible{-1, -1};
  int priority = 1;
  bool ignoresLayout = false;

 public:
  using Described = Fields<&LayoutElement::min, &LayoutElement::preferred, &LayoutElement::flexible,
                           &LayoutElement::priority, &LayoutElement::ignoresLayout>;
};
inline const bool LayoutElementKnown = Know<LayoutElement>();

}  // namespace engine

#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/layout/layout_part.h"

namespace game_screen {

// Wants a part of its parent's size, less an offset, in the directions that it is used for.
//
//   <PercentOfParentLayoutElement useVertical="true" percentOfParentVertical="25" offsets="0 10"/>
class PercentOfParentLayoutElement : public engine::LayoutPart {
 public:
  Wish WidthWish() override { return WishAlong(engine::Axis::Horizontal); }
  Wish HeightWish() override { return WishAlong(engine::Axis::Vertical); }

 private:
  Wish WishAlong(engine::Axis axis) const;

  engine::Vec2 offsets;
  bool useHorizontal = false, useVertical = false;
  float percentOfParentHorizontal = 0, percentOfParentVertical = 0;

 public:
  using Described = engine::Fields<&PercentOfParentLayoutElement::offsets,
                                   &PercentOfParentLayoutElement::useHorizontal,
                                   &PercentOfParentLayoutElement::useVertical,
                                   &PercentOfParentLayoutElement::percentOfParentHorizontal,
                                   &PercentOfParentLayoutElement::percentOfParentVertical>;
};
inline const bool PercentOfParentLayoutElementKnown = engine::Know<PercentOfParentLayoutElement>();

}  // namespace game_screen

/*
 * Turns a percentage of the parent's size into a fixed layout wish, or 0 where unused or
 * parentless.
 */
#include "game_screen/percent_of_parent_layout_element.h"

namespace game_screen {

engine::Component::Wish PercentOfParentLayoutElement::WishAlong(engine::Axis axis) const {
  const bool isAcross = axis == engine::Axis::Horizontal;
  float length = 0;
  if ((isAcross ? useHorizontal : useVertical) && Owner().Parent()) {
    const float percent = isAcross ? percentOfParentHorizontal : percentOfParentVertical;
    // A parent 200 high, 25 percent and an offset of 10 give 200 * 25 / 100 - 10 = 40.
    length = Along(Owner().Parent()->Size(), axis) * percent / 100 - Along(offsets, axis);
  }
  return {.Min = length, .Preferred = length, .Flexible = 0, .Priority = 1};
}

}  // namespace game_screen

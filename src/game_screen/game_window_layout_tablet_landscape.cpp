/*
 * Adjusts the row's wishes child by child: listed elements may grow, and the board's preferred
 * width is bound to the row's inner height.
 */
#include "game_screen/game_window_layout_tablet_landscape.h"

#include <algorithm>

namespace game_screen {

using engine::Axis;

engine::Component::Wish GameWindowLayoutTabletLandscape::WishOf(const Child& child,
                                                                Axis axis) const {
  Wish wish = HorizontalGroup::WishOf(child, axis);
  if (std::ranges::find(_expandElements, child.Item) != _expandElements.end())
    wish.Flexible = std::max(wish.Flexible, 1.0f);
  if (_board == child.Item && axis == Axis::Horizontal) {
    const float height = Owner().Size().Y - PaddingAlong(Axis::Vertical);
    // With 760 of inner height, a board that prefers 1000 gets 760; its Min wins over a lower
    // height.
    wish.Preferred = std::min(wish.Preferred, std::max(height, wish.Min));
  }
  return wish;
}

}  // namespace game_screen

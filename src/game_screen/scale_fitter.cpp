/*
 * Compares the node's own size with its parent's and scales it evenly by their ratio.
 */
#include "game_screen/scale_fitter.h"

#include <algorithm>

namespace game_screen {

void ScaleFitter::FitSize(engine::Axis axis) {
  engine::Node& node = Owner();
  if (axis == engine::Axis::Horizontal || !node.Parent()) return;  // the size is complete later
  const engine::Vec2 own = node.Size(), room = node.Parent()->Size();
  // An empty node would mean a division by zero.
  if (own.X <= 0 || own.Y <= 0) return;
  // A node of 200 by 100 in a parent of 400 by 300 gives 2 and 3; with both flags the 2 wins.
  const float across = room.X / own.X, upright = room.Y / own.Y;
  if (fitHorizontal && fitVertical)
    node.SetScale(std::min(across, upright));
  else if (fitHorizontal)
    node.SetScale(across);
  else if (fitVertical)
    node.SetScale(upright);
}

}  // namespace game_screen

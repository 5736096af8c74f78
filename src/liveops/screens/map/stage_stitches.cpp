/*
 * Keeps a paint for each level by its state, and draws them as a row of rounded stitches across
 * the node.
 */
#include "liveops/screens/map/stage_stitches.h"

#include "engine/draw/painter.h"

namespace liveops {

void StageStitches::SetLevels(const std::vector<LiveOpsLevel>& levels) {
  _stitches.clear();
  for (const LiveOpsLevel& level : levels)
    _stitches.push_back(level.State == LiveOpsLevelState::Complete ? solved
                        : level.State == LiveOpsLevelState::Locked ? ahead
                                                                   : next);
  Redraw();
}

void StageStitches::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  // There is no gap after the last stitch: five with a gap of 0.16 share the width by 4.84, so the
  // last ends at the right edge.
  const float step = room.Width / (static_cast<float>(_stitches.size()) - gap);
  for (std::size_t i = 0; i < _stitches.size(); ++i)
    painter.RoundedRect(
        {room.X + step * static_cast<float>(i), room.Y, step * (1 - gap), room.Height},
        room.Height / 2, _stitches[i].Get() * CurrentColor());
}

}  // namespace liveops

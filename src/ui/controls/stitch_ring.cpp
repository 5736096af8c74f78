#include "ui/controls/stitch_ring.h"

#include "engine/draw/painter.h"

namespace ui {

void StitchRing::SetStitches(std::vector<engine::Paint> stitches) {
  _stitches = std::move(stitches);
  Redraw();
}

void StitchRing::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  const float radius = (room.Width - width) / 2;
  const float step = 360.0f / static_cast<float>(_stitches.size());
  for (std::size_t i = 0; i < _stitches.size(); ++i) {
    const float start = 90 - step * static_cast<float>(i);
    const engine::Color color = _stitches[i].Get() * CurrentColor();
    painter.Arc(room.Center(), radius, width, start - step * (1 - gap / 2), start - step * gap / 2,
                color, true);
  }
}

}  // namespace ui

/*
 * Draws one arc for each paint in `_stitches`, on a circle drawn in by half the line width so that
 * the seam stays within the node's width. SetCount builds such a list and hands it to SetStitches.
 * PlaceOf and OnDraw divide the circle in the same way, which keeps a place from PlaceOf in the
 * middle of its arc.
 */
#include "ui/controls/stitch_ring.h"

#include <algorithm>
#include <numbers>

#include "engine/draw/painter.h"

namespace ui {

void StitchRing::SetStitches(std::vector<engine::Paint> stitches) {
  _stitches = std::move(stitches);
  Redraw();
}

void StitchRing::SetCount(int done, int all) {
  std::vector<engine::Paint> stitches(static_cast<std::size_t>(all), engine::Paint::Named("line"));
  // `done` may be at most `all`, since fill_n writes that many entries without looking at the
  // size.
  std::fill_n(stitches.begin(), done, engine::Paint::Named("accent"));
  SetStitches(std::move(stitches));
}

void StitchRing::SetStroke(float newWidth, float newGap) {
  width = newWidth;
  gap = newGap;
  Redraw();
}

engine::Vec2 StitchRing::PlaceOf(int stitch) const {
  const engine::Rect room = Owner().LocalRect();
  // The half leads to the middle of the stitch: the first of four is turned by -45 degrees from
  // the top. The list may not be empty here.
  const float turn =
      -360 * (static_cast<float>(stitch) + 0.5f) / static_cast<float>(_stitches.size());
  return room.Center() + engine::Matrix::Turn(turn) * engine::Vec2{0, (room.Width - width) / 2};
}

void StitchRing::OnDraw(engine::Painter& painter) {
  const engine::Rect room = Owner().LocalRect();
  const float radius = (room.Width - width) / 2;
  const float step = 360.0f / static_cast<float>(_stitches.size());
  // A single stitch gets no gap, so its round closes. `space` is a length along the circle and is
  // turned into degrees: 6 at a radius of 60 is about 5.7. Otherwise ten stitches with a gap of
  // 0.45 are 16.2 degrees apart.
  const float apart = _stitches.size() == 1 ? 0
                      : space > 0           ? space / radius * 180 / std::numbers::pi_v<float>
                                            : step * gap;
  for (std::size_t i = 0; i < _stitches.size(); ++i) {
    // 90 degrees is the top, and falling angles run clockwise. Each end of a stitch gives up half
    // of the gap.
    const float start = 90 - step * static_cast<float>(i);
    const engine::Color color = _stitches[i].Get() * CurrentColor();
    painter.Arc(room.Center(), radius, width, start - step + apart / 2, start - apart / 2, color,
                true);
  }
}

}  // namespace ui

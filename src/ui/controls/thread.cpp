/*
 * Draws the beginning of a chain of cubic curves as one line of short pieces. `_part` is a share
 * of the number of curves, not of their length: with two curves, 0.75 ends halfway along the
 * parameter of the second.
 */
#include "ui/controls/thread.h"

#include "engine/draw/painter.h"

namespace ui {

using engine::Vec2;

void Thread::SetPart(float part) {
  _part = part;
  Redraw();
}

void Thread::SetPath(std::vector<Vec2> points) {
  _points = std::move(points);
  Redraw();
}

void Thread::OnDraw(engine::Painter& painter) {
  constexpr int Steps = 16;  // a curve
  const std::vector<Vec2>& points = _points.empty() ? path.Value() : _points;
  // Neighbouring curves share a point, so 4 points make one curve and 7 make two.
  const int all = (int(points.size()) - 1) / 3;
  const float curves = float(all) * std::min(_part, 1.0f);
  std::vector<Vec2> line;
  const auto add = [&](float way) {
    // At the very end `way` equals `all`; the last curve is then taken at its end instead of one
    // beyond it.
    const int curve = std::min(int(way), all - 1);
    const Vec2* p = &points[std::size_t(curve) * 3];
    const float to = way - float(curve), from = 1 - to;
    line.push_back(p[0] * (from * from * from) + p[1] * (3 * from * from * to) +
                   p[2] * (3 * from * to * to) + p[3] * (to * to * to));
  };
  // Fewer than four points give zero curves and return here, before `add` would index into them.
  if (!(curves > 0)) return;
  for (int step = 0; float(step) / Steps < curves; ++step) add(float(step) / Steps);
  // Adds the exact end, which seldom falls on one of the sixteenths.
  add(curves);
  painter.Path(line, width, CurrentColor(), false, true);
}

}  // namespace ui

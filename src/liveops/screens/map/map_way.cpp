/*
 * Turns points into one fine line, keeps the length from its beginning to each point, and draws
 * ribbon, thread and seam as parts of that line cut out by length. SetWay builds the line and
 * finds the levels on it, and SetThread moves the border between thread and seam. Both end in a
 * redraw, which InSight limits to the visible part.
 */
#include "liveops/screens/map/map_way.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"

namespace liveops {

using engine::Vec2;

// A smooth curve. Where points are unevenly far apart the nearer ones give the direction, so that
// it goes straight over a short bridge.
void MapWay::SetWay(const std::vector<Vec2>& points, std::vector<std::size_t> levels, float size) {
  constexpr int Steps = 14;  // between two points
  _size = size;
  _line.clear();
  _levels.clear();
  const std::size_t last = points.empty() ? 0 : points.size() - 1;
  // The mean of both directions, weighted towards the nearer neighbour: with distances 1 and 3
  // they count 0.75 and 0.25. The first and the last point have one neighbour, so one distance is
  // 0 and the other side alone decides.
  const auto directionAt = [&](std::size_t i) {
    const Vec2 before = points[i] - points[i > 0 ? i - 1 : i];
    const Vec2 after = points[std::min(i + 1, last)] - points[i];
    const float near = before.Length(), far = after.Length();
    if (near <= 0 || far <= 0) return (before + after) / std::max(near + far, 1.0f);
    return (before * (far / near) + after * (near / far)) / (near + far);
  };
  // A cubic Hermite curve for each pair of points. t stops at 13/14, because the end point is the
  // first one of the next pair and would otherwise be there twice.
  for (std::size_t i = 0; i < last; ++i) {
    const Vec2 from = points[i], to = points[i + 1];
    const float length = (to - from).Length();
    const Vec2 start = directionAt(i) * length, end = directionAt(i + 1) * length;
    for (int step = 0; step < Steps; ++step) {
      const float t = float(step) / Steps, rest = 1 - t;
      _line.push_back(from * (rest * rest * (1 + 2 * t)) + to * (t * t * (3 - 2 * t)) +
                      start * (t * rest * rest) - end * (t * t * rest));
    }
  }
  // Completes the line, so that point i is at index i * Steps for the last one too: three points
  // give 29 entries, and the last is at 28.
  if (!points.empty()) _line.push_back(points.back());
  _lengths.assign(_line.size(), 0);
  for (std::size_t i = 1; i < _line.size(); ++i)
    _lengths[i] = _lengths[i - 1] + (_line[i] - _line[i - 1]).Length();
  // Each level must be an index into points.
  for (const std::size_t level : levels) _levels.push_back(_lengths[level * Steps]);
  Redraw();
}

void MapWay::SetThread(float level) {
  _thread = level;
  Redraw();
}

float MapWay::LengthAt(float level) const {
  if (_levels.empty()) return 0;
  const float place = std::clamp(level, 0.0f, float(_levels.size() - 1));
  const auto before = std::size_t(place), after = std::min(before + 1, _levels.size() - 1);
  return engine::Lerp(_levels[before], _levels[after], place - float(before));
}

std::vector<Vec2> MapWay::Part(float from, float to) const {
  std::vector<Vec2> part;
  if (to <= from) return part;
  // Finds the segment that holds the length and goes into it by the rest. The clamp keeps a point
  // before and one after, so the line needs two points, which OnDraw checks; a segment without
  // length gives its start.
  const auto add = [&](float length) {
    const auto after = std::ranges::lower_bound(_lengths, length) - _lengths.begin();
    const auto i = std::size_t(std::clamp<std::ptrdiff_t>(after, 1, std::ssize(_lengths) - 1));
    const float way = _lengths[i] - _lengths[i - 1];
    part.push_back(
        engine::Lerp(_line[i - 1], _line[i], way > 0 ? (length - _lengths[i - 1]) / way : 0));
  };
  add(from);
  // Strictly between both ends, as these are added by themselves.
  for (auto i = std::ranges::upper_bound(_lengths, from) - _lengths.begin();
       i < std::ssize(_lengths) && _lengths[std::size_t(i)] < to; ++i)
    part.push_back(_line[std::size_t(i)]);
  add(to);
  return part;
}

// It rises nearly everywhere, so what lies between the first point in sight and the last one is
// little more than what is seen.
std::pair<float, float> MapWay::InSight() const {
  const engine::Rect screen{0, 0, engine::World::Get().ScreenSize().X,
                            engine::World::Get().ScreenSize().Y};
  const float lower = Owner().ToLocal(screen.Min()).Y - width;
  const float upper = Owner().ToLocal(screen.Max()).Y + width;
  const auto isSeen = [&](Vec2 point) { return point.Y >= lower && point.Y <= upper; };
  const auto first = std::ranges::find_if(_line, isSeen);
  if (first == _line.end()) return {0, 0};
  const auto last = std::find_if(_line.rbegin(), _line.rend(), isSeen);
  // One point more on each side, so that segments crossing the screen's edge are drawn: with
  // points 5 to 9 in sight, it goes from 4 to 10.
  const std::ptrdiff_t from = first - _line.begin(), to = _line.rend() - last;
  return {_lengths[std::size_t(std::max<std::ptrdiff_t>(from - 1, 0))],
          _lengths[std::size_t(std::min(to, std::ssize(_line) - 1))]};
}

void MapWay::OnDraw(engine::Painter& painter) {
  if (_line.size() < 2) return;
  const auto [start, end] = InSight();
  const float reached = LengthAt(_thread);
  const float opacity = CurrentOpacity();
  const auto draw = [&](float from, float to, float lineWidth, const engine::Color& color) {
    const std::vector<Vec2> part = Part(from, to);
    if (!part.empty()) painter.Path(part, lineWidth * _size, color, false, true);
  };
  const auto faded = [&](const engine::Paint& paint) {
    const engine::Color color = paint.Get();
    return color.WithAlpha(color.A * opacity);
  };
  // The ribbon comes first, as the others lie on it. A thread that ends before the visible part
  // gives an empty Part.
  draw(start, end, width, CurrentColor());
  draw(start, std::min(end, reached), threadWidth, faded(thread));

  // Stitches have places of their own, so that they stay where they are as the thread grows.
  const float step = (stitch + gap) * _size, length = stitch * _size;
  constexpr int Most = 1000;  // whatever the package says
  // The first multiple of step past the thread: with a step of 19 and 50 reached it is 57. Going
  // back by one step from start keeps a stitch that reaches into sight from outside.
  float at = std::ceil(std::max(start - step, reached) / step) * step;
  for (int i = 0; i < Most && at < end; ++i, at += step)
    draw(at, std::min(at + length, _lengths.back()), seamWidth, faded(seam));
}

}  // namespace liveops

#include "liveops/screens/postcard/patchwork_seam.h"

#include <array>
#include <cmath>
#include <set>

#include "engine/draw/painter.h"

namespace liveops {

using engine::Vec2;

void PatchworkSeam::SetOpen(int columns, std::vector<bool> open) {
  _columns = columns;
  _open = std::move(open);
  _lines = FindLines();
  Redraw();
}

bool PatchworkSeam::IsOpen(int column, int row) const {
  const std::size_t cell = std::size_t(row * _columns + column);
  return column >= 0 && column < _columns && row >= 0 && cell < _open.size() && _open[cell];
}

// Along the edges of the cells, with the cage on the right hand. Where two cells touch only at a
// corner the line stays with its own one.
std::vector<PatchworkSeam::Line> PatchworkSeam::FindLines() const {
  struct Way {
    int X, Y;
  };
  constexpr std::array<Way, 4> Ways{{{1, 0}, {0, 1}, {-1, 0}, {0, -1}}};  // right, down, left, up
  // The cells on both sides of the next edge, from the point that the line has come to.
  constexpr std::array<Way, 4> RightHand{{{0, 0}, {-1, 0}, {-1, -1}, {0, -1}}};
  const auto isEdge = [&](int x, int y, int way) {
    const Way inside = RightHand[std::size_t(way)], outside = RightHand[std::size_t(way + 3) % 4];
    return IsOpen(x + inside.X, y + inside.Y) && !IsOpen(x + outside.X, y + outside.Y);
  };

  std::vector<Line> lines;
  std::set<std::pair<int, int>> seen;  // cells whose upper edge belongs to a line
  for (int cell = 0; cell < int(_open.size()); ++cell) {
    const int column = cell % _columns, row = cell / _columns;
    if (!isEdge(column, row, 0) || seen.contains({column, row})) continue;
    Line line;
    int x = column, y = row, way = 0;
    do {
      if (way == 0) seen.insert({x, y});
      x += Ways[std::size_t(way)].X;
      y += Ways[std::size_t(way)].Y;
      const int before = way;
      for (const int turn : {1, 0, 3})  // to the right, straight on, to the left
        if (isEdge(x, y, (before + turn) % 4)) {
          way = (before + turn) % 4;
          break;
        }
      if (way != before) line.push_back({float(x), float(y)});
    } while (x != column || y != row || way != 0);
    lines.push_back(std::move(line));
  }
  return lines;
}

void PatchworkSeam::OnDraw(engine::Painter& painter) {
  for (const Line& line : _lines) Sew(painter, line);
}

// A stitch on every corner, bent in its middle, and between them as many as there is room for.
void PatchworkSeam::Sew(engine::Painter& painter, const Line& line) const {
  const engine::Rect room = Owner().LocalRect();
  const float cell = room.Width / float(_columns);
  const std::size_t count = line.size();
  const auto wayTo = [&](std::size_t corner) {  // from the one before
    const Vec2 way = line[corner % count] - line[(corner + count - 1) % count];
    return Vec2{way.X, -way.Y} * (1 / way.Length());
  };
  std::vector<Vec2> corners;
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 to = wayTo(i), from = wayTo(i + 1);
    const Vec2 inside{to.Y + from.Y, -to.X - from.X};  // to the right of both
    corners.push_back(Vec2{room.X, room.Top()} + Vec2{line[i].X, -line[i].Y} * cell +
                      inside * inset);
  }

  constexpr float Most = 1000;  // on an edge, whatever the package says
  const engine::Color color = CurrentColor();
  for (std::size_t i = 0; i < count; ++i) {
    const Vec2 corner = corners[i], next = corners[(i + 1) % count];
    const Vec2 back = -wayTo(i), on = wayTo(i + 1);
    const float half = dash / 2, bend = half * 0.8f, cut = bend * 0.29f;
    const std::array<Vec2, 5> stitch{corner + back * half, corner + back * bend,
                                     corner + (back + on) * cut, corner + on * bend,
                                     corner + on * half};
    painter.Path(stitch, width, color, false, true);
    const float length = (next - corner).Length();
    const float room = length / (dash + gap);
    const int stitches = room > 1 ? int(std::lround(std::min(room, Most))) : 1;
    for (int k = 1; k < stitches; ++k) {
      const Vec2 middle = corner + on * (length * float(k) / float(stitches));
      painter.Line(middle - on * half, middle + on * half, width, color, color, true);
    }
  }
}

}  // namespace liveops

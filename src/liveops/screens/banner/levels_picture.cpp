/*
 * Draws an event's progress in one of two ways: a curved thread for a map, or a square of patches
 * for a postcard. The Show methods turn the levels into a share or a list of flags and ask for a
 * redraw; OnDraw then works from that state alone, so later changes to the levels show only after
 * another Show call.
 */
#include "liveops/screens/banner/levels_picture.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/draw/painter.h"
#include "liveops/screens/postcard/patch_marks.h"

namespace liveops {

using engine::Vec2;

void LevelsPicture::ShowMap(const std::vector<LiveOpsLevel>& levels) {
  // The divisor is at least 1, so an empty list gives 0 instead of 0 / 0. With 3 of 12 solved the
  // share is 0.25.
  _share = static_cast<float>(CountSolved(levels)) /
           static_cast<float>(std::max<std::size_t>(levels.size(), 1));
  _isMap = true;
  Redraw();
}

void LevelsPicture::ShowPostcard(const std::vector<LiveOpsLevel>& levels) {
  _isMap = false;
  _patches.clear();
  for (const LiveOpsLevel& level : levels)
    _patches.push_back(level.State == LiveOpsLevelState::Complete);
  Redraw();
}

void LevelsPicture::OnDraw(engine::Painter& painter) {
  if (_isMap)
    DrawThread(painter);
  else
    DrawPatches(painter);
}

// Of the level to play.
engine::Color LevelsPicture::NextColor() const {
  // A named color brings its own alpha, so the graphic's opacity is put in to let it fade with the
  // rest.
  return engine::Paint::Named("hero").Get().WithAlpha(CurrentOpacity());
}

// It rises to the middle and sinks again, as far as the picture is wide.
void LevelsPicture::DrawThread(engine::Painter& painter) const {
  constexpr float Edge = 6, Start = 30, Top = 10, End = 26;  // from above
  constexpr float Width = 2.6f, Stitch = 5, Gap = 5.5f;
  const engine::Rect room = Owner().LocalRect();
  const float length = room.Width - 2 * Edge;
  const auto at = [&](float part) {
    // Runs from 0 up to 1 at the middle and back to 0, and the next line smooths it. At part 0.25,
    // half and way are both 0.5, which puts the point 20 below the top; at 0.75 it is 18, as the
    // end lies higher than the start. Both sides meet at Top.
    const float half = part < 0.5f ? part * 2 : 2 - part * 2;
    const float way = half * half * (3 - 2 * half);
    return Vec2{room.X + Edge + length * part,
                room.Top() - std::lerp(part < 0.5f ? Start : End, Top, way)};
  };
  const engine::Color color = CurrentColor();
  const auto dot = [&](Vec2 place, float radius, const engine::Color& fill) {
    painter.Ellipse({place.X - radius, place.Y - radius, 2 * radius, 2 * radius}, fill);
  };
  const engine::Color white = engine::White.WithAlpha(CurrentOpacity());

  constexpr int Steps = 24;
  std::vector<Vec2> thread;
  // The solved part has 25 points whatever its length; at a share of 0 they fall together at the
  // start.
  for (int i = 0; i <= Steps; ++i) thread.push_back(at(_share * static_cast<float>(i) / Steps));
  painter.Path(thread, Width, color, false, true);
  // Stitches are measured as parts of the width. At a length of 210, a step is 10.5 / 210 = 0.05,
  // so a share of 0.25 has its first stitch at 0.3, just outside the white dot of radius 9.2.
  const float stitch = Stitch / length, step = (Stitch + Gap) / length;
  for (float from = _share + step; from < 1; from += step)
    painter.Line(at(from), at(std::min(from + stitch, 1.0f)), Width, color, color, true);
  // Dots come after the thread to cover its ends. The white one at the share is larger than the
  // one on top of it, which leaves a ring 2 wide.
  dot(at(0), 6, color);
  dot(at(1), 6, white);
  dot(at(_share), 9.2f, white);
  dot(at(_share), 7.2f, NextColor());
}

void LevelsPicture::DrawPatches(engine::Painter& painter) const {
  constexpr float Size = 44, Gap = 2.4f, Radius = 2;
  const engine::Rect room = Owner().LocalRect();
  const engine::Color color = CurrentColor();
  std::vector<engine::Color> patches;
  bool isNext = true;
  // The exchange gives the next color to the first unsolved level only; later unsolved ones are
  // faint, at 0.14 of the alpha. Solved, unsolved, unsolved gives full, next, faint.
  for (const bool isSolved : _patches)
    patches.push_back(isSolved                       ? color
                      : std::exchange(isNext, false) ? NextColor()
                                                     : color.WithAlpha(color.A * 0.14f));
  PatchMarks::Draw(painter, {room.X, room.Top() - Size, Size, Size}, patches, Gap, Radius);
}

}  // namespace liveops

#include "liveops/screens/banner/levels_picture.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"

namespace liveops {

using engine::Vec2;

void LevelsPicture::ShowMap(const std::vector<LiveOpsLevel>& levels) {
  const auto solved = std::ranges::count(levels, LiveOpsLevelState::Complete, &LiveOpsLevel::State);
  _share = levels.empty() ? 0 : static_cast<float>(solved) / static_cast<float>(levels.size());
  _isMap = true;
  Redraw();
}

void LevelsPicture::ShowPostcard(const std::vector<LiveOpsLevel>& levels) {
  _isMap = false;
  _patches.clear();
  for (const LiveOpsLevel& level : levels) _patches.push_back(level.State);
  Redraw();
}

void LevelsPicture::OnDraw(engine::Painter& painter) {
  if (_isMap)
    DrawThread(painter);
  else
    DrawPatches(painter);
}

// It rises to the middle and sinks again, as far as the picture is wide.
void LevelsPicture::DrawThread(engine::Painter& painter) const {
  constexpr float Edge = 6, Start = 30, Top = 10, End = 26;  // from above
  constexpr float Width = 2.6f, Stitch = 5, Gap = 5.5f;
  const engine::Rect room = Owner().LocalRect();
  const float length = room.Width - 2 * Edge;
  const auto at = [&](float part) {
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
  for (int i = 0; i <= Steps; ++i) thread.push_back(at(_share * static_cast<float>(i) / Steps));
  painter.Path(thread, Width, color, false, true);
  const float stitch = Stitch / length, step = (Stitch + Gap) / length;
  for (float from = _share + step; from < 1; from += step)
    painter.Line(at(from), at(std::min(from + stitch, 1.0f)), Width, color, color, true);
  dot(at(0), 6, color);
  dot(at(1), 6, white);
  dot(at(_share), 9.2f, white);
  dot(at(_share), 7.2f, engine::Paint::Named("hero").Get().WithAlpha(CurrentOpacity()));
}

void LevelsPicture::DrawPatches(engine::Painter& painter) const {
  constexpr float Size = 44, Gap = 2.4f, Radius = 2;
  const engine::Rect room = Owner().LocalRect();
  const int columns =
      static_cast<int>(std::ceil(std::sqrt(static_cast<float>(_patches.size())) - 0.01f));
  const float step = (Size + Gap) / static_cast<float>(columns);
  const engine::Color color = CurrentColor();
  const engine::Color begun = engine::Paint::Named("hero").Get().WithAlpha(CurrentOpacity());
  for (int i = 0; i < static_cast<int>(_patches.size()); ++i) {
    const LiveOpsLevelState state = _patches[static_cast<std::size_t>(i)];
    const Vec2 corner{room.X + step * static_cast<float>(i % columns),
                      room.Top() - step * static_cast<float>(i / columns + 1) + Gap};
    painter.RoundedRect({corner.X, corner.Y, step - Gap, step - Gap}, Radius,
                        state == LiveOpsLevelState::Complete ? color
                        : state == LiveOpsLevelState::Played ? begun
                                                             : color.WithAlpha(color.A * 0.14f));
  }
}

}  // namespace liveops

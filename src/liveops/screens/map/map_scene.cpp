#include "liveops/screens/map/map_scene.h"

#include <algorithm>
#include <cmath>

#include "engine/draw/painter.h"

namespace liveops {

using engine::Rect;
using engine::Vec2;

namespace {

constexpr float Gap = 12;  // free around each picture beside the way

bool Meet(const Rect& a, const Rect& b) {
  return a.X < b.Right() && b.X < a.Right() && a.Y < b.Top() && b.Y < a.Top();
}

// Whether something would stand on the way, in a river or in the sky.
bool IsInTheWay(const Rect& place, const MapShape& shape, const MapPlan& plan) {
  constexpr float Sky = 330, River = 66;
  const float room = 58 * shape.size;
  const auto isOn = [&](Vec2 point, Vec2 reach) {
    return Meet(place, {point.X - reach.X, point.Y - reach.Y, 2 * reach.X, 2 * reach.Y});
  };
  const auto isOnLevel = [&](Vec2 level) { return isOn(level, {room, room}); };
  // Between a stage and its bridge the way goes up in the middle.
  const auto isAtBridge = [&](float bridge) {
    return isOn({0, bridge}, {place.Width + std::abs(place.Center().X), River}) ||
           isOn({0, bridge - shape.bridgeAbove / 2}, {room, shape.bridgeAbove / 2});
  };
  return place.Y > plan.Height - Sky || std::ranges::any_of(plan.Levels, isOnLevel) ||
         std::ranges::any_of(plan.Bridges, isAtBridge);
}

}  // namespace

void MapScene::SetPlan(const MapShape& shape, const MapPlan& plan, float middle, Vec2 card) {
  constexpr float Overlap = 1;
  constexpr std::size_t Most = 1000;  // whatever the package says
  _middle = middle;
  _card = card;
  _left = -shape.sceneMiddle;
  _height = plan.Height;
  _bridges = plan.Bridges;
  _bridgeSize = bridge.NativeSize() * Vec2{shape.size, 1};
  _pictures.clear();
  const auto add = [this](const engine::Sprite& sprite, float lower) {
    const Vec2 size = sprite.NativeSize();
    _pictures.push_back({sprite, {_left, lower, size.X, size.Y}});
    return lower;
  };
  float lower = add(top, _height - top.NativeSize().Y);
  const float step = tile.NativeSize().Y - Overlap;
  while (lower > 0 && step > 0 && _pictures.size() < Most) lower = add(tile, lower - step);
  for (const float river : _bridges) add(this->river, river - this->river.NativeSize().Y / 2 - 4);
  AddSides(shape, plan);
  Redraw();
}

// Each row of the way has its places, on the side where it does not turn and on the other one.
void MapScene::AddSides(const MapShape& shape, const MapPlan& plan) {
  constexpr std::size_t Large = 2, RowsOnScreen = 4;
  constexpr float Lower[] = {0, -20, -40, -60};
  if (sides.size() <= Large) return;
  std::size_t next = Large;
  for (std::size_t row = 0; row < plan.Rows.size(); ++row)
    for (std::size_t i = 0; i < shape.sides.size(); ++i) {
      const std::size_t turn = row / (RowsOnScreen / Large);
      const bool isLarge = i == 0 && row % (RowsOnScreen / Large) == 0;
      const engine::Sprite& sprite = sides[isLarge ? turn % Large : next];
      if (!isLarge) next = next + 1 < sides.size() ? next + 1 : Large;
      const Vec2 size = sprite.NativeSize() * shape.sideSize;
      const Vec2 foot = shape.sides[i] * Vec2{-plan.Rows[row].Side, 1} + Vec2{0, plan.Rows[row].Y};
      for (const float lower : Lower) {
        const Rect place{foot.X - size.X / 2, foot.Y + lower, size.X, size.Y};
        const Rect around = place.Shrunk({-Gap, -Gap, -Gap, -Gap});
        const bool isTaken = std::ranges::any_of(_pictures, [&](const Picture& other) {
          return IsSide(other) && Meet(other.Place, around);
        });
        if (isTaken || IsInTheWay(place, shape, plan)) continue;
        _pictures.push_back({sprite, place});
        break;
      }
    }
}

// What the card would cut goes to the side where most of it is. What the window's edge would cut
// isn't seen, nor what would reach into the strip between the card and that edge.
float MapScene::BesideCard(float x, float width) const {
  const auto [near, far] = _card;
  if (near == far) return x;
  const auto [left, right] = std::minmax({far, near < far ? 0 : Owner().Size().X});
  if (x < left + Gap || x + width > right - Gap) return -width;
  const float beside =
      x + width / 2 < near ? std::min(x, near - Gap - width) : std::max(x, near + Gap);
  return engine::World::Get().Snapped({beside, 0}).X;
}

// Again and again over the whole width. Where they begin at a pixel, pictures have the same size
// everywhere, and are made only once.
void MapScene::Draw(engine::Painter& painter, const Picture& picture) const {
  const auto& world = engine::World::Get();
  const float period = world.Snapped(tile.NativeSize()).X, width = Owner().Size().X;
  if (period <= 0) return;
  const Rect& place = picture.Place;
  auto [x, y] = world.Snapped({_middle + place.X, place.Y});
  x -= std::floor((x + place.Width) / period) * period;
  constexpr int Most = 1000;
  const bool isSide = IsSide(picture);
  for (int i = 0; i < Most && x < width; ++i, x += period)
    painter.Picture(picture.Sprite,
                    {isSide ? BesideCard(x, place.Width) : x, y, place.Width, place.Height},
                    CurrentColor());
}

void MapScene::OnDraw(engine::Painter& painter) {
  const Rect room = Owner().LocalRect();
  painter.PushTransform(engine::Matrix::Move(room.Min()));
  const float skyHeight = top.NativeSize().Y;
  painter.Fill({0, _height - skyHeight, room.Width, skyHeight}, sky.Get(CurrentColor()));
  for (const Picture& picture : _pictures) Draw(painter, picture);
  for (const float place : _bridges)
    painter.Picture(bridge, {_middle - _bridgeSize.X / 2, place - _bridgeSize.Y / 2, _bridgeSize.X,
                             _bridgeSize.Y});
  painter.Fill({0, 0, room.Width, _height}, veil.Get());
  painter.PopTransform();
}

}  // namespace liveops

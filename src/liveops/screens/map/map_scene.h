#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/gradient_paint.h"
#include "engine/ui/graphics/graphic.h"
#include "liveops/screens/map/map_plan.h"

namespace liveops {

// What lies under the way: sky and hills, rivers with their bridges, and what stands beside. The
// pictures join at their sides, and below each other.
class MapScene : public engine::Graphic {
 public:
  // `middle` is that of the map, `card` the edges of the card, both from the node's left edge.
  void SetPlan(const MapShape& shape, const MapPlan& plan, float middle, engine::Vec2 card);
  void OnDraw(engine::Painter& painter) override;

 private:
  struct Picture {
    engine::Sprite Sprite;
    engine::Rect Place;  // from the map's middle
  };
  void AddSides(const MapShape& shape, const MapPlan& plan);
  void Draw(engine::Painter& painter, const Picture& picture) const;
  // Whether it stands beside the way, and isn't as wide as the scene.
  bool IsSide(const Picture& picture) const { return picture.Place.Width < tile.NativeSize().X; }
  float BesideCard(float x, float width) const;

  engine::GradientPaint sky;
  engine::Sprite top, tile, river, bridge;
  std::vector<engine::Sprite> sides;  // the first two are large
  engine::Paint veil;                 // lies over all of it

  float _middle = 0, _left = 0, _height = 0;
  engine::Vec2 _card;
  std::vector<Picture> _pictures;  // in the order in which they are drawn
  engine::Vec2 _bridgeSize;
  std::vector<float> _bridges;

 public:
  using Described =
      engine::Extends<Graphic, &MapScene::sky, &MapScene::top, &MapScene::tile, &MapScene::river,
                      &MapScene::bridge, &MapScene::sides, &MapScene::veil>;
};
inline const bool MapSceneKnown = engine::Know<MapScene>();

}  // namespace liveops

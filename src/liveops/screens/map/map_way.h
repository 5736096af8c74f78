#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace liveops {

// The way over a map: a ribbon through all levels. As far as the player has come there is a thread
// on it, and a seam behind that.
//
//   <MapWay color="event_ribbon" thread="event_thread" seam="#8FA4A3"/>
class MapWay : public engine::Graphic {
 public:
  // Points from the node's pivot. It leads through all of them; levels are some, by their places.
  void SetWay(const std::vector<engine::Vec2>& points, std::vector<std::size_t> levels, float size);

  // 2.5 is halfway between the third level and the fourth.
  float Thread() const { return _thread; }
  void SetThread(float level);

  void OnDraw(engine::Painter& painter) override;

 private:
  // The line from one place on the way to another, as lengths from its beginning.
  std::vector<engine::Vec2> Part(float from, float to) const;
  // The part of the way that is in sight.
  std::pair<float, float> InSight() const;
  float LengthAt(float level) const;

  engine::Paint thread, seam;
  float width = 13, threadWidth = 4, seamWidth = 3.2f;
  float stitch = 10, gap = 9;

  std::vector<engine::Vec2> _line;
  std::vector<float> _lengths;  // from the beginning to each of its points
  std::vector<float> _levels;   // and to each level
  float _size = 1;
  float _thread = 0;

 public:
  using Described =
      engine::Extends<Graphic, &MapWay::thread, &MapWay::seam, &MapWay::width, &MapWay::threadWidth,
                      &MapWay::seamWidth, &MapWay::stitch, &MapWay::gap>;
};
inline const bool MapWayKnown = engine::Know<MapWay>();

}  // namespace liveops

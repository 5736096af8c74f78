#pragma once
#include "engine/base/math.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace engine {

// Cuts everything below its node, and the node itself, to a shape that can grow:
//
//   <node id="_clouds" fill=""><ShapeMask shape="Ellipse" growth="0"/> ... </node>
//   GrowTo(*mask, 1.5f, 0.6f);
class ShapeMask : public Component {
 public:
  enum class Shape { RoundedRect, Ellipse };

  // 1 is the size of the node; 0 hides everything.
  float Growth() const { return growth; }
  void SetGrowth(float value);

  // Whether something at a local point is seen.
  bool Shows(Vec2 localPoint) const;

  bool OnDrawBegin(Painter& painter) override;
  void OnDrawEnd(Painter& painter) override;

 private:
  Rect GrownRect() const;

  Shape shape = Shape::Ellipse;
  float radius = 0;  // of a rounded rectangle's corners
  float growth = 1;
  Vec2 center{0.5f, 0.5f};  // what it grows from, as a part of the node's size

 public:
  using Described =
      Fields<&ShapeMask::shape, &ShapeMask::radius, &ShapeMask::growth, &ShapeMask::center>;
};
inline const bool ShapeMaskKnown = Know<ShapeMask>();

Tween GrowTo(ShapeMask& mask, float growth, float seconds);

}  // namespace engine

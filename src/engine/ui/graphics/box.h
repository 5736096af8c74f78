#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/gradient_paint.h"
#include "engine/ui/graphics/graphic.h"

namespace engine {

// A rectangle with round corners: cards, buttons, sheets, wells.
//
//   <Box color="surface" radius="20" shadow="shadow 8%" shadowOffset="0 -4" shadowBlur="16"/>
//   <Box color="accentSoft" radius="20" edgeWidth="1" edgeColor="accent" edgeInset="5"
//        edgeDash="3.4 3.1"/>
class Box : public Graphic {
 public:
  void SetRadius(float value);
  void SetGradient(const GradientPaint& value);
  void SetEdge(float width, const Paint& paint);
  float EdgePart() const { return edgePart; }
  void SetEdgePart(float part);
  Vec2 EdgePoint(float part) const;  // where that ends, in the node
  void OnDraw(Painter& painter) override;

 private:
  float radius = 0;        // half the height at most, which gives round ends
  GradientPaint gradient;  // instead of one colour; `color` tints it
  float edgeWidth = 0;     // a line along the edge, inside
  Paint edgeColor;
  float edgeInset = 0;  // how far inside it runs
  Vec2 edgeDash;        // a line of dashes instead: how long they are, and how far apart
  float edgePart = 1;   // how much of that there is, clockwise from the upper left corner
  Paint shadow = Clear;
  Vec2 shadowOffset;
  float shadowBlur = 0;

 public:
  using Described = Extends<Graphic, &Box::radius, &Box::gradient, &Box::edgeWidth, &Box::edgeColor,
                            &Box::edgeInset, &Box::edgeDash, &Box::edgePart, &Box::shadow,
                            &Box::shadowOffset, &Box::shadowBlur>;
};
inline const bool BoxKnown = Know<Box>();

}  // namespace engine

#pragma once
#include <optional>

#include "engine/draw/palette.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"

namespace engine {

// A straight line between two points of its node, whole pixels wide, from one colour to another.
//
//   <LineRenderer start="0 0" end="351 0" startWidth="2" startColor="bold" endColor="bold"/>
class LineRenderer : public Component {
 public:
  Vec2 Start() const { return start; }
  Vec2 End() const { return end; }
  void SetPoints(Vec2 from, Vec2 to);

  const Paint& StartPaint() const { return startColor; }
  const Paint& EndPaint() const { return endColor; }
  void SetPaints(const Paint& from, const Paint& to);

  // It is drawn as wide as both together say, one pixel at least.
  float StartWidth() const { return startWidth; }
  void SetStartWidth(float width);
  float WidthMultiplier() const { return widthMultiplier; }
  void SetWidthMultiplier(float multiplier);

  // Its place among others, as SortOrder gives it to a whole node; that of the node where it has
  // none.
  std::optional<int> Order() const { return order; }
  void SetOrder(std::optional<int> value);

  void OnDraw(Painter& painter) override;

 private:
  Vec2 start, end;
  Paint startColor, endColor;
  float startWidth = 1;
  float widthMultiplier = 1;
  bool hasRoundEnds = false;
  std::optional<int> order;

 public:
  using Described =
      Fields<&LineRenderer::start, &LineRenderer::end, &LineRenderer::startColor,
             &LineRenderer::endColor, &LineRenderer::startWidth, &LineRenderer::widthMultiplier,
             &LineRenderer::hasRoundEnds, &LineRenderer::order>;
};
inline const bool LineRendererKnown = Know<LineRenderer>();

// Moves both end colours together.
Tween ColorsTo(LineRenderer& line, const Color& start, const Color& end, float seconds);

}  // namespace engine

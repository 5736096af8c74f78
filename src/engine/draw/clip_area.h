#pragma once
#include "engine/base/math.h"
#include "engine/scene/template_component.h"

namespace engine {

// Cuts everything below its node, and the node itself, to the node's rectangle.
class ClipArea : public Component {
 public:
  void SetMargins(const Edges& value) {
    margins = value;
    Redraw();
  }
  // Whether something at a local point is seen.
  bool Shows(Vec2 localPoint) const;

  bool OnDrawBegin(Painter& painter) override;
  void OnDrawEnd(Painter& painter) override;

 private:
  Edges margins;     // how far inside the rectangle it cuts; below 0: outside
  float radius = 0;  // of round corners; touches know nothing of them

 public:
  using Described = Fields<&ClipArea::margins, &ClipArea::radius>;
};
inline const bool ClipAreaKnown = Know<ClipArea>();

}  // namespace engine

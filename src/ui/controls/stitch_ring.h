#pragma once
#include <vector>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// A round seam on the edge of its node, for what is counted: one stitch for each of them, clockwise
// from the top. A single one is the whole round.
//
//   <node id="_ring" size="138"><StitchRing width="4.5"/></node>
//
//   _ring->SetStitches({{accent, accent, hero, line}});  or stitches="accent, accent, hero, line"
class StitchRing : public engine::Graphic {
 public:
  void SetStitches(std::vector<engine::Paint> stitches);
  // So many, in the colours of what is done and what is ahead.
  void SetCount(int done, int all);
  const std::vector<engine::Paint>& Stitches() const { return _stitches; }

  void SetStroke(float newWidth, float newGap);  // without a gap the ring is closed

  // The middle of one of them, in the node.
  engine::Vec2 PlaceOf(int stitch) const;

  void OnDraw(engine::Painter& painter) override;

 private:
  float width = 4.5f;
  float gap = 0.45f;  // as a part of a stitch's place, with its round ends
  float space = 0;    // instead: the same, in canvas units

  std::vector<engine::Paint> _stitches;

 public:
  using Described = engine::Extends<Graphic, &StitchRing::width, &StitchRing::gap,
                                    &StitchRing::space, &StitchRing::_stitches>;
};
inline const bool StitchRingKnown = engine::Know<StitchRing>();

}  // namespace ui

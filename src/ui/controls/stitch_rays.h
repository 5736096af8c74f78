#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// Four rounds of stitches around a ring, in the tints of a quilt: they come out of it, and stay.
//
//   <node id="_rays" size="251"><StitchRays/></node>  as large as the ring
class StitchRays : public engine::Graphic {
 public:
  void SetCount(int stitches);  // of the ring's stitches; each round has as many
  void SetPart(float part);     // 0: none is seen yet, 1: all are in their places

  void OnDraw(engine::Painter& painter) override;

 private:
  int count = 0;
  bool isFromMiddle = false;  // they come from there, not out of the ring
  float _part = 1;

 public:
  using Described = engine::Extends<Graphic, &StitchRays::count, &StitchRays::isFromMiddle>;
};
inline const bool StitchRaysKnown = engine::Know<StitchRays>();

}  // namespace ui

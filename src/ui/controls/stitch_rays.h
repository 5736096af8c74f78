#pragma once
#include <vector>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// Rounds of stitches around a ring, in the tints of a quilt: they come out of it, and stay.
//
//   <node id="_rays" size="251"><StitchRays/></node>  as large as the ring
class StitchRays : public engine::Graphic {
 public:
  struct Round {
    float start, length, width, opacity;  // the first from the middle
    using Described = engine::Fields<&Round::start, &Round::length, &Round::width, &Round::opacity>;
  };

  void SetCount(int stitches);  // of the ring's stitches; each round has as many
  void SetPart(float part);     // 0: none is seen yet, 1: all are in their places

  void OnDraw(engine::Painter& painter) override;

 private:
  int count = 0;
  bool isFromMiddle = false;  // they come from there, not out of the ring
  // As it is around a ring of radius 122.
  std::vector<Round> rounds{{146, 15, 5, 1},
                            {176.7f, 11.6f, 4.4f, 0.8f},
                            {203.4f, 9.2f, 3.8f, 0.55f},
                            {227.6f, 5.8f, 3.2f, 0.32f}};
  float _part = 1;

 public:
  using Described =
      engine::Extends<Graphic, &StitchRays::count, &StitchRays::isFromMiddle, &StitchRays::rounds>;
};
inline const bool StitchRaysKnown = engine::Know<StitchRays>();

}  // namespace ui

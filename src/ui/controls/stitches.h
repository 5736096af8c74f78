#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// A seam from the left end of its node to the right one: the game's separator.
//
//   <node at="bottom-stretch" size="-50 2"><Stitches color="line"/></node>
class Stitches : public engine::Graphic {
 public:
  void OnDraw(engine::Painter& painter) override;

 private:
  float length = 6;  // without the round ends
  float gap = 5;
  float width = 1.5f;

 public:
  using Described = engine::Extends<Graphic, &Stitches::length, &Stitches::gap, &Stitches::width>;
};
inline const bool StitchesKnown = engine::Know<Stitches>();

}  // namespace ui

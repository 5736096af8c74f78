#pragma once
#include <vector>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace liveops {

// The seam on a picture under a quilt. Where patches are gone the picture is seen, and what belongs
// together there is one cage.
//
//   <node fill=""><PatchworkSeam color="#FFFFFF" inset="7"/></node>
class PatchworkSeam : public engine::Graphic {
 public:
  // Row by row, from the upper left; none: there is no seam.
  void SetOpen(int columns, std::vector<bool> open);
  void OnDraw(engine::Painter& painter) override;

 private:
  bool IsOpen(int column, int row) const;
  // Corners of the line around a cage, clockwise: in cells, y down. Each cage has one, and so has
  // each hole in it.
  using Line = std::vector<engine::Vec2>;
  std::vector<Line> FindLines() const;
  void Sew(engine::Painter& painter, const Line& line) const;

  float inset = 7;
  float width = 1.8f, dash = 7, gap = 5.5f;

  int _columns = 0;
  std::vector<bool> _open;
  std::vector<Line> _lines;

 public:
  using Described = engine::Extends<Graphic, &PatchworkSeam::inset, &PatchworkSeam::width,
                                    &PatchworkSeam::dash, &PatchworkSeam::gap>;
};
inline const bool PatchworkSeamKnown = engine::Know<PatchworkSeam>();

}  // namespace liveops

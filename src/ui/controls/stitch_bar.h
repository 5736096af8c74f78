#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"

namespace ui {

// A seam that is sewn from left to right, as far as something has come. It may have several parts,
// with room at the end of each for what is reached there.
//
//   <node id="_progressBar" size="300 3"><StitchBar parts="3" room="38"/></node>
class StitchBar : public engine::Graphic {
 public:
  // As parts of the whole. What comes after `settled` is new: marigold, until it is dyed from 0 to
  // 1 as the rest is.
  void SetProgress(float progress, float settled = 1, float dye = 1);
  float Progress() const { return _progress; }

  void OnDraw(engine::Painter& painter) override;

 private:
  int parts = 1;
  int stitches = 8;  // in each
  float room = 0;
  float width = 3;

  float _progress = 0, _settled = 1, _dye = 1;

 public:
  using Described = engine::Extends<Graphic, &StitchBar::parts, &StitchBar::stitches,
                                    &StitchBar::room, &StitchBar::width>;
};
inline const bool StitchBarKnown = engine::Know<StitchBar>();

}  // namespace ui

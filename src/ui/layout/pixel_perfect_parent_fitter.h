#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"

namespace ui {

// Makes its node as large as the parent, rounded up to whole pixels of the screen, and puts it on
// whole pixels: a board drawn in it has lines of equal width.
class PixelPerfectParentFitter : public engine::Component {
 public:
  // Fits it now; happens by itself whenever parent or screen change their size.
  void UpdateRect();

  void OnEnable() override;
  void OnDisable() override;
  void OnSizeChanged() override { UpdateRect(); }

 private:
  bool _fitPixelPosHorizontal = false;
  bool _fitPixelPosVertical = true;
  int _roundToPixels = 2;  // sizes are whole multiples of this

 public:
  using Described = engine::Fields<&PixelPerfectParentFitter::_fitPixelPosHorizontal,
                                   &PixelPerfectParentFitter::_fitPixelPosVertical,
                                   &PixelPerfectParentFitter::_roundToPixels>;
};
inline const bool PixelFitterKnown = engine::Know<PixelPerfectParentFitter>();

}  // namespace ui

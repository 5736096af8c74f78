#pragma once
#include "engine/ui/layout/layout_element.h"

namespace ui {

// Its node's height, and those of its layout element, are pixels of the screen and not canvas
// units: for lines that are to be as thin as the screen can show them.
class ResolutionDependedObject : public engine::Component {
 public:
  // How many pixels a canvas unit has where that node stands.
  static float GetScaleForExpandMode(const engine::Node& node);

  void OnStart() override;

 private:
  void Rescale();

  float _height = 0;
  engine::Ref<engine::LayoutElement> _layoutElement;
  float _minHeight = -1, _preferredHeight = -1;

 public:
  using Described = engine::Fields<>;
};
inline const bool ResolutionKnown = engine::Know<ResolutionDependedObject>();

}  // namespace ui

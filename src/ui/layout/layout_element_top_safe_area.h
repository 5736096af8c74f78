#pragma once
#include "engine/ui/layout/layout_element.h"

namespace ui {

// Room in a group, as high as what the device covers at the top of the screen.
class LayoutElementTopSafeArea : public engine::LayoutElement {
 public:
  void OnStart() override;

 private:
  void Apply();

  engine::Ref<engine::Node> _fullScreen;  // a node that fills the screen

 public:
  using Described = engine::Extends<engine::LayoutElement, &LayoutElementTopSafeArea::_fullScreen>;
};
inline const bool LayoutElementTopSafeAreaKnown = engine::Know<LayoutElementTopSafeArea>();

}  // namespace ui

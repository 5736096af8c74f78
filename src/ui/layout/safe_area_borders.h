#pragma once
#include "engine/scene/node.h"
#include "engine/scene/template_component.h"
#include "ui/windows/safe_area.h"

namespace ui {

// Makes bars along the edges as thick as what the device covers there, so that a window can colour
// it or keep a layout off it. Any of the bars may be missing.
class SafeAreaBorders : public SafeAreaBase {
 public:
  engine::Node* Top() const { return _top.Get(); }
  engine::Node* Bottom() const { return _bottom.Get(); }
  engine::Node* Left() const { return _left.Get(); }
  engine::Node* Right() const { return _right.Get(); }

  // A node that fills the screen. Without one, nothing is applied.
  void SetFullScreen(engine::Node* fullScreen) { _fullScreen = fullScreen; }

  void Apply() override;
  void OnRotate(LumoScreenOrientation) override {}  // the screen changes then, and tells so

  void OnStart() override;

 private:
  engine::OptionalRef<engine::Node> _fullScreen, _top, _bottom, _left, _right;

 public:
  using Described =
      engine::Fields<&SafeAreaBorders::_fullScreen, &SafeAreaBorders::_top,
                     &SafeAreaBorders::_bottom, &SafeAreaBorders::_left, &SafeAreaBorders::_right>;
};
inline const bool SafeAreaBordersKnown = engine::Know<SafeAreaBorders>();

}  // namespace ui

#pragma once
#include <vector>

#include "engine/scene/template_component.h"
#include "engine/ui/graphics/graphic.h"
#include "ui/windows/device_specific_value.h"

namespace ui {

// A thread that is drawn before the player's eyes.
//
//   <Thread color="hero"><path phone="0 0, 0 9, 9 9, 9 0" .../></Thread>
class Thread : public engine::Graphic {
 public:
  void SetPart(float part);  // how much of it is there: 0 to 1
  // Another way than that of the template.
  void SetPath(std::vector<engine::Vec2> points);
  void OnDraw(engine::Painter& painter) override;

 private:
  // From the node's pivot: where it begins, then three points for each cubic curve.
  DeviceSpecificValue<std::vector<engine::Vec2>> path;
  std::vector<engine::Vec2> _points;  // instead of it: the same on every device
  float width = 3.4f;

  float _part = 0;

 public:
  using Described =
      engine::Extends<Graphic, &Thread::path, &Thread::_points, &Thread::width, &Thread::_part>;
};
inline const bool ThreadKnown = engine::Know<Thread>();

}  // namespace ui

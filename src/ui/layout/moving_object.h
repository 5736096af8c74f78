#pragma once
#include <array>

#include "engine/scene/node.h"
#include "engine/scene/template_component.h"

namespace ui {

// Lets its node come down to its place, once, when it is first shown.
class MovingObject : public engine::Component {
 public:
  void OnStart() override;

 private:
  float _delay = 0.3f;  // seconds
  float _time = 1;
  float _offset = 300;  // canvas units above its place
  // The two points that bend the way: "0.25 0.1, 0.25 1".
  std::array<engine::Vec2, 2> _curve{{{0.25f, 0.1f}, {0.25f, 1}}};

 public:
  using Described = engine::Fields<&MovingObject::_delay, &MovingObject::_time,
                                   &MovingObject::_offset, &MovingObject::_curve>;
};
inline const bool MovingObjectKnown = engine::Know<MovingObject>();

}  // namespace ui

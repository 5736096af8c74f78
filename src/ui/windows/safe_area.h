#pragma once
#include "engine/base/event.h"
#include "engine/scene/component.h"
#include "ui/windows/screen_orientation.h"

namespace ui {

// Keeps what is in a window off the parts of the screen that notches and bars cover.
class SafeAreaBase : public engine::Component {
 public:
  // The content stands where it should.
  engine::Event<> Applied;
  bool IsApplied = false;

  virtual void Apply() = 0;
  // The screen has been turned.
  virtual void OnRotate(LumoScreenOrientation newOrientation) = 0;
};

}  // namespace ui

#pragma once
#include "engine/scene/component.h"
#include "ui/windows/screen_orientation.h"

namespace ui {

// Base of what fills a window, and may fill another one as well. The window gives it what it has to
// know, and tells it of its own life.
template <class Data>
class AbstractWindowContent : public engine::Component {
 public:
  virtual void OnInit(Data data) = 0;
  virtual void ShowLogic() {}
  virtual void OnSubscribe() {}
  virtual void OnUnsubscribe() {}
  virtual void HideLogic() {}
  virtual void OnUnload() {}
  virtual void OnOrientationChanged(LumoScreenOrientation /*orientation*/) {}
};

}  // namespace ui

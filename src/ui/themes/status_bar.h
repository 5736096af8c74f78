#pragma once
#include "ui/contract/status_bar_style.h"

namespace ui {

// The device's own bar at the top. Whoever can draw it binds itself in the project's container.
class IStatusBar {
 public:
  virtual ~IStatusBar() = default;
  virtual void SetStatusBar(StatusBarStyle style) = 0;
};

}  // namespace ui

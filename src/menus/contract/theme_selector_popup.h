#pragma once
#include "engine/scene/component.h"

namespace menus {

// A small sheet in a window, on which the player chooses a theme.
class IThemeSelectorPopup : public engine::Component {
 public:
  virtual void Show() = 0;
  virtual void Close() = 0;
  virtual bool IsShown() const = 0;
};

}  // namespace menus

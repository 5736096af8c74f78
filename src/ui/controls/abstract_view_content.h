#pragma once
#include "engine/scene/template_component.h"
#include "engine/ui/controls/button.h"

namespace ui {

// Base of panels in the style of the settings. The window around it tells it when to listen, and
// decides what its buttons do.
class AbstractViewContent : public engine::Component {
 public:
  virtual void OnSubscribe() {}
  virtual void OnUnsubscribe() {}

 protected:
  engine::OptionalRef<engine::Button> _backgroundBackButton, _backButton, _doneButton;

 public:
  using Described =
      engine::Fields<&AbstractViewContent::_backgroundBackButton, &AbstractViewContent::_backButton,
                     &AbstractViewContent::_doneButton>;
};

}  // namespace ui

#pragma once
#include "ui/windows/windows.h"

namespace ui::gallery {

// A question in the middle of the screen. It is a one-off: its template says that it ends when it
// is closed, and so it never remembers anything.
class AlertExample : public AbstractWindowViewController {
  std::string ScreenId() const override { return "gallery_alert"; }
  void OnSubscribe() override { BackBy(_resetButton, _cancelButton); }

  engine::Ref<engine::Button> _resetButton, _cancelButton;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &AlertExample::_resetButton,
                                    &AlertExample::_cancelButton>;
};
inline const bool AlertExampleKnown = engine::Know<AlertExample>();

}  // namespace ui::gallery

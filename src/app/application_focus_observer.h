#pragma once
#include "app/contract/i_application_focus_observer.h"
#include "engine/scene/template_component.h"

namespace app {

// Stands on the project's node, and so hears of the window for the whole run.
class ApplicationFocusObserver : public engine::Component, public IApplicationFocusObserver {
 public:
  bool HasFocus() const override { return _hasFocus; }
  void OnFocus(bool hasFocus) override {
    _hasFocus = hasFocus;
    FocusChanged.Raise(hasFocus);
  }

 private:
  bool _hasFocus = true;

 public:
  using Described = engine::Fields<>;
};
inline const bool ApplicationFocusObserverKnown = engine::Know<ApplicationFocusObserver>();

}  // namespace app

#pragma once
#include "app/contract/i_application_pause_listener.h"
#include "engine/scene/template_component.h"

namespace app {

// Stands on the project's node, beside the ApplicationFocusObserver.
class ApplicationPauseListener : public engine::Component, public IApplicationPauseListener {
 public:
  void OnPause(bool isPaused) override { ApplicationPause.Raise(isPaused); }

  using Described = engine::Fields<>;
};
inline const bool ApplicationPauseListenerKnown = engine::Know<ApplicationPauseListener>();

}  // namespace app

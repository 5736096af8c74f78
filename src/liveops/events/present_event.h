#pragma once
#include <memory>

#include "liveops/content/live_ops_theme_provider.h"
#include "liveops/events/live_ops_common_progress.h"
#include "liveops/events/live_ops_event.h"
#include "ui/localization/localization_listener.h"
#include "ui/windows/windows_manager.h"

namespace liveops {

// The present event, from the moment it is chosen: how it comes to be played, and when it ends.
class PresentEvent : public engine::Trackable {
 public:
  // What it works with; all of it outlives it.
  struct Services {
    CommonData& Common;
    LiveOpsResourceManager& Resources;
    TimerBehaviour& Timers;
    ILiveOpsUiAdapter& UiAdapter;
    ui::WindowsManager& Windows;
    ui::ILocalizationListener& Localization;
    engine::Event<>& EventChanged;
    engine::Event<LiveOpsEvent&>& EventInitializationStateChanged;
  };
  explicit PresentEvent(const Services& services) : _services(services) {}

  LiveOpsEvent* Get() const { return _event.get(); }
  const std::shared_ptr<LiveOpsEvent>& Shared() const { return _event; }
  int Id() const { return _event ? _event->Id() : -1; }
  bool Is(const LiveOpsEvent& event) const { return &event == _event.get(); }

  void Set(std::shared_ptr<LiveOpsEvent> event);
  // When everything is here, it is looked at; it can be played as soon as all of it is good.
  void TryToInitialize();

  void OnInitializationChanged(InitState now);
  void OnStarted() { WatchEnd(); }
  // Its texts and looks are there.
  void PrepareScreens();

 private:
  void WatchEnd();
  void OnUiTimeFinished();

  const Services _services;
  std::shared_ptr<LiveOpsEvent> _event;
  TimerBehaviour::Timer _endTimer, _uiEndTimer;
  LiveOpsThemeProvider _theme;
};

}  // namespace liveops

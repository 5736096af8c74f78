/*
 * Leads the one present event from the moment it is chosen to its end. Set swaps events and starts
 * the checks, each change in them short of Initialized brings another try at initializing, and
 * once the event has started two timers watch its end. Where calls made inside could replace the
 * event, a local shared pointer keeps it alive.
 */
#include "liveops/events/present_event.h"

#include "liveops/content/live_ops_localization.h"
#include "liveops/content/live_ops_resource_manager.h"

namespace liveops {

// The event may start inside here, so it is the present one before it hears of it.
void PresentEvent::Set(std::shared_ptr<LiveOpsEvent> event) {
  if (event == _event) return;
  const std::shared_ptr<LiveOpsEvent> old = std::exchange(_event, std::move(event));
  _endTimer.reset();
  _uiEndTimer.reset();
  if (old) {
    LiveOpsLocalization::UnregisterSettings(old->LocalizationSettings);
    _theme.SetLook(nullptr);
    _services.Resources.UnloadResources();
  }
  if (const std::shared_ptr<LiveOpsEvent> now = _event) {
    now->AddInitState(InitState::no_active_event);
    now->StartChecking();
    now->ValidateBanner();
    // StartChecking may already have led to another event or, through OnStarted, to running
    // timers; in both cases there is nothing left to watch here.
    if (now == _event && now->State() == LiveOpsEventState::Started && !_endTimer) WatchEnd();
  }
  // Id is read only now, so a Set nested in the calls above leaves the right number; -1 stands for
  // no event.
  _services.Common.Set([this](LiveOpsCommonProgress& common) { common.CurrentEventId = Id(); });
  _services.EventChanged.Raise();
}

void PresentEvent::TryToInitialize() {
  const std::shared_ptr<LiveOpsEvent> event = _event;
  constexpr InitState Needed = InitState::download_packs | InitState::pass_conditions;
  if (!event || event->IsInitialized() || !HasFlagFast(event->InitState(), Needed)) return;
  _services.Resources.ApplyUpdates(event->GetAllowedToUpdatePacks());
  if (!event->InitializeData()) _services.Resources.DownloadMissing(event->Config());
}

void PresentEvent::OnInitializationChanged(InitState now) {
  const std::shared_ptr<LiveOpsEvent> event = _event;
  _services.EventInitializationStateChanged.Raise(*event);
  if (now != InitState::Initialized) return TryToInitialize();
  _services.UiAdapter.ReadyToShowEvent();
  event->UpdateState(false);  // the game may have been closed right before it was won
}

// Needs a present event with its BundleData, as both are used without a check.
void PresentEvent::PrepareScreens() {
  LiveOpsLocalization::RegisterSettings(_event->LocalizationSettings);
  _theme.SetLook(_event->BundleData);
  _services.Windows.Initialize({_event->BundleData->UiScreenSettings}, &_services.Localization);
}

// Its end ----------------------------------------------------------------------------------------

void PresentEvent::WatchEnd() {
  const std::shared_ptr<LiveOpsEvent> event = _event;
  _uiEndTimer =
      _services.Timers.SetupTimer(event->GetUiFinishTime(), [this] { OnUiTimeFinished(); });
  // The capture keeps the event alive for as long as this timer is held.
  _endTimer =
      _services.Timers.SetupTimer(event->FinishDate(), [event] { event->UpdateState(false); });
}

// Nobody stays on a screen whose event is over.
void PresentEvent::OnUiTimeFinished() {
  const std::shared_ptr<LiveOpsEvent> event = _event;
  event->UpdateState(false);
  if (!_services.Windows.GetTop()) return;
  _services.Windows.CloseAll();
  _services.UiAdapter.OpenStartScreen();
}

}  // namespace liveops

/*
 * Keeps the start screen's banner in step with the current event: hidden, active while it runs, or
 * a stub once it has ended and its popup is due. Changes lead to UpdateBannerState, which picks
 * the state afresh from the controller. An ended event asks the host for the popup; ShowPopup then
 * stops listening until the popup closes, after which the banner hides, subscribes again and looks
 * for what comes next.
 */
#include "liveops/screens/banner/live_ops_banner.h"

#include "core/container/project_context.h"
#include "core/util/delayed_calls.h"
#include "liveops/content/live_ops_time_manager.h"

namespace liveops {

using core::Service;
using ui::BannerState;
using Progress = LiveOpsEventProgress;

void LiveOpsBanner::OnInitialize() {
  _events = core::ProjectContext::GetInstance<LiveOpsController>();
  // The popup provider exists only along with the controller, so code that has checked _events may
  // use _popup.
  if (_events) _popup = std::make_unique<LiveOpsStartScreenPopupProvider>(*_events);
}

void LiveOpsBanner::OnSubscribe() {
  if (!_events) return;
  _events->EventChanged.Add<&LiveOpsBanner::OnEventChanged>(this);
  _events->EventStateChanged.Add<&LiveOpsBanner::OnEventStateChanged>(this);
  _events->EventInitializationStateChanged.Add<&LiveOpsBanner::OnInitializationChanged>(this);
}

void LiveOpsBanner::OnUnsubscribe() {
  if (!_events) return;
  _events->EventChanged.Remove<&LiveOpsBanner::OnEventChanged>(this);
  _events->EventStateChanged.Remove<&LiveOpsBanner::OnEventStateChanged>(this);
  _events->EventInitializationStateChanged.Remove<&LiveOpsBanner::OnInitializationChanged>(this);
}

// Whoever was away may have missed the end.
void LiveOpsBanner::OnFocused() {
  // Waits one frame after focus before it looks at the event again.
  core::DelayFrames(
      *this, [this] { UpdateBannerState(); }, 1);
}

// What it shows -----------------------------------------------------------------------------------

void LiveOpsBanner::UpdateBannerState() {
  LiveOpsEvent* event = _events ? _events->CurrentEvent() : nullptr;
  // The banner stays hidden until the event has passed validate_banner, whatever its state.
  if (!event || !engine::HasFlagFast(event->InitState(), InitState::validate_banner))
    return HideBanner();
  const LiveOpsEventState state = event->State();
  // An event that was missed without ever being initialized has nothing to tell the player, so it
  // is finished without a popup. This comes before HasView, so no view is made for it.
  if (state == LiveOpsEventState::Missed && !event->IsCustomValue(Progress::WasInitialized))
    return SkipEvent();
  if (!HasView(*event)) return HideBanner();
  if (state == LiveOpsEventState::Started) return ShowStarted(*event);
  // Relies on the enum's order: the states after Started are the ended ones, and those before it
  // fall through to hiding.
  if (state > LiveOpsEventState::Started) return ShowEnded();
  HideBanner();
}

// The next one may be there at once.
void LiveOpsBanner::SkipEvent() {
  // Finished first, so that UpdateState can move on from it. The banner is then worked out again,
  // and if the next event was missed in the same way, it is skipped too.
  _events->SetEventFinished();
  _events->UpdateState(true);
  UpdateBannerState();
}

bool LiveOpsBanner::HasView(const LiveOpsEvent& event) {
  // A view belongs to one event. That of another is destroyed first, and the next check counts on
  // the reference reading as empty after that.
  if (_eventBannerView && _viewEventId != event.Id()) _eventBannerView->Owner().Destroy();
  if (!_eventBannerView && event.Banner) {
    _eventBannerView = event.Banner->Instantiate<LiveOpsBannerView>(&Root());
    _viewEventId = event.Id();
    // Added just once, when the view is made; adding it on each update would make one tap count
    // several times.
    if (_eventBannerView) _eventBannerView->Clicked().Add<&LiveOpsBanner::OnBannerClick>(this);
  }
  return _eventBannerView.Get();
}

void LiveOpsBanner::ShowStarted(LiveOpsEvent& event) {
  // The time may run out before the controller has noticed. The state is updated and the choice
  // made again, rather than starting a timer for an event that is over.
  if (event.FinishDate() <= LiveOpsTimeManager::Now()) {
    _events->UpdateState(true);
    return UpdateBannerState();
  }
  // It is reported when it comes, and once more when it can be played.
  const LiveOpsProgressKeyValue* shown = event.Progress().GetCustomValue(Progress::BannerShown);
  // BannerShown has three cases: absent means never reported, "" reported before the event was
  // initialized, "1" reported after. An event first seen while loading stores "", and once
  // initialized it is reported again and stores "1". One that is initialized at first sight stores
  // "1" at once and is reported a single time.
  const bool isFirst = !shown;
  const bool isReady = isFirst ? engine::HasFlagFast(event.InitState(), InitState::download_packs)
                               : event.IsInitialized();
  if (isFirst || (isReady && shown->Value.value_or("").empty())) {
    event.SetCustomValue(Progress::BannerShown, event.IsInitialized() ? "1" : "");
    LiveOpsAnalytics::LiveOpsShowBanner(event.Config(), event.SegmentId(), isReady,
                                        Service<ILiveOpsAppStateSender>().GetBannerType());
  }
  SetBannerState(BannerState::Active, isFirst);
  _eventBannerView->ShowActiveState(event, [this] { OnFinishTimer(); });
}

void LiveOpsBanner::ShowEnded() {
  if (_isFinishPopupShown) return;
  // Asking the popup may itself move the controller on to another event, so the id is compared
  // before and after. If it has changed, the banner starts over with the new event; if not, it
  // stays as it is.
  const int id = _events->CurrentEventId();
  if (!_popup->IsNeedToShowPopup()) {
    if (_events->CurrentEventId() != id) UpdateBannerState();
    return;
  }
  // The stub means the popup has been requested already, so further updates don't ask again.
  if (State() == BannerState::ActiveStub) return;
  SetBannerState(BannerState::ActiveStub, false);
  _eventBannerView->ShowActiveStateStub(*_events);
  // The banner only asks; the popup opens when the host calls ShowPopup.
  if (RequestToShowPopup) RequestToShowPopup();
}

// Nobody who looks at it is in a level.
void LiveOpsBanner::OnFinishTimer() {
  LiveOpsEvent* event = _events->CurrentEvent();
  if (event && event->State() == LiveOpsEventState::Started) {
    // Set while the event is still Started, ahead of the UpdateState that may end it.
    event->SetCustomValue(Progress::LastLevel);
    _events->UpdateState(true);
  }
  UpdateBannerState();
}

// What a tap does ---------------------------------------------------------------------------------

void LiveOpsBanner::OnBannerClick() {
  // The stub of an ended event doesn't react to taps.
  if (State() != BannerState::Active) return;
  _events->OnBannerClicked();
  const LiveOpsEvent& event = *_events->CurrentEvent();
  auto& screens = Service<ILiveOpsUiAdapter>();
  if (event.IsInitialized()) {
    // The start screen is left only if the event screen did open.
    if (_events->OpenLiveOpsEventScreen(LiveOpsScreenPlacement::Banner)) screens.CloseStartScreen();
    return;
  }
  const auto alert = [&](PopupType type, LiveOpsAlertPopupType popup) {
    LiveOpsAnalytics::LiveOpsPopupOpen(event.Config(), type, OpenPlacement::g_startscreen,
                                       event.SegmentId());
    screens.OpenAlertPopup(popup);
  };
  // From here the event is not ready, and the order picks the one reason shown: no connection,
  // then no disk space, then missing data.
  if (!_events->IsInternetConnection())
    return alert(PopupType::g_event_no_connection, LiveOpsAlertPopupType::NoInternet);
  if (LiveOpsResourceManager::IsNoDiskSpace)
    return alert(PopupType::g_event_full_storage, LiveOpsAlertPopupType::NoDiskSpace);
  const bool isLoaded = engine::HasFlagFast(event.InitState(), InitState::download_packs);
  // The packs have arrived but Data is still not set, so waiting wouldn't help. If the packs are
  // still on their way, the loading screen opens instead.
  if (isLoaded && !engine::HasFlagFast(event.InitState(), InitState::Data))
    return alert(PopupType::g_event_smth_wrong, LiveOpsAlertPopupType::SomethingWrong);
  LiveOpsAnalytics::LiveOpsShowLoading(event.Config());
  screens.OpenLoadingScreen();
}

// The end -----------------------------------------------------------------------------------------

bool LiveOpsBanner::IsNeedToShowPopup() const { return _events && _popup->IsNeedToShowPopup(); }

bool LiveOpsBanner::ShowPopup(std::function<void()> onClosed) {
  if (!IsNeedToShowPopup()) return false;
  _isFinishPopupShown = true;
  // Event changes must not redraw the banner under the popup; OnFinishPopupClosed subscribes
  // again.
  Unsubscribe();
  if (HasView(*_events->CurrentEvent())) {
    SetBannerState(BannerState::ActiveStub, false);
    _eventBannerView->ShowActiveStateStub(*_events);
  }
  // The banner may be gone before the popup closes, so it is held by a reference that is checked
  // first. The host's onClosed is called either way.
  return _popup->ShowPopup([self = engine::Ref(this), onClosed = std::move(onClosed)] {
    if (self)
      self->OnFinishPopupClosed(onClosed);
    else if (onClosed)
      onClosed();
  });
}

void LiveOpsBanner::OnFinishPopupClosed(const std::function<void()>& onClosed) {
  _isFinishPopupShown = false;
  if (onClosed) onClosed();
  // Subscribes before UpdateState, so the banner hears of the changes that this update brings.
  const auto goOn = [this] {
    Subscribe();
    _events->UpdateState(true);
    UpdateBannerState();
  };
  // A hidden banner has nothing to hide, so it goes on at once; otherwise goOn is handed to the
  // change of state, and the next event waits for the old banner to go.
  if (State() == BannerState::Hidden) return goOn();
  SetBannerState(BannerState::Hidden, true, goOn);
}

}  // namespace liveops

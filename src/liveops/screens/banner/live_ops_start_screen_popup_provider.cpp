/*
 * Decides whether the end of the current event is still to be told, and opens the window that
 * tells it. Asking is no plain read: it can make the controller update its state or finish an
 * event in silence.
 */
#include "liveops/screens/banner/live_ops_start_screen_popup_provider.h"

#include "liveops/screens/popups/event_finished_pop_up_vc.h"

namespace liveops {

using Progress = LiveOpsEventProgress;

namespace {

EventFinishStatus StatusOf(LiveOpsEventState state) {
  if (state == LiveOpsEventState::Won) return EventFinishStatus::All;
  return state == LiveOpsEventState::Lost ? EventFinishStatus::Partially
                                          : EventFinishStatus::Nothing;
}

}  // namespace

bool LiveOpsStartScreenPopupProvider::IsNeedToShowPopup() {
  const LiveOpsEvent* event = _events.CurrentEvent();
  if (!event || event->Id() == _shownEventId) return false;
  if (!event->IsInitialized() || event->IsCustomValue(Progress::Finished)) {
    _events.UpdateState(true);
    return false;
  }
  // This relies on the order of the states: those up to Started are not over yet.
  if (event->State() <= LiveOpsEventState::Started) return false;
  // Won and Lost count as seen by themselves. A missed event must have been initialized and have
  // had its banner shown.
  const bool isSeen = event->State() != LiveOpsEventState::Missed ||
                      (event->IsCustomValue(Progress::WasInitialized) &&
                       event->IsCustomValue(Progress::BannerShown));
  if (isSeen && !event->IsUiTimeFinished()) return true;
  _events.SetEventFinished();
  _events.UpdateState(true);
  return false;
}

bool LiveOpsStartScreenPopupProvider::ShowPopup(std::function<void()> onClosed) {
  if (!IsNeedToShowPopup()) return false;
  const LiveOpsEvent& event = *_events.CurrentEvent();
  // The id is noted before the window opens, so from then on IsNeedToShowPopup says no for this
  // event.
  _shownEventId = event.Id();
  const EventFinishStatus status = StatusOf(event.State());
  _events.WindowsManager().Open<EventFinishedPopUpVc>({status, std::move(onClosed)}, true);
  return true;
}

}  // namespace liveops

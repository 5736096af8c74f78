/*
 * Switches the view between an event that goes on and one that is over. Each method sets both
 * state nodes, the icon, the levels and the award, so nothing of the other look stays behind. The
 * timer is started by one and stopped by the other.
 */
#include "liveops/screens/banner/live_ops_banner_view.h"

#include "liveops/events/live_ops_stage_based_event.h"

namespace liveops {

void LiveOpsBannerView::ShowActiveState(const LiveOpsEvent& event,
                                        std::function<void()> onFinishTimer) {
  _activeState->SetActive(true);
  _activeStubState->SetActive(false);
  const LiveOpsStageBasedEvent& levels = event.Implementation();
  const bool isBegun = CountSolved(levels.GetAllLevels()) > 0;
  _eventIconImage->Owner().SetActive(!isBegun);
  _levels->Owner().SetActive(isBegun);
  _award->Show(nullptr);
  // A postcard shows the current stage alone, while isBegun counts the solved levels of all
  // stages, so a fresh second postcard still shows its patches and not the icon.
  if (event.EventType() == LiveOpsEventType::map)
    _levels->ShowMap(levels.GetAllLevels());
  else
    _levels->ShowPostcard(levels.GetLevels(event.Progress().EventStage));
  _timer->StartTimer(event.FinishDate(), std::move(onFinishTimer));
}

void LiveOpsBannerView::ShowActiveStateStub(const EventQueries& events) {
  _timer->StopTimer();
  _activeState->SetActive(false);
  _activeStubState->SetActive(true);
  _levels->Owner().SetActive(false);
  const LiveOpsEvent* event = events.CurrentEvent();
  const bool isWon = event && event->State() == LiveOpsEventState::Won;
  // Without a win, or with no award to show, the icon takes the award's place.
  const auto best = isWon ? events.GetBestAward() : std::nullopt;
  _eventIconImage->Owner().SetActive(!best);
  _award->Show(best ? &*best : nullptr);
}

}  // namespace liveops

/*
 * Shows how an event has ended in one of two layouts, and ends the event when the window is
 * hidden. Open keeps the settings and the event's ids, and what comes later works from these. The
 * button reports and closes; HideLogic then marks the event as finished, and AfterHide calls back.
 */
#include "liveops/screens/popups/event_finished_pop_up_vc.h"

#include "core/container/project_context.h"
#include "core/util/text_extensions.h"
#include "liveops/events/live_ops_controller.h"

namespace liveops {

using core::Service;

std::string EventFinishedPopUpVc::ScreenId() const {
  // Before Open this is the id for the default status.
  return core::ToLower(engine::EnumName(_settings.FinishStatus)) + "_finished_event_popup";
}

LiveOpsFinishLayout& EventFinishedPopUpVc::Shown() const {
  return _settings.FinishStatus == EventFinishStatus::All ? *_winLayout : *_loseLayout;
}

PopupType EventFinishedPopUpVc::Type() const {
  return _settings.FinishStatus == EventFinishStatus::All ? PopupType::g_event_win
                                                          : PopupType::g_event_time_over;
}

void EventFinishedPopUpVc::Open(EventFinishedPopUpSettings settings) {
  const auto& events = Service<LiveOpsController>();
  _settings = std::move(settings);
  _isFinished = false;
  // Kept, so that the closing report names the same event as the opening one.
  _event.emplace(events.CurrentEventAnalyticsId(), events.CurrentEventId());
  _segmentId = events.CurrentSegment();
  LiveOpsAnalytics::LiveOpsPopupOpen(*_event, Type(), OpenPlacement::g_startscreen, _segmentId);
  // Both, as an earlier Open may have shown the other one.
  _winLayout->Hide();
  _loseLayout->Hide();
  Shown().Show(events);
}

engine::Tween EventFinishedPopUpVc::PlayShow(ui::Action showLogic, ui::Action onComplete) {
  return Shown().Owner().Get<IShowAnimation>()->PlayShow(std::move(showLogic),
                                                         std::move(onComplete));
}
engine::Tween EventFinishedPopUpVc::PlayHide(ui::Action hideLogic, ui::Action onComplete) {
  return Shown().Owner().Get<IHideAnimation>()->PlayHide(std::move(hideLogic),
                                                         std::move(onComplete));
}

void EventFinishedPopUpVc::OnSubscribe() {
  BackBy([this] { OnButton(); }, engine::Ref(&Shown().ActiveButton()));
}

void EventFinishedPopUpVc::OnButton() {
  LiveOpsAnalytics::LiveOpsPopupClose(*_event, Type(), CloseAction::ok, _segmentId);
  _manager->Close<EventFinishedPopUpVc>(false);
}

void EventFinishedPopUpVc::HideLogic(ui::Action onComplete) {
  // The base gets no callback, so that onComplete runs after the event is finished.
  AbstractWindowViewController::HideLogic({});
  // The flag lets a repeated call through without finishing the event twice.
  if (!std::exchange(_isFinished, true)) Service<LiveOpsController>().SetEventFinished();
  if (onComplete) onComplete();
}

// However it was closed.
void EventFinishedPopUpVc::AfterHide() {
  if (!_isFinished) return;
  // Taken out before the call, so it runs once, and a callback that opens this window again can
  // set a new one.
  if (const auto callback = std::exchange(_settings.Callback, {})) callback();
}

}  // namespace liveops

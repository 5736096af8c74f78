/*
 * Declares the window for an event's end and the settings it is opened with. Open has to come
 * first: the id, the layout, the popup type and the reports all depend on what it stores.
 */
#pragma once
#include "liveops/events/live_ops_analytics.h"
#include "liveops/screens/popups/live_ops_finish_layouts.h"
#include "ui/windows/windows.h"

namespace liveops {

// Only All gets the win layout; the other two share the other layout and differ in the screen's
// id.
enum class EventFinishStatus { All, Partially, Nothing };

struct EventFinishedPopUpSettings {
  EventFinishStatus FinishStatus = EventFinishStatus::All;
  std::function<void()> Callback = {};  // when it has gone, and the event with it
};

// Tells on the start screen how an event has ended. Then the event never comes again.
class EventFinishedPopUpVc : public ui::AbstractWindowViewController,
                             public ui::IOpen<EventFinishedPopUpSettings>,
                             public ui::IShowAnimation,
                             public ui::IHideAnimation {
 public:
  std::string ScreenId() const override;
  void Open(EventFinishedPopUpSettings settings) override;

  engine::Tween PlayShow(ui::Action showLogic, ui::Action onComplete) override;
  engine::Tween PlayHide(ui::Action hideLogic, ui::Action onComplete) override;

 private:
  void OnSubscribe() override;
  void HideLogic(ui::Action onComplete) override;
  void AfterHide() override;
  void OnButton();

  // Follows the status of the last Open. The animations and the button are taken from this layout,
  // so both layouts must have them on their nodes.
  LiveOpsFinishLayout& Shown() const;
  PopupType Type() const;

  engine::Ref<LiveOpsFinishLayout> _winLayout, _loseLayout;
  EventFinishedPopUpSettings _settings;
  // Empty until Open; OnButton reads it.
  std::optional<ReportId> _event;
  int _segmentId = -1;
  // Set by HideLogic and cleared by Open; AfterHide calls back only if it is set.
  bool _isFinished = false;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &EventFinishedPopUpVc::_winLayout,
                                    &EventFinishedPopUpVc::_loseLayout>;
};
inline const bool EventFinishedPopUpVcKnown = engine::Know<EventFinishedPopUpVc>();

}  // namespace liveops

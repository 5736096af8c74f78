#pragma once
#include "liveops/events/live_ops_controller.h"
#include "liveops/screens/live_ops_event_pop_ups.h"
#include "liveops/screens/live_ops_level_preview_controller.h"
#include "liveops/screens/lumo_timer.h"

namespace liveops {

// What the screens of all events have in common. It counts down to the event's end, tells of what
// was won, and goes by itself when the event is over.
//
//   class MyEventScreen : public LiveOpsEventScreen {
//     void OnShow() override { ... }  // fills it: the event and the settings are there
//   };
//
// Its package lists it: "ViewControllers": ["MyEventScreen event/screen"].
class LiveOpsEventScreen : public LiveOpsEventScreenBase {
 public:
  void Open(EventScreenSettings settings) override;

 protected:
  // Each time it is shown, but not when the event is over.
  virtual void OnShow() = 0;
  virtual void OnInfoButtonPressed();  // explains the event
  virtual void OnPreviewClick() {}     // the level in the bubble is to be played

  LiveOpsEvent& Event() const { return *_event; }
  const EventScreenSettings& Settings() const { return _settings; }
  static LiveOpsController& Controller();

  // Null when this event has no pictures of its levels.
  LiveOpsLevelPreviewController* Preview();

  bool IsRewardPending() const { return Event().Progress().NotVisitedReward.has_value(); }
  // Both open in the next frame.
  void OpenRewardPopup(std::function<void()> onClosed);
  void OpenTutorialIfNew();
  bool IsTutorialNew() const;

  // A tablet on its side has a card beside what is played, else one above it. Shows the one that
  // fits, and tells whether that is the wide one.
  bool ShowFittingCard();
  engine::OptionalRef<engine::Node> _wideCard, _uprightCard;

  // Nothing happens when the event does not go on.
  void Play(const LiveOpsLevel& level, engine::Node& button) const;
  // True when the event is over, and the screen is going. A screen that is being shown goes also
  // when the player comes from a level and there is nothing to tell him.
  bool CheckEventLost(bool isShowing);

  void ShowLogic(ui::Action onComplete) override;
  void HideLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnOrientationChanged(ui::LumoScreenOrientation orientation) override;
  void ApplyLocalization(const std::string& languageCode) override;

  // For a screen that has gone without input for a while. One of the game's pop-ups may have come
  // over it meanwhile.
  void SubscribeAgain();

  void ReportClose(CloseAction action) const;
  bool IsAwaitHide() const { return _isAwaitHide; }  // it goes, and has said why

 private:
  void ReportOpening();
  void OnBackButton();
  void OnAppPopup(bool isOpen);
  void OnFinishTimer();
  // In the next frame, unless the screen is gone by then.
  void Later(std::function<void()> action);

  engine::Ref<engine::Button> _backButton, _infoButton;
  engine::Ref<LumoTimer> _timer;
  engine::TemplateRef previewTemplate;

  engine::Ref<LiveOpsEvent> _event;
  EventScreenSettings _settings;
  engine::Ref<LiveOpsLevelPreviewController> _preview;
  bool _isLost = false;
  bool _isAwaitHide = false;
  bool _isCovered = false;      // by one of the game's pop-ups
  bool _wasSubscribed = false;  // when that came

 public:
  using Described =
      engine::Extends<LiveOpsEventScreenBase, &LiveOpsEventScreen::_backButton,
                      &LiveOpsEventScreen::_infoButton, &LiveOpsEventScreen::_timer,
                      &LiveOpsEventScreen::_wideCard, &LiveOpsEventScreen::_uprightCard,
                      &LiveOpsEventScreen::previewTemplate>;
};

}  // namespace liveops

/*
 * Holds what the main screens of events share: reports, the timer, the buttons, the level preview,
 * the windows opened over the screen and the leaving when the event ends. Open takes the current
 * event and must come before ShowLogic, which looks for the end first and starts the timer and
 * calls OnShow only if the screen stays. The same check runs again at each subscription and each
 * change of an event's state. One of the game's own pop-ups takes the subscription away for as
 * long as it covers the screen.
 */
#include "liveops/screens/live_ops_event_screen.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "core/util/delayed_calls.h"
#include "liveops/content/live_ops_time_manager.h"
#include "liveops/events/live_ops_constants.h"

namespace liveops {

using core::Service;
using Progress = LiveOpsEventProgress;

LiveOpsController& LiveOpsEventScreen::Controller() { return Service<LiveOpsController>(); }

void LiveOpsEventScreen::Later(std::function<void()> action) {
  core::InvokeAction(*this, std::move(action), 0, true);
}

// Coming and going --------------------------------------------------------------------------------

void LiveOpsEventScreen::Open(EventScreenSettings settings) {
  _event = Controller().CurrentEvent();
  _settings = settings;
  // A screen may be opened again, and an _isLost left from before would make CheckEventLost report
  // the end at once.
  _isLost = _isAwaitHide = _isCovered = false;
  ReportOpening();
}

// A screen that the player comes back to is not opened once more.
void LiveOpsEventScreen::ReportOpening() {
  using Step = LiveOpsConstants::OnBoarding;
  // Without a placement no opening is reported, but the marks and steps below are still set.
  if (_settings.Placement != OpenPlacement::none)
    LiveOpsAnalytics::LiveOpsPopupOpen(Event().Config(), PopupType::ge_screen, _settings.Placement,
                                       Event().SegmentId());
  if (!Event().IsCustomValue(Progress::GeScreen)) Event().SetCustomValue(Progress::GeScreen);
  Event().AddOnBoardingStep(Step::GeScreen);
  // The steps tell a first visit from a return: once a game has been finished, the opening also
  // counts as seeing the screen again.
  const auto& steps = Event().Progress().CompletedOnBoardingSteps;
  if (std::ranges::find(steps, Step::GameFinish) != steps.end())
    Event().AddOnBoardingStep(Step::GeScreenAgain);
}

void LiveOpsEventScreen::ReportClose(CloseAction action) const {
  if (_event)
    LiveOpsAnalytics::LiveOpsPopupClose(Event().Config(), PopupType::ge_screen, action,
                                        Event().SegmentId());
}

void LiveOpsEventScreen::ShowLogic(ui::Action onComplete) {
  // The base gets an empty action because onComplete is called at the end of this method, after
  // OnShow, and also when the event turns out to be lost.
  LiveOpsEventScreenBase::ShowLogic({});
  if (!CheckEventLost(true)) {
    // This handler is not tied to the subscription like those in OnSubscribe: OnAppPopup itself
    // unsubscribes the screen and must still hear that the pop-up has closed. HideLogic removes
    // it.
    Service<ILiveOpsUiAdapter>().AppPopupStateChanged.Add<&LiveOpsEventScreen::OnAppPopup>(this);
    if (Event().State() == LiveOpsEventState::Won)
      _timer->Hide();
    else
      _timer->StartTimer(Event().FinishDate(), [this] { OnFinishTimer(); });
    OnShow();
  }
  if (onComplete) onComplete();
}

void LiveOpsEventScreen::HideLogic(ui::Action onComplete) {
  Service<ILiveOpsUiAdapter>().AppPopupStateChanged.Remove<&LiveOpsEventScreen::OnAppPopup>(this);
  _timer->StopTimer();
  if (_preview) _preview->OnScreenHide(Owner());
  LiveOpsEventScreenBase::HideLogic(std::move(onComplete));
}

void LiveOpsEventScreen::OnSubscribe() {
  BackBy([this] { OnBackButton(); }, _backButton);
  _infoButton->Clicked.Add(WhileSubscribed(), [this] { OnInfoButtonPressed(); });
  Controller().EventStateChanged.Add(
      WhileSubscribed(), [this](LiveOpsEvent&, LiveOpsEventState) { CheckEventLost(false); });
  // The event may have ended while the screen was not subscribed and heard no changes, so it is
  // checked at once.
  CheckEventLost(false);
}

void LiveOpsEventScreen::OnBackButton() {
  ReportClose(CloseAction::back);
  _isAwaitHide = true;
  if (_event) _event->UpdateState(true);
  Controller().OpenStartScreen();
}

// One of the game's own lies over the screen.
void LiveOpsEventScreen::OnAppPopup(bool isOpen) {
  _isCovered = isOpen;
  if (isOpen) {
    // Whether the screen was subscribed is remembered, so that closing the pop-up does not wake
    // one that was idle before.
    _wasSubscribed = IsSubscribed();
    Unsubscribe();
  } else if (_wasSubscribed) {
    Subscribe();
  }
}

void LiveOpsEventScreen::SubscribeAgain() {
  // Under a pop-up the wish is only noted, and OnAppPopup carries it out when the pop-up closes.
  if (_isCovered)
    _wasSubscribed = true;
  else
    Subscribe();
}

void LiveOpsEventScreen::OnOrientationChanged(ui::LumoScreenOrientation orientation) {
  LiveOpsEventScreenBase::OnOrientationChanged(orientation);
  if (_preview) _preview->UpdatePosition();
}

// A bubble stands as the screen was mirrored when it was placed.
void LiveOpsEventScreen::ApplyLocalization(const std::string& languageCode) {
  LiveOpsEventScreenBase::ApplyLocalization(languageCode);
  if (_preview) _preview->UpdatePosition();
}

// The wide card is used only in landscape and only if there is one. Without it the upright card
// serves both orientations. The result tells whether the wide one is shown.
bool LiveOpsEventScreen::ShowFittingCard() {
  const bool isWide = _wideCard && _manager->Orientation() == ui::LumoScreenOrientation::Landscape;
  if (_wideCard) _wideCard->SetActive(isWide);
  if (_uprightCard) _uprightCard->SetActive(!isWide);
  return isWide;
}

// The end of the event ----------------------------------------------------------------------------

bool LiveOpsEventScreen::CheckEventLost(bool isShowing) {
  // Once lost, the answer stays true without a second report or another way out to the start
  // screen.
  if (_isLost || !_event) return true;
  if (_event->State() == LiveOpsEventState::Won || LiveOpsTimeManager::Now() < _event->FinishDate())
    return false;
  _event->SetCustomValue(Progress::LastLevel);
  // True when the placement has no bit outside LosePlacements. If that mask were 0110, 0010 would
  // leave 0 and pass, while 1010 would leave 1000 and not.
  const bool isFromLevel = (static_cast<int>(_settings.OpenPlacement) &
                            ~static_cast<int>(LiveOpsScreenPlacement::LosePlacements)) == 0;
  // When the UI time is over, the screen has to go in any case. Before that it goes only while
  // being shown, after such a placement and with no reward waiting, so a player who is on it
  // already when the event ends may stay for a while.
  _isLost = _event->IsUiTimeFinished() || (isShowing && isFromLevel && !IsRewardPending());
  if (!_isLost) return false;
  _isAwaitHide = true;
  _event->UpdateState(true);
  // The check runs inside ShowLogic, OnSubscribe and the state event, so the report and the
  // leaving are handed to Later.
  Later([this] {
    ReportClose(CloseAction::time_end);
    Controller().OpenStartScreen();
  });
  return true;
}

void LiveOpsEventScreen::OnFinishTimer() {
  // The timer's end does not close the screen; it marks the last level, and nothing happens while
  // the screen is unsubscribed.
  if (!IsSubscribed()) return;
  Later([this] {
    if (_event) _event->SetCustomValue(Progress::LastLevel);
  });
}

// What opens over it ------------------------------------------------------------------------------

void LiveOpsEventScreen::OnInfoButtonPressed() {
  _manager->Open<LiveOpsEventTutorialPopUpBase>({.CurrentPage = 0}, true);
}

// It is new until the controller knows the tutorial of this type as completed, or this event has
// its own mark.
bool LiveOpsEventScreen::IsTutorialNew() const {
  return !Controller().IsTutorialCompleted(Event().EventType()) &&
         !Event().IsCustomValue(Progress::Tutorial);
}

void LiveOpsEventScreen::OpenTutorialIfNew() {
  if (!IsTutorialNew()) return;
  Later([this] { _manager->Open<LiveOpsEventTutorialPopUpBase>({.IsOnBoarding = true}, true); });
}

void LiveOpsEventScreen::OpenRewardPopup(std::function<void()> onClosed) {
  Later([this, onClosed = std::move(onClosed)] {
    // Asked when the action runs and not when it was ordered, as the reward may be gone by then
    // and is dereferenced right below.
    if (!IsRewardPending()) return;
    _manager->Open<EventRewardPopUpBase>({.Rewards = *Event().Progress().NotVisitedReward,
                                          .EventId = Event().Id(),
                                          .EventName = Event().AnalyticsId(),
                                          .SegmentId = Event().SegmentId(),
                                          .Placement = OpenPlacement::ge_screen,
                                          .OnCloseCallback = onClosed},
                                         true);
  });
}

// Levels ------------------------------------------------------------------------------------------

LiveOpsLevelPreviewController* LiveOpsEventScreen::Preview() {
  // The preview is made at the first call that needs it and kept. Callers must expect null:
  // without an event, previews for it or a template there is none.
  if (!_event || !_event->IsLevelPreview() || !previewTemplate) return nullptr;
  if (!_preview) {
    _preview = &previewTemplate.Make<LiveOpsLevelPreviewController>(&Owner());
    _preview->Clicked().Add(this, [this] {
      // This handler stays for as long as the preview does, so clicks that come while the screen
      // is unsubscribed are dropped here.
      if (IsSubscribed()) OnPreviewClick();
    });
    _preview->HideAnimation(false);
  }
  return _preview.Get();
}

void LiveOpsEventScreen::Play(const LiveOpsLevel& level, engine::Node& button) const {
  // Only a started event lets its levels be played; after a win or the end a tap does nothing. The
  // level is not started here but requested from the app, along with its pack and the button
  // pressed.
  if (!_event || _event->State() != LiveOpsEventState::Started) return;
  Service<ILiveOpsAppStateSender>().RequestLevelStart(
      {.LevelPackId = _event->Config().level_pack->id,
       .LevelId = level.LevelId,
       .LevelNum = level.LevelNum,
       .Difficulty = level.Difficulty,
       .LevelProgress = level.Progress,
       .PlayButton = &button});
}

}  // namespace liveops

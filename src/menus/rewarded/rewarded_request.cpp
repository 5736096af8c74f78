/*
 * Carries one offer from the question to its end and turns what is heard of the video into reports
 * to whoever asked. Begin opens the pop-up or tries a video at once; ShowReward then listens to
 * the adverts, and where there is no video the pop-up, if open, decides what follows. The reward
 * goes through InvokeCompleted and the end through InvokeFinallyDone. Two things keep the order
 * sound: _isAccepted lets one reward through, and the callback is dropped at the final report.
 */
#include "menus/rewarded/rewarded_request.h"

#include "engine/base/log.h"
#include "engine/device/http_client.h"
#include "engine/scene/tween.h"
#include "services/analytics/orvane_analytics.h"

namespace menus {

using services::AdState;
using services::OrvaneAnalytics;
using services::RewardedAdditionalData;
using services::RewardedState;

RewardedRequest::RewardedRequest(services::IAdsSudokuManager& ads, RewardedItem item,
                                 int waitSeconds, Popup openPopup, Callback callback)
    : _ads(ads),
      _item(std::move(item)),
      _waitSeconds(waitSeconds),
      _openPopup(std::move(openPopup)),
      _callback(std::move(callback)) {
  // With 1, OnNoAds gives the reward instead of opening the pop-up, so an item with 3 or -1 is
  // treated as 1 here. ShowPopup is left alone, so a pop-up that asks first still comes.
  if (!HasVideos()) _item.FreeAfter = 1;  // nobody waits for what never comes
}

bool RewardedRequest::IsReachable() { return engine::IsNetworkReachable(); }

// Whoever hears of a step may begin another offer, which lets go of this one.
void RewardedRequest::Begin() {
  const auto self = shared_from_this();
  if (_item.ShowPopup)
    OpenPopup(OpenReason::show_popup);
  else
    ShowReward({});
}

// The callback goes first: OnAborted closes the pop-up, and the reports of that closing must reach
// nobody. Dropping the subscription keeps a video still on the screen from giving its reward to
// this offer.
void RewardedRequest::Abort() {
  _callback = {};
  _onAdState = {};
  _ads.RewardedStateChanged.RemoveAll(this);
  OnAborted.Raise();
}

void RewardedRequest::Report(RewardedState state, const RewardedAdditionalData& data) {
  // The last report takes the callback out before calling it, so nothing can follow it. The local
  // copy also stays whole if the callback aborts this offer, which empties the member.
  const bool isOver = state == RewardedState::FinallyDone || state == RewardedState::Error;
  if (const Callback callback = isOver ? std::exchange(_callback, {}) : _callback)
    callback(state, data);
}

// Videos -----------------------------------------------------------------------------------------

// While one of an earlier offer is on the screen, nobody could tell what is heard of which.
void RewardedRequest::ShowReward(AdCallback onAdState) {
  _onAdState = std::move(onAdState);
  // Without this a second try would be subscribed twice and hear each state double.
  _ads.RewardedStateChanged.RemoveAll(this);
  if (_ads.IsRewardedShown() || !_ads.ShowRewardedVideo(_item.Placement)) return OnNoAds();
  _ads.RewardedStateChanged.Add<&RewardedRequest::OnAdState>(this);
}

void RewardedRequest::OnAdState(AdState state) {
  const auto self = shared_from_this();
  // Both are taken before anyone is told, since a listener may abort the offer or begin another
  // try and so change _onAdState.
  const AdCallback tellPopup = _onAdState ? _onAdState : [](AdState) {};
  const bool hasPopup = _onAdState != nullptr;
  switch (state) {
    case AdState::noads:
      return OnNoAds();
    case AdState::shown:
      tellPopup(state);
      return Report(RewardedState::ShownAd);
    case AdState::completed:
      tellPopup(state);
      return InvokeCompleted(false, false);
    case AdState::closed:
      // Nothing is heard after this, so a late completed gives no reward. With a pop-up the end is
      // left to OnPopupClosed; without one it comes here.
      _ads.RewardedStateChanged.RemoveAll(this);
      Report(RewardedState::ClosedAd);
      return hasPopup ? tellPopup(state) : InvokeFinallyDone();
    default:
      return;
  }
}

void RewardedRequest::OnNoAds() {
  _ads.RewardedStateChanged.RemoveAll(this);
  if (const AdCallback tellPopup = _onAdState) return tellPopup(AdState::noads);
  // Without a pop-up, FreeAfter 3 or -1 opens one now, while 1 goes on to the free reward. If the
  // reward was already given, InvokeCompleted does nothing and just the end is reported.
  if (!_isAccepted && _item.FreeAfter != 1) return OpenPopup(OpenReason::no_ads);
  InvokeCompleted(true, false);
  InvokeFinallyDone();
}

// The reward -------------------------------------------------------------------------------------

// It is given once, whatever else is heard of the video.
void RewardedRequest::InvokeCompleted(bool isFreeAfter, bool isSpecial) {
  if (std::exchange(_isAccepted, true)) return;
  // Has to be set before the status is sent, which tells 1 from 2 by it.
  _isSpecial = isSpecial;
  SendAnalyticsPopupStatus();
  Report(RewardedState::CompletedAd,
         {.Count = isSpecial ? _item.SpecialCountReward : _item.CountRewards,
          .IsFreeAfter = isFreeAfter});
}

void RewardedRequest::GrantBySpecial() {
  const auto self = shared_from_this();
  InvokeCompleted(false, true);
  // No video was shown, but whoever asked hears the same order as after one: CompletedAd, then
  // ClosedAd.
  Report(RewardedState::ClosedAd);
}

void RewardedRequest::InvokeFinallyDone() {
  // A given reward has sent its status already, so this one stands for state 0.
  if (!_isAccepted) SendAnalyticsPopupStatus();
  Report(RewardedState::FinallyDone);
}

// The pop-up -------------------------------------------------------------------------------------

void RewardedRequest::OpenPopup(OpenReason reason) {
  // Set before the pop-up is made, because OnPopupOpened works out its numbers from it.
  _reason = reason;
  Report(RewardedState::SceneLoaded);
  const auto open = [this] { _openPopup(shared_from_this()); };
  if (engine::Guard("offering a reward", open)) return;
  Report(RewardedState::Error, {.Error = std::make_shared<core::MessageFallbackData>(
                                    "[Rewarded] Scene Loading: Something went wrong")});
}

// The end follows when the windows beneath have settled.
void RewardedRequest::OnPopupClosed() {
  Report(RewardedState::ClosedPopup);
  // The captured self keeps the offer alive until then, though the pop-up may have let go of it.
  engine::Tween::Call(this, 0, [self = shared_from_this()] {
    self->Report(RewardedState::SceneUnloaded);
    self->InvokeFinallyDone();
  }).Unscaled();
}

// Reports ----------------------------------------------------------------------------------------

void RewardedRequest::OnPopupOpened() {
  const bool isFirst = _reason == OpenReason::show_popup;
  const bool isReady = IsRewardedReady();
  // A pop-up that comes for want of a video counts that failed try, so it starts at 1. Two presses
  // reported as action then make 3.
  _tries = isFirst ? 0 : 1;
  _lastPopup = !isFirst        ? AnalyticsPopup::no_ads
               : _item.Picture ? AnalyticsPopup::icon_based
                               : AnalyticsPopup::text_based;
  _lastReason = isFirst && isReady ? AnalyticsShowReason::success
                : IsReachable()    ? AnalyticsShowReason::no_ads
                                   : AnalyticsShowReason::no_internet;
  OrvaneAnalytics::Create("rewarded_popup_open")
      .AddParam("reason", _lastReason)
      .AddParam("placement", _item.Placement)
      .AddParam("is_ready", int{isReady})
      .AddParam("type", _lastPopup)
      .Send();
}

void RewardedRequest::OnPressed(AnalyticsAction action) {
  SoundRequested.Raise(SoundPlacement::click);
  SendAnalyticsPopupAction(action);
}

void RewardedRequest::SendAnalyticsPopupAction(AnalyticsAction action) {
  // The two counts differ: after action, custom_button and close, _tries has grown by one and
  // _attempts by two.
  if (action == AnalyticsAction::action) ++_tries;
  if (action != AnalyticsAction::close) ++_attempts;
  OrvaneAnalytics::Create("rewarded_popup_action")
      .AddParam("action", action)
      .AddParam("attempt", _attempts)
      .AddParam("reason", _lastReason)
      .AddParam("placement", _item.Placement)
      .AddParam("is_ready", int{IsRewardedReady()})
      .AddParam("type", _lastPopup)
      .Send();
}

void RewardedRequest::SendAnalyticsPopupStatus() const {
  const int state = !_isAccepted ? 0 : _isSpecial ? 2 : 1;
  OrvaneAnalytics::Create("rewarded_popup_status")
      .AddParam("placement", _item.Placement)
      .AddParam("type", _lastPopup)
      .AddParam("state", state)
      .AddParam("attempt", _tries)
      .Send();
}

}  // namespace menus

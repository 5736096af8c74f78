#pragma once
#include <functional>
#include <memory>

#include "engine/base/event.h"
#include "menus/rewarded/rewarded_settings.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "services/ads/i_rewarded_manager.h"

namespace menus {

// Why the pop-up opens: there was no video, or it comes first anyway. The members' names of all
// these are reported.
enum class OpenReason { no_ads, show_popup };
enum class AnalyticsShowReason { no_ads, no_internet, success };
enum class AnalyticsPopup { icon_based, text_based, no_ads, no_popup };
enum class AnalyticsAction { close, action, custom_button };

enum class SoundPlacement { click };  // a button of the pop-up

// One offer, from the question to its end. Whoever asked hears of every step; the pop-up holds it
// for as long as it is open. Once aborted it still goes its way, but nobody hears of it.
class RewardedRequest : public engine::Trackable,
                        public std::enable_shared_from_this<RewardedRequest> {
 public:
  using Callback = services::IRewardedManager::Callback;
  using AdCallback = std::function<void(services::AdState)>;
  using Popup = std::function<void(std::shared_ptr<RewardedRequest>)>;

  RewardedRequest(services::IAdsSudokuManager& ads, RewardedItem item, int waitSeconds,
                  Popup openPopup, Callback callback);

  engine::Event<> OnAborted;  // the pop-up closes
  engine::Event<SoundPlacement> SoundRequested;

  const RewardedItem& Item() const { return _item; }
  OpenReason Reason() const { return _reason; }
  bool HasVideos() const { return _ads.HasRewarded(); }  // at all
  bool IsRewardedReady() const { return _ads.IsRewardedReady(_item.Placement); }
  static bool IsReachable();  // there is a network
  int WaitSeconds() const { return _waitSeconds; }

  // For the manager ----------------------------------------------------------------------------
  void Begin();
  void Abort();

  // For the pop-up -----------------------------------------------------------------------------
  void OnPopupOpened();
  void OnPopupShown() { Report(services::RewardedState::PopupShown); }
  // Tries to show a video; the pop-up hears how that goes.
  void ShowReward(AdCallback onAdState);
  // Gives the reward without one: after the tries that it takes, or for the special button.
  void GrantFree() { InvokeCompleted(true, false); }
  void GrantBySpecial();
  void OnPopupClosed();
  void OnPressed(AnalyticsAction action);
  void SendAnalyticsPopupAction(AnalyticsAction action);

 private:
  void Report(services::RewardedState state, const services::RewardedAdditionalData& data = {});
  void OpenPopup(OpenReason reason);
  void OnAdState(services::AdState state);
  void OnNoAds();
  void InvokeCompleted(bool isFreeAfter, bool isSpecial);
  void InvokeFinallyDone();
  void SendAnalyticsPopupStatus() const;

  services::IAdsSudokuManager& _ads;
  RewardedItem _item;
  int _waitSeconds;
  Popup _openPopup;
  Callback _callback;     // empty once it is over or aborted
  AdCallback _onAdState;  // the pop-up's; empty where there is none
  OpenReason _reason = OpenReason::show_popup;
  bool _isAccepted = false, _isSpecial = false;  // it was given; by the special button

  AnalyticsPopup _lastPopup = AnalyticsPopup::no_popup;
  AnalyticsShowReason _lastReason = AnalyticsShowReason::no_ads;
  int _tries = 1, _attempts = 0;
};

}  // namespace menus

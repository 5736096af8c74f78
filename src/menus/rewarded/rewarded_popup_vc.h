#pragma once
#include "menus/rewarded/rewarded_ad_button.h"
#include "menus/rewarded/rewarded_special_button.h"
#include "ui/windows/windows.h"

namespace menus {

// Says what there is to be had, and lets the player take it or leave it. It also comes when no
// video was to be had, to try again.
class RewardedPopupVc : public ui::AbstractWindowViewController,
                        public ui::IOpen<std::shared_ptr<RewardedRequest>> {
 public:
  std::string ScreenId() const override { return "rewarded_popup"; }
  void Open(std::shared_ptr<RewardedRequest> request) override;
  static std::shared_ptr<RewardedRequest> Example();

 private:
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void AfterHide() override;

  void ShowPicture();
  void ShowSpecialButton();

  void OnAdClicked();
  void OnAdCallback(services::AdState state);
  void OnTryUsed();
  void OnCancelClick();
  void OnRewardedAcceptedBySpecial();
  void OnRequestFromButton(bool needLockAdsButton, bool needLockCancelButton);
  void OnAborted();
  void SetOthersLocked(bool isLocked);  // all but the button for a video
  void LockAll();
  void Close();

  std::shared_ptr<RewardedRequest> _request;  // null once the pop-up has gone
  bool _isTold = false, _isCompleted = false, _isAborted = false;
  int _triesUsed = 0;

  engine::Ref<engine::Text> _title, _description, _counter;
  engine::Ref<engine::Node> _picture, _noVideoPicture, _specialButtonParent;
  engine::Ref<RewardedAdButton> _adButton;
  engine::Ref<engine::Button> _cancelButton;
  engine::Ref<RewardedSpecialButton> _specialButton;

 public:
  using Described = engine::Extends<AbstractWindowViewController, &RewardedPopupVc::_title,
                                    &RewardedPopupVc::_description, &RewardedPopupVc::_counter,
                                    &RewardedPopupVc::_picture, &RewardedPopupVc::_noVideoPicture,
                                    &RewardedPopupVc::_specialButtonParent,
                                    &RewardedPopupVc::_adButton, &RewardedPopupVc::_cancelButton>;
};
inline const bool RewardedPopupVcKnown = engine::Know<RewardedPopupVc>();

}  // namespace menus

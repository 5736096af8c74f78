#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "menus/rewarded/rewarded_request.h"

namespace menus {

// Another way to a reward than a video. This one costs a tap, and names the price; others override
// what it does.
class RewardedSpecialButton : public engine::Component {
 public:
  engine::Event<> RewardedAccepted;
  // What else can be used while it is busy: the button for a video, and the one that cancels.
  engine::Event<bool, bool> RequestFromButton;  // (needLockAdsButton, needLockCancelButton)

  virtual void OnShow(std::shared_ptr<RewardedRequest> request) {
    _request = std::move(request);
    _label->SetKey("rewarded_special_price", _request->Item().SpecialPrice,
                   _request->Item().SpecialCountReward);
  }
  virtual void OnSubscribe() { _button->Clicked.Add<&RewardedSpecialButton::OnClick>(this); }
  virtual void OnUnsubscribe() { _button->Clicked.RemoveAll(this); }
  virtual void SetLockState(bool isLocked) { _button->SetInteractable(!isLocked); }
  virtual void Cancel() {}  // the offer is taken away

 protected:
  virtual void OnClick() {
    _request->SendAnalyticsPopupAction(AnalyticsAction::custom_button);
    RewardedAccepted.Raise();
  }

  std::shared_ptr<RewardedRequest> _request;
  engine::Ref<engine::Button> _button;
  engine::Ref<engine::Text> _label;

 public:
  using Described = engine::Fields<&RewardedSpecialButton::_button, &RewardedSpecialButton::_label>;
};
inline const bool RewardedSpecialButtonKnown = engine::Know<RewardedSpecialButton>();

}  // namespace menus

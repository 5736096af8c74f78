/*
 * Turns the state of a request into a button that can be tapped, waits or only looks usable. A tap
 * and a forced try both go through ClickLogic, which calls one of the two callbacks or begins a
 * wait. The waits for a video and for the network share one handle, so the methods that change the
 * state stop the running one first. OnShow has to come before what reads the request, and
 * Subscribe before ClickLogic.
 */
#include "menus/rewarded/rewarded_ad_button.h"

#include "services/config/config_controller.h"
#include "ui/localization/localized.h"

namespace menus {

using State = RewardedButtonAdState;

void RewardedAdButton::OnShow(std::shared_ptr<RewardedRequest> request) {
  _request = std::move(request);
  _label->SetKey(_request->Reason() == OpenReason::no_ads ? "noads_tryagain_button"
                                                          : _request->Item().ButtonOkKey);
  UnlockAndSetActual();
}

bool RewardedAdButton::IsForced() const {
  // Needs both the failed first try and the config value, which counts as off when it is missing.
  return _request->Reason() == OpenReason::no_ads &&
         services::ConfigValue("immediate_cash_attempt", 0) == 1;
}

void RewardedAdButton::Subscribe(std::function<void()> onClick, std::function<void()> onTryUsed) {
  _onClick = std::move(onClick);
  _onTryUsed = std::move(onTryUsed);
  _button->Clicked.Add<&RewardedAdButton::OnClick>(this);
}

// Takes away only the tap. A wait that is on its way goes on until Abort.
void RewardedAdButton::Unsubscribe() { _button->Clicked.RemoveAll(this); }

void RewardedAdButton::OnClick() {
  _request->OnPressed(AnalyticsAction::action);
  ClickLogic();
}

void RewardedAdButton::ClickLogic() {
  Abort();
  // The order matters: without videos a tap is a used try at once, and a video that is ready plays
  // even if the network has gone. Only then is the network asked for, and only with it does the
  // countdown begin.
  if (!_request->HasVideos()) return _onTryUsed();
  if (_request->IsRewardedReady()) return _onClick();
  if (!_request->IsReachable()) return UnlockAndSetActual();
  SetButtonState(State::loading);
  _routine = Start(WaitForVideo());
}

engine::Routine RewardedAdButton::WaitForVideo() {
  // With 3 seconds it shows 3, 2, 1, 0 and looks for a video after each second, the last time at
  // 0. With 0 or less the try is used up without waiting.
  for (int seconds = _request->WaitSeconds(); seconds > 0;) {
    _spinnerTimerText->SetText(ui::Localized(seconds));
    co_await engine::RealSeconds(1);
    _spinnerTimerText->SetText(ui::Localized(--seconds));
    if (_request->IsRewardedReady()) {
      _onClick();
      co_return;
    }
  }
  _onTryUsed();
}

engine::Routine RewardedAdButton::WaitForNetwork() {
  // Waits a second before it asks for the first time, as the network was found missing just
  // before.
  do co_await engine::RealSeconds(1);
  while (!_request->IsReachable());
  if (IsForced())
    ClickLogic();
  else
    SetButtonState(State::good);
}

// Leaves the looks as they are, while LockAndSetStub also puts back those of a usable button.
void RewardedAdButton::Lock() {
  Abort();
  _button->SetInteractable(false);
}

void RewardedAdButton::LockAndSetStub() {
  Abort();
  SetButtonState(State::good_stub);
}

void RewardedAdButton::UnlockAndSetActual() {
  Abort();
  // Without videos the network doesn't matter, so the button never goes offline.
  const bool isReachable = !_request->HasVideos() || _request->IsReachable();
  SetButtonState(isReachable ? State::good : State::no_wifi);
  if (!isReachable) _routine = Start(WaitForNetwork());
}

void RewardedAdButton::SetButtonState(State state) {
  const bool isOffline = state == State::no_wifi, isLoading = state == State::loading;
  _wifiIcon->Owner().SetActive(isOffline);
  _spinnerObject->SetActive(isLoading);
  _adsObject->Owner().SetActive(!isOffline && !isLoading && _request->HasVideos());
  _button->SetInteractable(state == State::good);

  const auto paint = [isOffline](const char* usual, const char* offline) {
    return engine::Paint::Named(isOffline ? offline : usual);
  };
  engine::ColorBlock colors = _button->Colors();
  colors.normal = paint("rw_main", "rw_main_disabled");
  colors.pressed = paint("rw_main_pressed", "rw_main_disabled");
  colors.disabled = colors.normal;  // it only waits
  _button->SetColors(colors, true);
  _label->SetPaint(paint("rw_callout", "rw_callout_disabled"));
}

}  // namespace menus

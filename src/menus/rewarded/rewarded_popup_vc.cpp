#include "menus/rewarded/rewarded_popup_vc.h"

#include <algorithm>

#include "core/container/project_context.h"

namespace menus {

using Popup = RewardedPopupVc;
using services::AdState;

// What it shows ----------------------------------------------------------------------------------

void Popup::Open(std::shared_ptr<RewardedRequest> request) {
  _request = std::move(request);
  _request->OnAborted.Add<&Popup::OnAborted>(this);
  const RewardedItem& item = _request->Item();
  const bool isNoAd = _request->Reason() == OpenReason::no_ads;
  _triesUsed = isNoAd ? 1 : 0;  // one has failed by now

  _title->SetKey(isNoAd ? "noads_title" : item.TitleKey);
  _description->SetKey(isNoAd ? "noads_text" : item.DescriptionLocalizationKey);
  _cancelButton->Owner().GetInChildren<engine::Text>()->SetKey(isNoAd ? "noads_cancel_button"
                                                                      : item.ButtonCancelKey);
  _noVideoPicture->SetActive(isNoAd);
  _picture->SetActive(!isNoAd && item.Picture);
  if (_picture->IsActiveSelf()) ShowPicture();
  ShowSpecialButton();
  _request->OnPopupOpened();
}

std::shared_ptr<RewardedRequest> Popup::Example() {
  const auto settings = RewardedManagerSettings::Load();
  const auto item = std::ranges::find_if(settings.RewardedItems, &RewardedItem::ShowPopup);
  return std::make_shared<RewardedRequest>(core::Service<services::IAdsSudokuManager>(), *item,
                                           settings.WaitSeconds, RewardedRequest::Popup(),
                                           RewardedRequest::Callback());
}

void Popup::ShowPicture() {
  const RewardedItem& item = _request->Item();
  if (const engine::Template* picture = item.Picture.Get())
    picture->Instantiate(_picture.Get())->MoveFirst();
  _counter->SetKey("rewarded_rewards_count_mask", item.CountRewards);
  _counter->Owner().Parent()->SetActive(item.WithCounter);
}

void Popup::ShowSpecialButton() {
  const engine::Template* button = _request->Item().SpecialButton.Get();
  _specialButtonParent->SetActive(button != nullptr);
  if (!button) return;
  _specialButton = button->Instantiate<RewardedSpecialButton>(_specialButtonParent.Get());
  _specialButton->RewardedAccepted.Add<&Popup::OnRewardedAcceptedBySpecial>(this);
  _specialButton->RequestFromButton.Add<&Popup::OnRequestFromButton>(this);
  _specialButton->OnShow(_request);
}

void Popup::ShowLogic(ui::Action onComplete) {
  AbstractWindowViewController::ShowLogic({});
  _adButton->OnShow(_request);
  if (onComplete) onComplete();
}

// What the player does ---------------------------------------------------------------------------

void Popup::OnSubscribe() {
  _adButton->Subscribe([this] { OnAdClicked(); }, [this] { OnTryUsed(); });
  BackBy([this] { OnCancelClick(); }, _cancelButton);
  if (_specialButton) _specialButton->OnSubscribe();
  if (std::exchange(_isTold, true) || _isAborted) return;
  _request->OnPopupShown();
  if (_adButton->IsForced()) _adButton->ClickLogic();
}

void Popup::OnUnsubscribe() {
  _adButton->Unsubscribe();
  if (_specialButton) _specialButton->OnUnsubscribe();
}

// Nothing else can be used until the video has gone, or there was none.
void Popup::OnAdClicked() {
  _adButton->LockAndSetStub();
  SetOthersLocked(true);
  _request->ShowReward([self = engine::Ref(this)](AdState state) {
    if (self) self->OnAdCallback(state);
  });
}

void Popup::OnAdCallback(AdState state) {
  if (_isAborted) return;
  if (state == AdState::completed) _isCompleted = true;
  const bool isOver = _isCompleted || _request->Reason() == OpenReason::no_ads;
  if (state == AdState::closed && isOver) return Close();
  if (state != AdState::closed && state != AdState::noads) return;
  SetOthersLocked(false);
  _adButton->UnlockAndSetActual();
}

void Popup::OnTryUsed() {
  const int freeAfter = _request->Item().FreeAfter;
  if (++_triesUsed < freeAfter || freeAfter == -1) return _adButton->UnlockAndSetActual();
  LockAll();
  _request->GrantFree();
  Close();
}

// Escape, too, waits for the end of a video.
void Popup::OnCancelClick() {
  if (!_cancelButton->IsInteractable()) return;
  _request->SendAnalyticsPopupAction(AnalyticsAction::close);
  LockAll();
  Close();
}

void Popup::OnRewardedAcceptedBySpecial() {
  LockAll();
  _request->GrantBySpecial();
  Close();
}

void Popup::OnRequestFromButton(bool needLockAdsButton, bool needLockCancelButton) {
  needLockAdsButton ? _adButton->Lock() : _adButton->UnlockAndSetActual();
  _cancelButton->SetInteractable(!needLockCancelButton);
}

void Popup::SetOthersLocked(bool isLocked) {
  _cancelButton->SetInteractable(!isLocked);
  if (_specialButton) _specialButton->SetLockState(isLocked);
}

void Popup::LockAll() {
  _adButton->Lock();
  SetOthersLocked(true);
}

// The end ----------------------------------------------------------------------------------------

// At once: its scene may be about to go.
void Popup::OnAborted() {
  _isAborted = true;
  _adButton->Abort();
  if (_specialButton) _specialButton->Cancel();
  Close();
  FinishAnimation();
}

// It may still be on its way in, or out already; and a later window may lie over it.
void Popup::Close() {
  FinishAnimation();
  if (!IsShown()) return;
  if (_manager->GetTop() == this)
    _manager->Back();
  else
    _manager->Close<RewardedPopupVc>();
}

void Popup::AfterHide() {
  if (IsShown()) return;  // only covered
  if (const auto request = std::exchange(_request, nullptr)) request->OnPopupClosed();
}

}  // namespace menus

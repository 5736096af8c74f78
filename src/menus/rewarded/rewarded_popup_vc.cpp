/*
 * Shows the offer of one request and brings the player's choice back to it: a video, the special
 * button, a free reward after failed tries, or cancelling. Open fills the window, ShowLogic gives
 * the request to the advert button, and OnSubscribe connects the input. The ways out meet in
 * Close, and the request is let go in AfterHide, once the window is really gone.
 */
#include "menus/rewarded/rewarded_popup_vc.h"

#include <algorithm>

#include "core/container/project_context.h"

namespace menus {

using services::AdState;

// What it shows ----------------------------------------------------------------------------------

void RewardedPopupVc::Open(std::shared_ptr<RewardedRequest> request) {
  _request = std::move(request);
  // Listens from here on and not from the subscription, since an abort may come before the window
  // takes input.
  _request->OnAborted.Add<&RewardedPopupVc::OnAborted>(this);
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

std::shared_ptr<RewardedRequest> RewardedPopupVc::Example() {
  const auto settings = RewardedManagerSettings::Load();
  // The settings must have at least one item with a popup, as the result is used without a check.
  const auto item = std::ranges::find_if(settings.RewardedItems, &RewardedItem::ShowPopup);
  return std::make_shared<RewardedRequest>(core::Service<services::IAdsSudokuManager>(), *item,
                                           settings.WaitSeconds, RewardedRequest::Popup(),
                                           RewardedRequest::Callback());
}

void RewardedPopupVc::ShowPicture() {
  const RewardedItem& item = _request->Item();
  if (const engine::Template* picture = item.Picture.Get())
    picture->Instantiate(_picture.Get())->MoveFirst();
  _counter->SetKey("rewarded_rewards_count_mask", item.CountRewards);
  _counter->Owner().Parent()->SetActive(item.WithCounter);
}

void RewardedPopupVc::ShowSpecialButton() {
  const engine::Template* button = _request->Item().SpecialButton.Get();
  _specialButtonParent->SetActive(button != nullptr);
  if (!button) return;
  _specialButton = button->Instantiate<RewardedSpecialButton>(_specialButtonParent.Get());
  _specialButton->RewardedAccepted.Add<&RewardedPopupVc::OnRewardedAcceptedBySpecial>(this);
  _specialButton->RequestFromButton.Add<&RewardedPopupVc::OnRequestFromButton>(this);
  _specialButton->OnShow(_request);
}

void RewardedPopupVc::ShowLogic(ui::Action onComplete) {
  // The base gets an empty action, so that onComplete runs only after the advert button has its
  // request.
  AbstractWindowViewController::ShowLogic({});
  _adButton->OnShow(_request);
  if (onComplete) onComplete();
}

// What the player does ---------------------------------------------------------------------------

void RewardedPopupVc::OnSubscribe() {
  _adButton->Subscribe([this] { OnAdClicked(); }, [this] { OnTryUsed(); });
  _cancelButton->Clicked.Add(WhileSubscribed(), [this] { OnCancelClick(); });
  _manager->OnEscape = [this] { OnCancelClick(); };
  if (_specialButton) _specialButton->OnSubscribe();
  // This runs again when a window that lay over it goes. The request is told only the first time,
  // and a forced try begins only then.
  if (std::exchange(_isTold, true) || _isAborted) return;
  _request->OnPopupShown();
  // Has to follow Subscribe, since it may call the callbacks right away.
  if (_adButton->IsForced()) _adButton->ClickLogic();
}

void RewardedPopupVc::OnUnsubscribe() {
  _adButton->Unsubscribe();
  if (_specialButton) _specialButton->OnUnsubscribe();
}

// Nothing else can be used until the video has gone, or there was none.
void RewardedPopupVc::OnAdClicked() {
  _adButton->LockAndSetStub();
  SetOthersLocked(true);
  // The video can outlast the window, so the window is checked before it is used.
  _request->ShowReward([self = engine::Ref(this)](AdState state) {
    if (self) self->OnAdCallback(state);
  });
}

void RewardedPopupVc::OnAdCallback(AdState state) {
  if (_isAborted) return;
  // Only remembered here; the window goes when the video is closed as well.
  if (state == AdState::completed) _isCompleted = true;
  // After a popup for missing adverts, the closing of a video is enough, completed or not.
  const bool isOver = _isCompleted || _request->Reason() == OpenReason::no_ads;
  if (state == AdState::closed && isOver) return Close();
  if (state != AdState::closed && state != AdState::noads) return;
  // Reached when the video was broken off or there was none. The player may try again, and this
  // doesn't count towards the free reward.
  SetOthersLocked(false);
  _adButton->UnlockAndSetActual();
}

void RewardedPopupVc::OnTryUsed() {
  const int freeAfter = _request->Item().FreeAfter;
  // With FreeAfter at 2, the first failed try makes 1 and the button comes back; the second makes
  // 2 and the reward is free. If the popup opened for missing adverts, it starts at 1 and the next
  // failure is enough. With -1 it is never free.
  if (++_triesUsed < freeAfter || freeAfter == -1) return _adButton->UnlockAndSetActual();
  // Locked before the reward is given, so that no tap can ask for another while the window goes.
  LockAll();
  _request->GrantFree();
  Close();
}

// Escape, too, waits for the end of a video.
void RewardedPopupVc::OnCancelClick() {
  if (!_cancelButton->IsInteractable()) return;
  _request->OnPressed(AnalyticsAction::close);
  LockAll();
  Close();
}

void RewardedPopupVc::OnRewardedAcceptedBySpecial() {
  LockAll();
  _request->GrantBySpecial();
  Close();
}

void RewardedPopupVc::OnRequestFromButton(bool needLockAdsButton, bool needLockCancelButton) {
  // Unlocking looks at the network again, so the button may come back offline.
  needLockAdsButton ? _adButton->Lock() : _adButton->UnlockAndSetActual();
  _cancelButton->SetInteractable(!needLockCancelButton);
}

void RewardedPopupVc::SetOthersLocked(bool isLocked) {
  _cancelButton->SetInteractable(!isLocked);
  if (_specialButton) _specialButton->SetLockState(isLocked);
}

void RewardedPopupVc::LockAll() {
  _adButton->Lock();
  SetOthersLocked(true);
}

// The end ----------------------------------------------------------------------------------------

// At once: its scene may be about to go.
void RewardedPopupVc::OnAborted() {
  _isAborted = true;
  // Stops the wait first, or its end could still start a video or use up a try.
  _adButton->Abort();
  if (_specialButton) _specialButton->Cancel();
  Close();
  // Close ends a movement that was running, and this one ends the movement that closing has begun.
  FinishAnimation();
}

// It may still be on its way in, or out already; and a later window may lie over it.
void RewardedPopupVc::Close() {
  // If it was on its way out, this completes that, and then there is nothing left to close.
  FinishAnimation();
  if (!IsShown()) return;
  // Back takes away whatever is on top, so a popup that is covered has to be closed by its type.
  if (_manager->GetTop() == this)
    _manager->Back();
  else
    _manager->Close<RewardedPopupVc>();
}

void RewardedPopupVc::AfterHide() {
  if (IsShown()) return;  // only covered
  // Emptied as it is taken, so the request hears of the end only once.
  if (const auto request = std::exchange(_request, nullptr)) request->OnPopupClosed();
}

}  // namespace menus

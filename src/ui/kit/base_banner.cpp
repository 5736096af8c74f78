/*
 * Keeps the state of a banner and turns changes of it into animations and hooks. Initialize has to
 * come first, because showing and hiding go through the animation it sets.
 */
#include "ui/kit/base_banner.h"

#include <stdexcept>

namespace ui {

void BaseBanner::Initialize(std::unique_ptr<IBannerAnimation> bannerAnimation) {
  _animation = std::move(bannerAnimation);
  if (!_animation)
    _animation = std::make_unique<DefaultBannerAnimation>(Root(), _canvasGroup.Get());
  OnInitialize();
}

void BaseBanner::Show() {
  // Set before the hook: showing the banner may enable its node, and OnEnable looks at this flag.
  _isShown = true;
  OnShow();
}

void BaseBanner::Hide() {
  _isShown = false;
  // Ends what is still running, so that its callback comes before the banner is hidden at once.
  _animation->DoFinalize();
  SetBannerState(BannerState::Hidden, false);
}

void BaseBanner::Subscribe() {
  if (!CanSubscribe()) return;
  _isSubscribed = true;
  OnSubscribe();
}

void BaseBanner::Unsubscribe() {
  if (std::exchange(_isSubscribed, false)) OnUnsubscribe();
}

void BaseBanner::SetBannerState(BannerState state, bool animated, Action callback) {
  if (std::exchange(_state, state) == state) return;
  switch (state) {
    case BannerState::Hidden:
      _animation->Hide(animated, std::move(callback));
      break;
    case BannerState::Active:
    case BannerState::ActiveStub:
      _animation->Show(animated, std::move(callback));
      break;
    // Loading leaves the banner as it is seen and drops the callback; only the update hook runs.
    case BannerState::Loading:
      break;
    default:
      throw std::invalid_argument("state");
  }
  OnStateUpdated();
}

void BaseBanner::OnEnable() {
  if (_isShown) OnBecomeVisible();
}

void BaseBanner::OnFocus(bool focused) {
  if (focused && _isSubscribed) OnFocused();
}

}  // namespace ui

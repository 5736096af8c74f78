/*
 * Fades and shrinks a banner in, fades it out, and swaps two views inside it. Before Show, Hide or
 * ChangeView builds a new sequence, DoFinalize completes the running one, so its end state and
 * callback come first. Run then stores the new sequence in _sequence and appends Finish and the
 * callback; Finish sets the resting state, so animated and immediate changes end alike.
 */
#include "ui/kit/default_banner_animation.h"

namespace ui {
namespace {

engine::Tween EasedBanner(engine::Tween tween) { return tween.Ease(engine::Ease::InOutQuad); }

}  // namespace

DefaultBannerAnimation::DefaultBannerAnimation(engine::Node& banner,
                                               engine::CanvasGroup* canvasGroup, float seconds)
    : _seconds(seconds),
      _banner(banner),
      _canvasGroup(canvasGroup ? canvasGroup : banner.GetInChildren<engine::CanvasGroup>()) {}

void DefaultBannerAnimation::Show(bool animated, Action callback) {
  DoFinalize();
  // Read after DoFinalize, since a pending Hide deactivates the banner only when it is completed.
  const bool isMoving = animated && !_banner.IsActiveSelf();
  engine::Sequence sequence(&_banner);
  if (isMoving) {
    _banner.SetActive(true);
    if (_canvasGroup) sequence.Append(FadeIn());
    sequence.Join(Grow(_banner));
  }
  Run(sequence, isMoving, true, std::move(callback));
}

engine::Tween DefaultBannerAnimation::Grow(engine::Node& banner) {
  constexpr float StartScale = 1.3f;
  banner.SetScale(StartScale);
  return EasedBanner(ScaleTo(banner, 1, _seconds));
}

void DefaultBannerAnimation::Hide(bool animated, Action callback) {
  DoFinalize();
  const bool isMoving = animated && _banner.IsActiveSelf() && _canvasGroup;
  engine::Sequence sequence(&_banner);
  if (isMoving) sequence.Append(Fade(1, 0));
  Run(sequence, isMoving, false, std::move(callback));
}

// It can't be used while it fades.
engine::Tween DefaultBannerAnimation::Fade(float from, float to) {
  _canvasGroup->SetInteractable(false);
  _canvasGroup->SetAlpha(from);
  return EasedBanner(FadeTo(*_canvasGroup, to, _seconds));
}

void DefaultBannerAnimation::Run(engine::Tween sequence, bool isMoving, bool isShown,
                                 Action callback) {
  _sequence =
      sequence.Unscaled().Then([this, isShown] { Finish(isShown); }).Then(std::move(callback));
  // With nothing to animate, Finish and the callback run before Run returns. DoFinalize empties
  // _sequence first, so a callback may start another change.
  if (!isMoving) DoFinalize();
}

void DefaultBannerAnimation::Finish(bool isShown) {
  if (_canvasGroup) {
    _canvasGroup->SetInteractable(true);
    _canvasGroup->SetAlpha(isShown ? 1 : 0);
  }
  _banner.SetScale(1);
  _banner.SetActive(isShown);
}

void DefaultBannerAnimation::ChangeView(engine::Node& from, engine::Node& to,
                                        Action activateToObject, Action callback) {
  // The views are already swapped: activateToObject is not run, and a running sequence goes on.
  if (!from.IsActiveSelf() && to.IsActiveSelf()) {
    if (callback) callback();
    return;
  }
  DoFinalize();
  engine::Sequence sequence(&_banner);
  if (_canvasGroup) sequence.Append(Fade(1, 0));
  sequence.Call([&from, &to, activate = std::move(activateToObject)] {
    from.SetActive(false);
    to.SetActive(true);
    if (activate) activate();
  });
  // Not Fade(0, 1): that sets the alpha while the sequence is being built, and the old view would
  // vanish before its fade-out.
  if (_canvasGroup) sequence.Append(EasedBanner(FadeTo(*_canvasGroup, 1, _seconds)));
  Run(sequence, static_cast<bool>(_canvasGroup), true, std::move(callback));
}

}  // namespace ui

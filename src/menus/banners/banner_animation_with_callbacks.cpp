/*
 * Adds news of coming and going to the default animation: true is sent before the banner shows,
 * false after it has hidden and ahead of the caller's callback.
 */
#include "menus/banners/banner_animation_with_callbacks.h"

namespace menus {

void BannerAnimationWithCallbacks::Show(bool animated, ui::Action callback) {
  // Comes first so that, should it complete a hide still under way, the false of that hide
  // precedes the true below.
  DoFinalize();
  _changed(true);
  DefaultBannerAnimation::Show(animated, std::move(callback));
}

void BannerAnimationWithCallbacks::Hide(bool animated, ui::Action callback) {
  DefaultBannerAnimation::Hide(animated, [this, callback = std::move(callback)] {
    _changed(false);
    if (callback) callback();
  });
}

engine::Tween BannerAnimationWithCallbacks::FadeIn() {
  return Fade(0.15f, 1).Ease(engine::Ease::Linear);
}

engine::Tween BannerAnimationWithCallbacks::Grow(engine::Node& banner) {
  banner.SetScale(0.5f);
  engine::Sequence sequence(&banner);
  sequence.Append(ScaleTo(banner, 1.05f, _seconds * 0.7f).Ease(engine::Ease::Linear));
  sequence.Append(ScaleTo(banner, 1, _seconds * 0.3f).Ease(engine::Ease::Linear));
  return sequence;
}

}  // namespace menus

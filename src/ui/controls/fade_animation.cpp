/*
 * Fades a screen by way of an image over it, which is active only during the fade.
 */
#include "ui/controls/fade_animation.h"

namespace ui {

engine::Tween FadeAnimation::Fade(float from, float to) {
  constexpr float Seconds = 0.1f;
  _fadeImage->Owner().SetActive(true);
  _fadeImage->SetAlpha(from);
  return FadeTo(*_fadeImage, to, Seconds).Ease(engine::Ease::Linear).Then([this] {
    _fadeImage->Owner().SetActive(false);
  });
}

engine::Tween FadeAnimation::PlayShow(Action showLogic, Action onComplete) {
  engine::Tween fade = Fade(1, 0);
  // The image is already opaque here, so the screen appears unseen beneath it.
  showLogic();
  return fade.Then(std::move(onComplete));
}

engine::Tween FadeAnimation::PlayHide(Action hideLogic, Action onComplete) {
  // The screen is hidden only after the image has covered it.
  return Fade(0, 1).Then(std::move(hideLogic)).Then(std::move(onComplete));
}

}  // namespace ui

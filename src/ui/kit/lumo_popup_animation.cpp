/*
 * Plays the entry and exit of a popup by moving three values together: the alpha of the ground,
 * and the alpha and scale of the content. The private Show sets all three at once.
 */
#include "ui/kit/lumo_popup_animation.h"

namespace ui {
namespace {

constexpr float BackAnimationDuration = 0.3f;
constexpr float ShowAnimationDuration = 0.4f;
constexpr float HideAnimationDuration = 0.2f;
constexpr float StartScale = 0.785f;
constexpr float ScaleFactor = 2;  // how far it grows beyond its size

}  // namespace

void LumoPopupAnimation::Show(float back, float content, float scale) {
  _back->SetAlpha(back);
  _content->SetAlpha(content);
  _content->Owner().SetScale(scale);
}

engine::Tween LumoPopupAnimation::PlayShow(Action showLogic, Action onComplete) {
  const auto grow = [](engine::Tween tween) {
    return tween.Ease(engine::Ease::OutBack, ScaleFactor);
  };
  // Set before showLogic, so that the window does not appear at full size first.
  Show(0, 0, StartScale);
  showLogic();
  // The parts run side by side, so onComplete comes after the longest, 0.4 seconds.
  return engine::Sequence(this)
      .Append(FadeTo(*_back, 1, BackAnimationDuration).Ease(engine::Ease::InOutCirc))
      .Join(grow(FadeTo(*_content, 1, ShowAnimationDuration)))
      .Join(grow(ScaleTo(_content->Owner(), 1, ShowAnimationDuration)))
      .Unscaled()
      .Then(std::move(onComplete));
}

engine::Tween LumoPopupAnimation::PlayHide(Action hideLogic, Action onComplete) {
  const auto ease = [](engine::Tween tween) { return tween.Ease(engine::Ease::OutCubic); };
  return engine::Sequence(this)
      .Append(ease(FadeTo(*_back, 0, HideAnimationDuration)))
      .Join(ease(FadeTo(*_content, 0, HideAnimationDuration)))
      .Join(ease(ScaleTo(_content->Owner(), StartScale, HideAnimationDuration)))
      .Unscaled()
      .Then([this] { Show(1, 1, 1); })
      .Then(std::move(hideLogic))
      .Then(std::move(onComplete));
}

}  // namespace ui

#include "ui/themes/global_fade.h"

namespace ui {

void GlobalFade::Init() {
  _instance = this;
  Owner().SurviveSceneLoads();
}

void GlobalFade::Show(Action onComplete) {
  const bool isClosed =
      Curtain().IsActiveSelf() && !_fade.IsActive() && _fadeEffectImage->Alpha() == 1;
  Fade(1, isClosed ? 0 : DurationShow, std::move(onComplete));
}

void GlobalFade::ShowInstant() {
  StopFade();
  BringOut();
  _fadeEffectImage->SetAlpha(1);
}

void GlobalFade::Hide(Action onComplete) {
  if (Curtain().IsActiveSelf())
    Fade(0, DurationHide, std::move(onComplete));
  else if (onComplete)
    onComplete();
}

void GlobalFade::Fade(float alpha, float seconds, Action onComplete) {
  StopFade();
  BringOut();
  _onComplete = std::move(onComplete);
  _fade = engine::FadeTo(*_fadeEffectImage, alpha, seconds).Unscaled().Then([this, alpha] {
    if (alpha == 0) Curtain().SetActive(false);
    if (const Action action = std::exchange(_onComplete, {})) action();
  });
}

void GlobalFade::StopFade() {
  // The action may begin another fade, which has to give way too.
  while (_fade.IsActive()) {
    _fade.Kill();
    if (const Action action = std::exchange(_onComplete, {})) action();
  }
}

void GlobalFade::BringOut() {
  if (!Curtain().IsActiveSelf()) _fadeEffectImage->SetAlpha(0);
  Curtain().SetActive(true);
  // A change of theme shows the next time: the curtain does not change its colour while it is seen.
  _fadeEffectImage->SetColor(engine::Paint::Named("BackgroundColor").Get());
}

}  // namespace ui

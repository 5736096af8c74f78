/*
 * Runs the common course of the badge animations. Setup stores the callbacks and the main UI, Play
 * lets the subclass fill a fresh sequence through Compose and then reports, and PlayBack brings
 * the main UI back before Finish hides the node and reports. Setup must come before both.
 */
#include "game_screen/interstitial/base_game_inter_animation.h"

namespace game_screen {

void BaseGameInterAnimation::Setup(GameInterSetting setting, engine::CanvasGroup& mainUi,
                                   engine::CanvasGroup&, engine::Vec2 badgePosition) {
  _settings = std::move(setting);
  _mainUi = &mainUi;
  RepositionBadge(badgePosition);
}

void BaseGameInterAnimation::RepositionBadge(engine::Vec2 badgePosition) {
  if (needToRepositionBadge) Badge().SetWorldPosition({badgePosition.X, Badge().WorldPosition().Y});
}

void BaseGameInterAnimation::Play() {
  Owner().SetActive(true);
  _sequence.Kill();
  _sequence = engine::Sequence(this);
  Compose(_sequence);
  _sequence.Call(_settings.OnInAnimationComplete);
}

void BaseGameInterAnimation::PlayBack() {
  constexpr float UiFadeDuration = 0.6f, Tolerance = 1e-5f;
  _sequence.Kill();
  // An animation that left the main UI visible has nothing to fade back, so it finishes inside
  // this very call.
  if (_mainUi->Alpha() > Tolerance) return Finish();
  _sequence = engine::Sequence(this);
  _sequence.Append(FadeTo(*_mainUi, 1, UiFadeDuration).Ease(engine::Ease::Linear)).Call([this] {
    Finish();
  });
}

void BaseGameInterAnimation::Finish() {
  Owner().SetActive(false);
  // The copy keeps the function alive while it runs, even if it calls Setup and so replaces
  // _settings.
  const auto onComplete = _settings.OnOutAnimationComplete;  // which may begin the next one at once
  onComplete();
}

void BaseGameInterAnimation::OnDestroy() {
  // The main UI belongs to the caller and may be half faded when this goes.
  if (_mainUi) _mainUi->SetAlpha(1);
}

}  // namespace game_screen

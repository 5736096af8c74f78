/*
 * Cross-fades two canvas groups that the caller owns. Play takes the main UI from 1 to 0 while the
 * game area rises to 0.8, completes the game area and reports; PlayBack runs the same steps
 * backwards. Both start through Begin, which drops the running sequence and sets the alphas, so
 * either may interrupt the other.
 */
#include "game_screen/interstitial/game_inter_animation.h"

namespace game_screen {
namespace {

constexpr float TimeFadeMainUi = 1, TimeFinished = 0.4f, GameAreaEndValue = 0.8f;

}  // namespace

void GameInterAnimation::Setup(GameInterSetting setting, engine::CanvasGroup& mainUi,
                               engine::CanvasGroup& gameArea, engine::Vec2) {
  _setting = std::move(setting);
  _mainUi = &mainUi;
  _gameArea = &gameArea;
}

void GameInterAnimation::Begin(float mainUi, float gameArea) {
  _sequence.Kill();
  _sequence = engine::Sequence(this);
  _mainUi->SetAlpha(mainUi);
  _gameArea->SetAlpha(gameArea);
  _gameArea->Owner().SetActive(true);
}

void GameInterAnimation::Play() {
  Begin(1, 0);
  _sequence.Append(FadeTo(*_gameArea, GameAreaEndValue, TimeFadeMainUi))
      .Join(FadeTo(*_mainUi, 0, TimeFadeMainUi))
      .Append(FadeTo(*_gameArea, 1, TimeFinished))
      .Call(_setting.OnInAnimationComplete);
}

void GameInterAnimation::PlayBack() {
  Begin(0, 1);
  // The game area is switched off before the callback runs, so a callback that starts Play again
  // does not have its node hidden afterwards.
  _sequence.Append(FadeTo(*_gameArea, GameAreaEndValue, TimeFinished))
      .Append(FadeTo(*_gameArea, 0, TimeFadeMainUi))
      .Join(FadeTo(*_mainUi, 1, TimeFadeMainUi))
      .Call([this] { _gameArea->Owner().SetActive(false); })
      .Call(_setting.OnOutAnimationComplete);
}

void GameInterAnimation::OnDestroy() {
  if (_gameArea) _gameArea->SetAlpha(0);
  if (_mainUi) _mainUi->SetAlpha(1);
}

}  // namespace game_screen

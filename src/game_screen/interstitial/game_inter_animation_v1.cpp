/*
 * Lays out the countdown with the ring on a fixed time line of 1.6 s. Compose resets every part
 * and inserts the tweens at absolute seconds; during the count a value running from 1 to 0 drives
 * ShowTime, which sets both ring and number. The main UI stays faded at the end, and the base
 * class brings it back in PlayBack.
 */
#include "game_screen/interstitial/game_inter_animation_v1.h"

namespace game_screen {

using engine::Tween;

void GameInterAnimationV1::Compose(engine::Sequence& sequence) {
  // An earlier run may have been killed at any point, so nothing can be taken to be at its start
  // value.
  Badge().SetScale(0);
  BadgeCanvasGroup().SetAlpha(0);
  _background->SetAlpha(0);
  _progressBarCanvasGroup->SetAlpha(0);
  for (const auto& circle : _progressBarCircles) circle->SetActive(false);
  _seconds = Seconds;
  _progressBar->SetTextValue(std::to_string(_seconds));
  _progressBar->SetProgressValue(1);

  // Seconds from the beginning.
  constexpr float RingComes = 0.162624f, RingIsThere = 0.243936f, CountBegins = 0.2464f,
                  CountEnds = 1.4768f, RingIsGone = 1.517456f, End = 1.6f;
  constexpr float Darkness = 0.6f;
  const auto play = [&](float from, Tween tween) {
    sequence.Insert(from, tween.Ease(engine::Ease::Linear));
  };
  play(0, ScaleTo(Badge(), 1, CountBegins));
  play(0, FadeTo(BadgeCanvasGroup(), 1, CountBegins));
  play(0, FadeTo(MainUi(), 0, CountBegins));
  play(0, FadeTo(*_background, Darkness, CountBegins / 2));
  play(RingComes, FadeTo(*_progressBarCanvasGroup, 1, RingIsThere - RingComes));
  sequence.CallAt(RingIsThere, [this] {
    for (const auto& circle : _progressBarCircles) circle->SetActive(true);
  });
  // The count lasts 1.4768 - 0.2464 = 1.2304 s, so each number stands for about 0.4 s.
  play(CountBegins,
       Tween::Value(this, 1, 0, CountEnds - CountBegins, [this](float left) { ShowTime(left); }));
  play(CountEnds, ScaleTo(Badge(), 0, End - CountEnds));
  play(CountEnds, FadeTo(BadgeCanvasGroup(), 0, End - CountEnds));
  play(CountEnds, FadeTo(*_background, 0, End - CountEnds));
  play(CountEnds, FadeTo(*_progressBarCanvasGroup, 0, RingIsGone - CountEnds));
}

void GameInterAnimationV1::ShowTime(float left) {
  _progressBar->SetProgressValue(left);
  // Each number covers about a third of the ring: 0.7 left shows 3, 0.5 shows 2, and 0.33 or less
  // shows 1, even at 0.
  const int seconds = left > 0.66f ? 3 : left > 0.33f ? 2 : 1;
  // The text is set only when the number changes, not at every step of the tween.
  if (std::exchange(_seconds, seconds) != seconds)
    _progressBar->SetTextValue(std::to_string(seconds));
}

}  // namespace game_screen

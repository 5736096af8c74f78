/*
 * Builds the sliding countdown as a chain: append opens a new step and join runs beside the last
 * one appended. Four short steps and three turns of the loader make up about 1.588 s. The resting
 * height of the badge is read once in OnCreate, before Compose moves it.
 */
#include "game_screen/interstitial/game_inter_animation_v3.h"

namespace game_screen {

void GameInterAnimationV3::Compose(engine::Sequence& sequence) {
  const float outside = Badge().SizeDelta().Y;  // above the edge that it hangs from
  _background->SetAlpha(0);
  BadgeCanvasGroup().SetAlpha(0);
  Badge().SetY(outside);
  _loader->SetRotation(0);
  _seconds = Seconds;
  _timerText->SetText(std::to_string(_seconds));
  _timerText->SetAlpha(0);

  constexpr float Step = 0.11424f, Turn = 0.376992f, Darkness = 0.6f;
  const auto join = [&](engine::Tween tween) { sequence.Join(tween.Ease(engine::Ease::Linear)); };
  const auto append = [&](engine::Tween tween) {
    sequence.Append(tween.Ease(engine::Ease::Linear));
  };
  append(FadeTo(*_background, Darkness, Step));
  join(FadeTo(BadgeCanvasGroup(), 1, Step));
  join(MoveYTo(Badge(), _badgeRectDefaultPosition, Step));
  join(FadeTo(MainUi(), 0.5f, Step));
  append(FadeTo(*_timerText, 1, Step));
  join(FadeTo(MainUi(), 0, Step));
  for (int turn = 1; turn <= Seconds; ++turn) {
    // The targets go on to -360, -720 and -1080 degrees, so each turn continues the last one in
    // the same direction.
    append(TurnTo(*_loader, -360.0f * turn, Turn));
    sequence.Call([this] {
      // The first two turns change 3 to 2 and 2 to 1; after the third the text stays at 1.
      if (_seconds > 1) _timerText->SetText(std::to_string(--_seconds));
    });
  }
  append(FadeTo(BadgeCanvasGroup(), 0, Step));
  join(MoveYTo(Badge(), outside, Step));
  append(FadeTo(*_background, 0, Step));
}

}  // namespace game_screen

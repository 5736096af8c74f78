/*
 * Shows a random word of praise with the next face in turn. It leaves the main UI alone, so
 * PlayBack of the base class ends at once.
 */
#include "game_screen/interstitial/game_inter_animation_v4.h"

#include "core/util/collection_extensions.h"
#include "puzzle/progress/game_constants.h"

namespace game_screen {
// The poses have to be saved before any emotion has moved the parts.
void GameInterAnimationV4::OnCreate() {
  for (const auto& animator : _emotionAnimatorsQueue) animator->SaveInitialState();
}

void GameInterAnimationV4::Compose(engine::Sequence& sequence) {
  for (const auto& animator : _emotionAnimatorsQueue) animator->Owner().SetActive(false);
  BaseEmotionAnimator& emotion = *_emotionAnimatorsQueue[_currentEmotionAnimatorIndex];
  // The index moves on when a play begins, so one that is broken off still counts as a turn. The
  // queue must not be empty.
  _currentEmotionAnimatorIndex = (_currentEmotionAnimatorIndex + 1) % _emotionAnimatorsQueue.size();
  // This has to come before CreateEmotionTween below, which takes the present pose as its start.
  emotion.RestoreInitialState();
  emotion.Owner().SetActive(true);

  const auto& praise = puzzle::LocalizationConstants::PossibleMessageTextKeys;
  _messageText->SetKey(praise[core::RandomIndex(praise.size())]);
  BadgeCanvasGroup().SetAlpha(0);
  Badge().SetScale(0);
  _particlesConfetti->SetActive(false);

  constexpr float Coming = 0.3f, ConfettiComes = 0.24f, Rest = 0.1f;
  sequence.Append(ScaleTo(Badge(), 1, Coming))
      .Join(FadeTo(BadgeCanvasGroup(), 1, Coming))
      .CallAt(ConfettiComes, [this] { _particlesConfetti->SetActive(true); })
      .Append(emotion.CreateEmotionTween())
      .Wait(Rest)
      .Append(ScaleTo(Badge(), 0, Coming))
      .Join(FadeTo(BadgeCanvasGroup(), 0, Coming))
      .Call([this] { _particlesConfetti->SetActive(false); });
}

}  // namespace game_screen

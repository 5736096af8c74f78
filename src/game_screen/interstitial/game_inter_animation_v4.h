#pragma once
#include "engine/ui/graphics/text.h"
#include "game_screen/interstitial/base_game_inter_animation.h"
#include "game_screen/interstitial/emotion_animators.h"

namespace game_screen {

// A word of praise and a face that is glad with the player, each time another one.
class GameInterAnimationV4 : public BaseGameInterAnimation {
 private:
  void OnCreate() override;
  void Compose(engine::Sequence& sequence) override;

  engine::Ref<engine::Text> _messageText;
  engine::Ref<engine::Node> _particlesConfetti;
  std::vector<engine::Ref<BaseEmotionAnimator>> _emotionAnimatorsQueue;
  std::size_t _currentEmotionAnimatorIndex = 0;  // the next one

 public:
  using Described = engine::Extends<BaseGameInterAnimation, &GameInterAnimationV4::_messageText,
                                    &GameInterAnimationV4::_particlesConfetti,
                                    &GameInterAnimationV4::_emotionAnimatorsQueue>;
};
inline const bool GameInterAnimationV4Known = engine::Know<GameInterAnimationV4>();

}  // namespace game_screen

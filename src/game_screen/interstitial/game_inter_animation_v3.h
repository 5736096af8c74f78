#pragma once
#include "engine/ui/graphics/text.h"
#include "game_screen/interstitial/base_game_inter_animation.h"

namespace game_screen {

// A badge slides in from the upper edge. Its loader turns three times while it counts 3, 2, 1.
class GameInterAnimationV3 : public BaseGameInterAnimation {
 private:
  void OnCreate() override { _badgeRectDefaultPosition = Badge().Position().Y; }
  void Compose(engine::Sequence& sequence) override;

  engine::Ref<engine::CanvasGroup> _background;
  engine::Ref<engine::Text> _timerText;
  engine::Ref<engine::Node> _loader;
  float _badgeRectDefaultPosition = 0;
  int _seconds = Seconds;

 public:
  using Described =
      engine::Extends<BaseGameInterAnimation, &GameInterAnimationV3::_background,
                      &GameInterAnimationV3::_timerText, &GameInterAnimationV3::_loader>;
};
inline const bool GameInterAnimationV3Known = engine::Know<GameInterAnimationV3>();

}  // namespace game_screen

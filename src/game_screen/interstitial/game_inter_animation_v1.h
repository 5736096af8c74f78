#pragma once
#include "engine/ui/graphics/text.h"
#include "game_screen/interstitial/base_game_inter_animation.h"
#include "ui/kit/rounded_progress_bar.h"

namespace game_screen {

// A badge over the darkened board, with a ring that runs out while it counts 3, 2, 1.
class GameInterAnimationV1 : public BaseGameInterAnimation {
 private:
  void Compose(engine::Sequence& sequence) override;
  void ShowTime(float left);

  engine::Ref<engine::CanvasGroup> _background, _progressBarCanvasGroup;
  engine::Ref<ui::RoundedProgressBar> _progressBar;
  std::vector<engine::Ref<engine::Node>> _progressBarCircles;  // seen once the ring is
  int _seconds = Seconds;

 public:
  using Described = engine::Extends<BaseGameInterAnimation, &GameInterAnimationV1::_background,
                                    &GameInterAnimationV1::_progressBarCanvasGroup,
                                    &GameInterAnimationV1::_progressBar,
                                    &GameInterAnimationV1::_progressBarCircles>;
};
inline const bool GameInterAnimationV1Known = engine::Know<GameInterAnimationV1>();

}  // namespace game_screen

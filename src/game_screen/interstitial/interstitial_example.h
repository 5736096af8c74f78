/*
 * Plays each advert transition without an advert, for viewing. A click sets up the animation of
 * the same index and plays it in; the end of the way in starts the way back at once, and the end
 * of that does nothing.
 */
#pragma once
#include "engine/ui/controls/button.h"
#include "game_screen/interstitial/i_game_inter_controller.h"

namespace game_screen {

// All ways to an advert and back, to look at: a button for each.
class InterstitialExample : public engine::Component {
 public:
  void OnStart() override {
    // Buttons and animations are paired by index. There must be at least as many animations as
    // buttons, since at() throws when one is lacking.
    for (std::size_t i = 0; i < _playButton.size(); ++i)
      _playButton[i]->Clicked.Add(this, [this, animation = _animation.at(i)] {
        // Set up at each click, so the centre of the board is measured where it stands then.
        animation->Setup({[animation] { animation->PlayBack(); }, [] {}}, *_canvasMainUi,
                         *_canvasGameArea, _gameArea->WorldBounds().Center());
        animation->Play();
      });
  }

 private:
  engine::Ref<engine::CanvasGroup> _canvasMainUi, _canvasGameArea;
  engine::Ref<engine::Node> _gameArea;
  std::vector<engine::Ref<IGameInterAnimation>> _animation;
  std::vector<engine::Ref<engine::Button>> _playButton;

 public:
  using Described =
      engine::Fields<&InterstitialExample::_canvasMainUi, &InterstitialExample::_canvasGameArea,
                     &InterstitialExample::_gameArea, &InterstitialExample::_animation,
                     &InterstitialExample::_playButton>;
};
inline const bool InterstitialExampleKnown = engine::Know<InterstitialExample>();

}  // namespace game_screen

#pragma once
#include "puzzle/contract/played_level.h"
#include "services/ads/i_rewarded_manager.h"

namespace game_screen {

class GameWindowController;

// Earns the player another hint when none is left. Meanwhile the level stands still. A hint that
// comes when the level has been left waits in the saved one.
class HintOffer : public engine::Trackable {
 public:
  explicit HintOffer(GameWindowController& window) : _window(window) {}
  void Begin();

 private:
  void OnState(services::RewardedState state, int count);
  void End();

  GameWindowController& _window;
  std::shared_ptr<puzzle::PlayedLevel> _level;  // null: nothing is offered
  bool _isAdShown = false, _isEarned = false;
};

}  // namespace game_screen

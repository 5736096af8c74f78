#pragma once
#include "engine/base/ref.h"

namespace game_screen {

class GameWindowController;

// Earns the player another hint when none is left. Meanwhile the level stands still. A hint that
// comes when the level has been left waits in the saved one.
class HintOffer : public engine::Trackable {
 public:
  explicit HintOffer(GameWindowController& window) : _window(window) {}
  void Begin();

 private:
  struct Offer;
  void End(bool isFree);

  GameWindowController& _window;
};

}  // namespace game_screen

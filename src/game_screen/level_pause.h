#pragma once
#include "engine/base/ref.h"

namespace game_screen {

class GameWindowController;

// What covers a level while its board stands still: the pause window, and the message that a full
// board is wrong.
class LevelPause : public engine::Trackable {
 public:
  // Where it is stored that the player has paused: the next start leads back to that.
  static constexpr const char* Key = "load_game_scene_pause";

  explicit LevelPause(GameWindowController& window) : _window(window) {}

  void Begin();    // the player asks for it
  void Restore();  // he had, when the program ended
  void Forget() { Store(false); }
  void ShowWrongSolution();

 private:
  void Open();
  void Store(bool isPaused);

  GameWindowController& _window;
};

}  // namespace game_screen

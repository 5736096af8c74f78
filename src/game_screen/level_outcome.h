#pragma once
#include "menus/contract/win_screen.h"
#include "puzzle/contract/played_level.h"

namespace game_screen {

class GameWindowController;

// How a level ends: hands a solved one to the win screen, and a lost one to whoever may offer a
// second chance.
class LevelOutcome : public engine::Trackable {
 public:
  explicit LevelOutcome(GameWindowController& window) : _window(window) {}

  void Win();
  void Lose();
  bool IsOver() const { return _isWon || _isLost; }

 private:
  void CompleteLevel();
  menus::WinScreenSettings Praise() const;
  void TakeLossBack(puzzle::PlayedLevel& lost);

  GameWindowController& _window;
  bool _isWon = false, _isLost = false;
};

}  // namespace game_screen

#pragma once
#include "engine/base/ref.h"

namespace game_screen {

class GameWindowController;

// What comes before the first move: the rules, for whoever has never seen them; else the goal of
// the level, or how many players win it. Then the clock starts.
class LevelStart : public engine::Trackable {
 public:
  explicit LevelStart(GameWindowController& window) : _window(window) {}

  void Begin();
  bool IsDone() const { return _isDone; }  // the level is in sight; keys count from now on

 private:
  void ShowRules();
  void OnCurtainUp();
  bool HasWord() const;
  void SayHowManyWin(float winRate);
  void ShowGoal(float winRate);

  GameWindowController& _window;
  bool _isDone = false;
};

}  // namespace game_screen

#pragma once
#include <functional>
#include <vector>

#include "game_screen/interstitial/i_game_inter_controller.h"
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {
class IBoardModel;
}

namespace game_screen {

class GameWindowController;

// An advert between two moves, with a way there and back. It comes when a number has all its
// places, or a cell is right, and never in the moment of a hint, a win or a loss.
class LevelInterruption : public engine::Trackable {
 public:
  explicit LevelInterruption(GameWindowController& window) : _window(window) {}

  void Follow(const puzzle::IBoardModel& model);
  void OnAfterCellChanged(const puzzle::CellChangedMeta& change);
  void OnCellIsRight();
  // What a full but wrong board has to say waits for the advert, if one comes.
  void BeforeWrongSolution(const puzzle::CellChangedMeta* change, std::function<void()> onDone);
  bool IsRunning() const { return _isRunning; }
  // The level has been left.
  void Release();

 private:
  using Trigger = GameInterTriggerType;

  bool HasNewNumber();
  bool IsReady(Trigger trigger) const;
  bool IsInPlay() const;
  void Begin(std::function<void()> onDone = {});
  void PlayIn();
  void End();

  GameWindowController& _window;
  std::vector<int> _usedNumbers;
  engine::Ref<IGameInterAnimation> _animation;
  std::function<void()> _onDone;
  bool _isRunning = false;
};

}  // namespace game_screen

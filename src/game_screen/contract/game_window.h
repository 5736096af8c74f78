#pragma once
#include <functional>
#include <string>

#include "engine/base/event.h"

namespace engine {
class Node;
}
namespace ui {
class ZoomablePan;
}
namespace puzzle {
class LevelControllerBase;
}
namespace board {
class IInputController;
class GameAreaInteractionProvider;
}  // namespace board

namespace game_screen {

// Why a move was refused. The names are sent as they are.
enum class InfoReason { Erase, Notes, Hint, Wrong_digit, Same_digit, Preinst_digit };

// What the board and its controls need of the window they are played in. Bound in the game scene.
class IGameWindow : public engine::Trackable {
 public:
  // The controls under the board.
  virtual board::IInputController& InputController() = 0;
  // Where touches on the board come from, and the area that it fills with its edge: a board of 351
  // units has an edge of 2, half of it outside, and so takes 353.
  virtual board::GameAreaInteractionProvider& GameAreaInteractionProvider() = 0;
  virtual engine::Node& GameArea() = 0;
  virtual engine::Node& RectTransform() = 0;  // the whole window
  // Pinching and moving of boards that are too large for a phone; null where there is none.
  virtual ui::ZoomablePan* ZoomablePan() = 0;

  engine::Event<bool> OnPause;  // true: the window pauses the board
  engine::Event<puzzle::LevelControllerBase&> LevelControllerUpdated;

  // A bubble beside a cell that says why nothing happened; `isConst` for a given one.
  virtual void ShowInfoMessage(int x, int y, bool isConst, engine::Node& cell,
                               InfoReason reason) = 0;
  // A bubble that tells of fast input; only one at a time can be shown.
  virtual void ShowFastModeTooltip() = 0;
  virtual bool CanShowTooltip() const = 0;
  // While the board fills cells by itself: keeps the player's hands off the window.
  virtual void UpdateAutocompleteInteractions() = 0;
  virtual void ShowAutocompleteStreak(int value, std::function<void()> onComplete) = 0;

  // Hints that explain the next step. Switched off in this edition: then a hint fills the selected
  // cell.
  virtual bool SmartHintAvailable() const = 0;
  virtual bool ActivateSmartHint() = 0;
  virtual std::string SmartHintActive() const { return "NONE"; }  // what it explains
};

}  // namespace game_screen

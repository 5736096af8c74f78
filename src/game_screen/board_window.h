/*
 * Joins the board's side of the game to the window's view, the current level and the smart hints.
 * Most calls are passed straight on to the view, which has to be set first because the accessors
 * use it unchecked. A change of level, of automatic filling or of the smart hint goes out as an
 * event to those who listen.
 */
#pragma once
#include "game_screen/contract/game_window.h"
#include "game_screen/game_window_view.h"
#include "game_screen/smart_hint/smart_hint_controller.h"
#include "puzzle/session/level_controller.h"

namespace game_screen {

// The game window as the board and its controls know it.
class BoardWindow : public IGameWindow {
 public:
  BoardWindow(board::IInputController& inputController, SmartHintController& smartHint)
      : _inputController(inputController), _smartHint(smartHint) {}

  void SetView(GameWindowView& view) { _view = &view; }
  // The level that is played from now on.
  void SetLevelController(puzzle::LevelControllerBase& levelController) {
    // Stored before the event is raised, so that a handler that calls back into the window already
    // meets the new level.
    _levelController = &levelController;
    LevelControllerUpdated.Raise(levelController);
  }

  board::IInputController& InputController() override { return _inputController; }
  board::GameAreaInteractionProvider& GameAreaInteractionProvider() override {
    return _view->GameAreaInteractionProvider();
  }
  engine::Node& GameArea() override { return _view->LevelGui().GameArea(); }
  engine::Node& RectTransform() override { return _view->Owner(); }
  ui::ZoomablePan* ZoomablePan() override { return _view->LevelGui().ZoomablePan(); }

  void ShowInfoMessage(int x, int y, bool isConst, engine::Node& cell, InfoReason reason) override;

  void ShowFastModeTooltip() override;
  bool CanShowTooltip() const override { return !_view->TooltipManager().AnyTooltipShowed(); }

  // The event carries no state: listeners must find out for themselves whether filling has begun
  // or ended.
  void UpdateAutocompleteInteractions() override { FillingChanged.Raise(); }
  engine::Event<> FillingChanged;  // the board begins to fill cells by itself, or has done so
  void ShowAutocompleteStreak(int value, std::function<void()> onComplete) override;

  bool SmartHintAvailable() const override { return _smartHint.IsAvailable(); }
  bool ActivateSmartHint() override;
  std::string SmartHintActive() const override { return engine::EnumName(_smartHint.ActiveType()); }
  engine::Event<> SmartHintShown;

 private:
  // Both controllers are plain references and must outlive the window, while view and level start
  // out null and can be replaced.
  board::IInputController& _inputController;
  SmartHintController& _smartHint;
  engine::Ref<GameWindowView> _view;
  engine::Ref<puzzle::LevelControllerBase> _levelController;
};

}  // namespace game_screen

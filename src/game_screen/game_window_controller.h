#pragma once
#include "board/input/input_controller.h"
#include "game_screen/board_window.h"
#include "game_screen/game_window_settings.h"
#include "game_screen/hint_offer.h"
#include "game_screen/interstitial/level_interruption.h"
#include "game_screen/level_freezer.h"
#include "game_screen/level_outcome.h"
#include "game_screen/level_pause.h"
#include "game_screen/level_start.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/session/cross_scene_data.h"
#include "ui/windows/abstract_window_controller.h"

namespace game_screen {

// The window that a level is played in. It has the game manager bring the level's board, joins it
// with the controls and the status bar, and rules when the player has his hands on it. What may
// happen to a level, from its start to its end, are stories with a class each, beside this one.
class GameWindowController : public ui::AbstractWindowController<GameWindowView>,
                             public ui::IOpen<GameWindowSettings> {
 public:
  GameWindowController();

  std::string ScreenId() const override { return puzzle::WindowsId::GameWindow; }
  void Open(GameWindowSettings settings) override;

  // For the stories ------------------------------------------------------------------------------
  // Null before the level is there, and once it has been left.
  puzzle::LevelControllerBase* LevelController() const { return _levelController.Get(); }
  const GameWindowSettings& Settings() const { return _settings; }
  GameWindowView& View() const { return *_view; }
  ui::IWindowsManager& Windows() const { return *_manager; }
  board::InputController& InputController() { return _inputController; }
  board::InGameBarModel& InGameBar() { return _inGameBar.Model(); }
  engine::Rect BoardPlace() const;  // where its cells are on the canvas

  // Something takes the level out of the player's hands, until it gives it back. The clock stands.
  void Interrupt();
  void GoOn();
  void SetBoardPaused(bool isPaused);
  void BeginPlay();  // the clock runs from now on
  void ShowBanner();
  void CloseBoard();
  bool IsLevelOver() const { return _outcome.IsOver(); }
  bool PlayGameInterAnimation() const { return _interruption.IsRunning(); }

 protected:
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnUnload() override;

 private:
  void Initialize(puzzle::LevelControllerBase& levelController);
  void Uninitialize();
  void SetupInGameBar();
  std::string TitleKey() const;
  void ReportStart();

  void OnResolved() { _outcome.Win(); }
  void OnFailed() { _outcome.Lose(); }
  void OnWrongSolution(const puzzle::CellChangedMeta* change);
  void OnHintPressed(bool areHintsAvailable);
  void OnTimerTick(float time) { InGameBar().PlayTime = time; }
  void OnAfterCellChanged(puzzle::CellChangedMeta& change);
  void OnAfterCellStateChanged(puzzle::CellChangedMeta& change, puzzle::CellState state);
  void OnLocalSettingsChanged(puzzle::SettingsItemType item);
  void OnLevelGuiChanged();
  void OnFillingChanged();
  void OnSmartHintShown();
  void OnSmartHintClosed();
  void OnLoadMenu();

  void OnEscape();
  void OnBackPressed();
  void OnThemePressed();
  void OnSettingsPressed();

  void AdaptBanner();
  void HideBanner();

  puzzle::IBoardModel& Model() const { return _levelController->Model(); }
  puzzle::GameType GameType() const { return ToGameType(_settings.LevelMetaInfo.get()); }

  services::IAdsSudokuManager* _adsManager;
  puzzle::CrossSceneData* _crossSceneData;

  board::InputController _inputController;
  board::InGameBarController _inGameBar;
  SmartHintController _smartHint;
  BoardWindow _boardWindow{_inputController, _smartHint};
  LevelFreezer _freezer;

  LevelStart _start{*this};
  LevelPause _pause{*this};
  HintOffer _hintOffer{*this};
  LevelInterruption _interruption{*this};
  LevelOutcome _outcome{*this};

  GameWindowSettings _settings;
  engine::Ref<puzzle::LevelControllerBase> _levelController;
  bool _isInterrupted = false;
  bool _keepsBanner = false;
  bool _bannerIsShowing = false;
};

}  // namespace game_screen

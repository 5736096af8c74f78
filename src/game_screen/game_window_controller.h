#pragma once
#include "board/input/input_controller.h"
#include "game_screen/board_window.h"
#include "game_screen/game_window_settings.h"
#include "game_screen/level_freezer.h"
#include "puzzle/progress/game_constants.h"
#include "puzzle/session/cross_scene_data.h"
#include "ui/windows/abstract_window_controller.h"

namespace game_screen {

// The window that a level is played in. It has the game manager bring the level's board, joins it
// with the controls and the status bar, and rules when play begins, stands still and ends.
class GameWindowController : public ui::AbstractWindowController<GameWindowView>,
                             public ui::IOpen<GameWindowSettings> {
 public:
  // Where it is stored that the player has paused.
  static constexpr const char* PauseKey = "load_game_scene_pause";

  GameWindowController();

  std::string ScreenId() const override { return puzzle::WindowsId::GameWindow; }
  void Open(GameWindowSettings settings) override;

 protected:
  void OnSubscribe() override;
  void OnUnsubscribe() override;
  void OnUnload() override;

 private:
  // A level begins and ends.
  void Initialize(puzzle::LevelControllerBase& levelController);
  void Uninitialize();
  void SetupInGameBar();
  void ReportStart();
  void OnFadeEnded();
  void OnResolved();
  void OnFailed();
  void OnSecondChance();
  void CloseBoard();

  // It is played.
  void OnHintPressed(bool areHintsAvailable);
  void OnTimerTick(float time) { _inGameBar.Model().PlayTime = time; }
  void OnAfterCellChanged(puzzle::CellChangedMeta& change);
  void OnLocalSettingsChanged(puzzle::SettingsItemType item);
  void OnLevelGuiChanged();

  // It stands still.
  void OnPausePressed();
  void SetBoardPaused(bool isPaused);
  void StorePaused(bool isPaused);
  void OnLoadMenu() { StorePaused(false); }

  void OnEscape();
  void OnBackPressed();
  void OnThemePressed();
  void OnSettingsPressed();

  void AdaptBanner();
  void ShowBanner();
  void HideBanner();

  puzzle::IBoardModel& Model() const { return _levelController->Model(); }
  puzzle::GameType GameType() const { return ToGameType(_settings.LevelMetaInfo.get()); }

  services::IAdsSudokuManager* _adsManager;
  puzzle::CrossSceneData* _crossSceneData;

  board::InputController _inputController;
  board::InGameBarController _inGameBar;
  BoardWindow _boardWindow{_inputController};
  LevelFreezer _freezer;

  GameWindowSettings _settings;
  engine::Ref<puzzle::LevelControllerBase> _levelController;
  bool _wonGame = false;
  bool _lostGame = false;
  bool _isEscButtonActive = false;  // not before play begins
  bool _bannerIsShowing = false;
};

}  // namespace game_screen

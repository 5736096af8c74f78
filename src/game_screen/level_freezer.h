#pragma once
#include "puzzle/model/board_model.h"
#include "services/ads/i_ads_sudoku_manager.h"
#include "ui/windows/i_windows_manager.h"

namespace game_screen {

// Lets a level's clock stand still while the player has something else before him: another window
// of the game, an advert, another program.
class LevelFreezer : public engine::Trackable {
 public:
  // Follows a level from now on; `window` is the one that it is played in.
  void Follow(puzzle::IBoardModel& model, ui::IWindowsManager& windows,
              const ui::IWindowController& window);
  void Release();
  // The level is out of the player's hands. That may last longer than the advert it is for.
  void SetInterrupted(bool isInterrupted);

 private:
  void Set(puzzle::TimerFreezeFactors factor, bool isFrozen);
  void OnOpenWindow(ui::IWindowController* opened);
  void OnInterstitialStateChanged(services::AdState state);
  void OnFocusChanged(bool hasFocus);

  engine::Ref<puzzle::IBoardModel> _model;
  engine::Ref<ui::IWindowsManager> _windows;
  const ui::IWindowController* _window = nullptr;
  bool _isInterrupted = false;
};

}  // namespace game_screen

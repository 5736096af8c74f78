#pragma once
#include "core/storage/data_provider.h"
#include "game_screen/contract/game_window.h"
#include "puzzle/session/level_controller.h"
#include "services/config/config_controller.h"

namespace game_screen {

// Tells the player of fast input, as long as he does not know it: when he taps several cells in a
// row that hold their right digit, since he looks for a number then. At most once in 24 hours, and
// three times in all. One for each game scene.
class FastModeTooltipManager : public engine::Trackable {
 public:
  // What it keeps.
  static constexpr const char* ShowKey = "fast_mode_tooltip_show";    // when it was shown last
  static constexpr const char* CountKey = "fast_mode_tooltip_count";  // how often; 3: never again
  static constexpr const char* TapsKey = "fast_mode_tooltip_tap_sequence";
  static constexpr const char* LevelKey = "fast_mode_tooltip_sequence_level";

  FastModeTooltipManager(core::IDataProvider& dataProvider,
                         const services::IConfigController& configController);
  // Before the window has its first level.
  void SetGameWindow(IGameWindow& gameWindow);

 private:
  void OnLevelControllerUpdated(puzzle::LevelControllerBase& levelController);
  void OnCellClick(int x, int y);
  void OnFastModePressed(std::optional<bool> isOn);
  bool TryShowTooltip();
  bool AllowSendEventNow() const;
  void SetTapSequence(int taps);
  void Dispose();

  core::IDataProvider& _dataProvider;
  const int _maxCorrectTaps;
  engine::Ref<IGameWindow> _gameWindow;
  engine::Ref<puzzle::LevelControllerBase> _levelController;  // while taps are counted
  int _tapSequence = 0;
};

}  // namespace game_screen

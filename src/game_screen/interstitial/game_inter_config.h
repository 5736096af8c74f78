#pragma once
#include <string>

#include "engine/base/fields.h"
#include "game_screen/interstitial/i_game_inter_controller.h"
#include "services/config/config_controller.h"

namespace game_screen {

// When an advert may interrupt a level, by the names of the remote configuration. Times are seconds
// since the last advert, or since the level was opened.
struct GameInterConfig {
  int enabled = 1;
  float time_out_easy = 72000;  // practically never
  float time_out_medium = 180;
  float time_out_hard = 360;
  float time_out_expert = 420;
  float time_out_evil = 420;
  std::string trigger = "numbers";  // "numbers", "cells", or both in one text
  int win_threshold = 1;            // so many levels the player has won before the first one
  // So many cells must still be open.
  int cells_limit_easy = 5;
  int cells_limit_medium = 5;
  int cells_limit_hard = 5;
  int cells_limit_expert = 5;
  int cells_limit_evil = 5;

  // Sound values of the configuration, or those above.
  static GameInterConfig Read(const services::IConfigController& config);

  bool IsConfigValid() const;
  bool HasTrigger(GameInterTriggerType type) const;
  // Below 0: never.
  float GetDelay(puzzle::LevelDifficulty difficulty) const;
  int GetCellsLimit(puzzle::LevelDifficulty difficulty) const;

  using Described =
      engine::Fields<&GameInterConfig::enabled, &GameInterConfig::time_out_easy,
                     &GameInterConfig::time_out_medium, &GameInterConfig::time_out_hard,
                     &GameInterConfig::time_out_expert, &GameInterConfig::time_out_evil,
                     &GameInterConfig::trigger, &GameInterConfig::win_threshold,
                     &GameInterConfig::cells_limit_easy, &GameInterConfig::cells_limit_medium,
                     &GameInterConfig::cells_limit_hard, &GameInterConfig::cells_limit_expert,
                     &GameInterConfig::cells_limit_evil>;
};

// Keeps the record as the configuration has it now.
class GameInterConfigProvider : public engine::Trackable {
 public:
  explicit GameInterConfigProvider(services::IConfigController& config)
      : _configController(config) {
    config.ConfigUpdated.Add<&GameInterConfigProvider::Update>(this);
    Update();
  }

  const GameInterConfig& Config() const { return _config; }
  bool IsTriggerEnabled(GameInterTriggerType type) const {
    return _config.enabled == 1 && _config.HasTrigger(type);
  }

 private:
  void Update() { _config = GameInterConfig::Read(_configController); }

  services::IConfigController& _configController;
  GameInterConfig _config;
};

}  // namespace game_screen

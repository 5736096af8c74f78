#include "game_screen/interstitial/game_inter_config.h"

#include <algorithm>

#include "core/util/text_extensions.h"
#include "puzzle/analytics/error_handler.h"

namespace game_screen {

using puzzle::LevelDifficulty;

GameInterConfig GameInterConfig::Read(const services::IConfigController& config) {
  const auto read = config.GetConfigValue("gameinter", GameInterConfig());
  if (read.IsConfigValid()) return read;
  puzzle::ErrorHandler::Send({.ObjectName = "gameinter"});
  return {};
}

bool GameInterConfig::IsConfigValid() const {
  const auto isCount = [](auto value) { return value >= 0; };
  return (enabled == 0 || enabled == 1) && win_threshold >= 0 &&
         std::ranges::all_of(std::array{time_out_easy, time_out_medium, time_out_hard,
                                        time_out_expert, time_out_evil},
                             isCount) &&
         std::ranges::all_of(std::array{cells_limit_easy, cells_limit_medium, cells_limit_hard,
                                        cells_limit_expert, cells_limit_evil},
                             isCount);
}

bool GameInterConfig::HasTrigger(GameInterTriggerType type) const {
  return trigger.find(core::ToLower(engine::EnumName(type))) != std::string::npos;
}

float GameInterConfig::GetDelay(LevelDifficulty difficulty) const {
  switch (difficulty) {
    case LevelDifficulty::Easy:
      return time_out_easy;
    case LevelDifficulty::Medium:
      return time_out_medium;
    case LevelDifficulty::Hard:
      return time_out_hard;
    case LevelDifficulty::Expert:
      return time_out_expert;
    case LevelDifficulty::Evil:
      return time_out_evil;
    default:
      return -1;
  }
}

int GameInterConfig::GetCellsLimit(LevelDifficulty difficulty) const {
  switch (difficulty) {
    case LevelDifficulty::Easy:
      return cells_limit_easy;
    case LevelDifficulty::Medium:
      return cells_limit_medium;
    case LevelDifficulty::Hard:
      return cells_limit_hard;
    case LevelDifficulty::Expert:
      return cells_limit_expert;
    case LevelDifficulty::Evil:
      return cells_limit_evil;
    default:
      return -1;
  }
}

}  // namespace game_screen

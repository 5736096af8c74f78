/*
 * Reads the remote record that says when an advert may interrupt a level, and answers questions
 * about it by difficulty and trigger. A record that fails the check is reported and replaced as a
 * whole by the defaults.
 */
#include "game_screen/interstitial/game_inter_config.h"

#include <algorithm>

#include "core/util/text_extensions.h"
#include "puzzle/analytics/error_handler.h"

namespace game_screen {

using puzzle::LevelDifficulty;

namespace {

template <class Value>
Value Choose(LevelDifficulty difficulty, Value easy, Value medium, Value hard, Value expert,
             Value evil) {
  switch (difficulty) {
    case LevelDifficulty::Easy:
      return easy;
    case LevelDifficulty::Medium:
      return medium;
    case LevelDifficulty::Hard:
      return hard;
    case LevelDifficulty::Expert:
      return expert;
    case LevelDifficulty::Evil:
      return evil;
    default:
      // A difficulty without a setting gets -1, which the controller takes as never.
      return -1;
  }
}

}  // namespace

GameInterConfig GameInterConfig::Read(const services::IConfigController& config) {
  const auto read = config.GetConfigValue("gameinter", GameInterConfig());
  if (read.IsConfigValid()) return read;
  puzzle::ErrorHandler::Send({.ObjectName = "gameinter"});
  return {};
}

bool GameInterConfig::IsConfigValid() const {
  // One negative number is enough to discard the entire record, the good values included. Zero is
  // allowed: no wait, or no limit on cells. The trigger text is not checked.
  return (enabled == 0 || enabled == 1) && win_threshold >= 0 &&
         std::min({time_out_easy, time_out_medium, time_out_hard, time_out_expert,
                   time_out_evil}) >= 0 &&
         std::min({cells_limit_easy, cells_limit_medium, cells_limit_hard, cells_limit_expert,
                   cells_limit_evil}) >= 0;
}

bool GameInterConfig::HasTrigger(GameInterTriggerType type) const {
  // Looks for the lower-case name anywhere in the text, so the separator does not matter, but
  // capitals in the configuration would not match.
  return trigger.find(core::ToLower(engine::EnumName(type))) != std::string::npos;
}

float GameInterConfig::GetDelay(LevelDifficulty difficulty) const {
  return Choose(difficulty, time_out_easy, time_out_medium, time_out_hard, time_out_expert,
                time_out_evil);
}

int GameInterConfig::GetCellsLimit(LevelDifficulty difficulty) const {
  return Choose(difficulty, cells_limit_easy, cells_limit_medium, cells_limit_hard,
                cells_limit_expert, cells_limit_evil);
}

}  // namespace game_screen

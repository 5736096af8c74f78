/*
 * Reads the score tuning from its JSON file and picks the entry for a mode, a difficulty and a
 * version. A file that can't be read ends in an exception, while an unknown version is reported
 * and answered with entry 0.
 */
#include "puzzle/model/score_settings.h"

#include <stdexcept>

#include "engine/scene/settings.h"
#include "puzzle/analytics/error_handler.h"

namespace puzzle {

std::unique_ptr<ScoreHandlersSettings> ScoreHandlersSettings::Load() {
  auto settings = std::make_unique<ScoreHandlersSettings>();
  if (!engine::LoadSettings("settings/score_settings.json", settings.get(),
                            engine::TypeOf<ScoreHandlersSettings>()))
    throw std::runtime_error("the game's own score settings can't be read");
  return settings;
}

// The reference points into this object's own map and must not outlive it; ScoreHandler keeps a
// copy.
const ModeSettings& ScoreHandlersSettings::Get(GameMode mode, LevelDifficulty difficulty,
                                               int version) const {
  const auto& versions = _modes.At(mode).At(difficulty);
  if (const ModeSettings* settings = versions.Find(version)) return *settings;
  ErrorHandler::Send(
      {ModuleType::game, SourceType::config, ReasonType::no_data, "score_balance_version"});
  return versions.At(0);
}

}  // namespace puzzle

#pragma once
#include <string>
#include <string_view>

#include "puzzle/contract/puzzle_types.h"
#include "ui/localization/localization_controller.h"

namespace ui {

// What the screens ask of the languages besides plain texts.
struct LocalizationExtension {
  // The text of a key as it is shown. Placeholders stand in it as in the table, for core::Format.
  static std::string GetLocalization(const LocalizationController& controller,
                                     std::string_view key);
  // The same where the texts of a kind of module go before the game's own.
  static std::string GetLocalization(const LocalizationController& controller,
                                     std::string_view key, std::string_view type);

  static std::string ToLocalizationKeyMenu(puzzle::LevelDifficulty difficulty);
  static std::string ToLocalizationKeyWinScreen(puzzle::LevelDifficulty difficulty);

  static std::string GetWinScreenLocalizedDifficulty(const LocalizationController& controller,
                                                     puzzle::LevelDifficulty difficulty);
  static std::string GetTrendLocalizedDifficulty(const LocalizationController& controller,
                                                 puzzle::LevelDifficulty difficulty);
  static std::string GetResetStatisticDescription(const LocalizationController& controller,
                                                  puzzle::LevelDifficulty difficulty);

  // A value of 0 or more with two digits behind the separator; what comes after them is cut off.
  static std::string GetFloatLocalization(const LocalizationController& controller, double value);

  // A day of the Islamic calendar, in Arabic, for players who count by it. Empty for all others.
  static std::string GetHijriDate(const LocalizationController& controller,
                                  const engine::DateTime& day);
};

}  // namespace ui

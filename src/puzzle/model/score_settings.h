#pragma once
#include "puzzle/contract/puzzle_types.h"

namespace puzzle {

// How points are given in one difficulty.
struct ModeSettings {
  int MaxBasePoints = 0;         // for a cell filled at once, and for one filled by a hint
  int MinBasePoints = 0;         // never less than these
  int BPDecreasementPeriod = 0;  // every so many seconds ...
  int BPDecreasementValue = 0;   // ... a cell is worth this much less

  using Described =
      engine::Fields<&ModeSettings::MaxBasePoints, &ModeSettings::MinBasePoints,
                     &ModeSettings::BPDecreasementPeriod, &ModeSettings::BPDecreasementValue>;
};

// The tuning for every mode, difficulty and edition of it: "settings/score_settings.json".
class ScoreHandlersSettings {
 public:
  static std::unique_ptr<ScoreHandlersSettings> Load();

  // A missing mode or difficulty is an error; for a missing edition the first one stands in, which
  // is reported.
  const ModeSettings& Get(GameMode mode, LevelDifficulty difficulty, int version) const;

 private:
  engine::OrderedMap<GameMode,
                     engine::OrderedMap<LevelDifficulty, engine::OrderedMap<int, ModeSettings>>>
      _modes;

 public:
  using Described = engine::Fields<&ScoreHandlersSettings::_modes>;
};

}  // namespace puzzle

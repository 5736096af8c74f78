#pragma once
#include <string>

#include "core/util/rx_property.h"
#include "engine/base/date_time.h"
#include "puzzle/contract/puzzle_types.h"

namespace board {

// What the status bar shows of a level. The game window writes it.
struct InGameBarModel {
  core::RxProperty<bool> DateEnabled, DifficultyEnabled, ScoreEnabled, MistakesEnabled,
      TimerEnabled;
  core::RxProperty<engine::DateTime> Date;
  core::RxProperty<puzzle::LevelDifficulty> Difficulty;
  core::RxProperty<int> Score;
  core::RxProperty<int> MaxMistakes;
  core::RxProperty<int> Mistakes;
  core::RxProperty<float> PlayTime;  // seconds
  core::RxProperty<bool> Paused;
  core::RxProperty<std::string> TitleKey;   // of what the level belongs to; most have none
  core::RxProperty<int> Streak;             // games won in a row; one is none
  core::RxProperty<std::string> DebugInfo;  // for developers; players see none
};

}  // namespace board

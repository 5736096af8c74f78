#pragma once
#include "engine/base/date_time.h"
#include "puzzle/contract/level_meta_info.h"

namespace daily_challenge {

// Where the player pressed "play".
enum class PlayClickSource { action_sheet, banner, calendar, win_screen, lose_screen };

// The level of a day.
struct DcLevelInfo : puzzle::ILevelMetaInfo {
  engine::DateTime Date;
  float ProgressOnStart = 0;  // 0 to 1
  PlayClickSource Source = PlayClickSource::action_sheet;

  puzzle::GameType GameType() const override { return puzzle::GameType::DailyChallenge; }
};

}  // namespace daily_challenge

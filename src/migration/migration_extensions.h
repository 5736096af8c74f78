#pragma once
#include "daily_challenge/progress/daily_challenge_data_controller.h"
#include "puzzle/model/level_data.h"

namespace migration {

// Fills the calendar's record with the days of an earlier edition.
struct MigrationExtensions {
  using CommonData = daily_challenge::DailyChallengeCommonData;

  // The month of a day; made when there is none.
  static daily_challenge::DailyChallengeMonthData& GetOrAddMonthData(CommonData& data,
                                                                     const engine::DateTime& day);
  static void FillDcFromLevelProgress(CommonData& data, const engine::DateTime& day,
                                      float progress);  // 1: solved
  // A level that was begun, as the calendar counts it. It is never quite at its start.
  static void FillDcFromLevelData(CommonData& data, const engine::DateTime& day,
                                  const puzzle::LevelConfig& level, const puzzle::LevelData& board);
};

}  // namespace migration

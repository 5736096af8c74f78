/*
 * Writes how far a player got on a day into the daily challenge data. A board is compared with its
 * puzzle and becomes a share from 0.001 to 1, which is then put into its month; a share that is
 * known already can be stored directly.
 */
#include "migration/migration_extensions.h"

#include <algorithm>
#include <stdexcept>

#include "daily_challenge/progress/daily_challenge_utils.h"

namespace migration {

using Utils = daily_challenge::DailyChallengeUtils;

// A new month gets a zero for each of its days; one that is there keeps its values.
daily_challenge::DailyChallengeMonthData& MigrationExtensions::GetOrAddMonthData(
    CommonData& data, const engine::DateTime& day) {
  auto& month = data.Months[Utils::ToDateStringBackend(day)];
  month._days.resize(static_cast<std::size_t>(Utils::DaysInMonth(day)));
  return month;
}

void MigrationExtensions::FillDcFromLevelProgress(CommonData& data, const engine::DateTime& day,
                                                  float progress) {
  GetOrAddMonthData(data, day)._days[static_cast<std::size_t>(day.Day() - 1)] = progress;
}

void MigrationExtensions::FillDcFromLevelData(CommonData& data, const engine::DateTime& day,
                                              const puzzle::LevelConfig& level,
                                              const puzzle::LevelData& board) {
  // A board with nothing right still counts as begun, unlike a day that holds 0.
  constexpr float Least = 0.001f;
  // It throws before a month is added, so the data stays unchanged.
  if (!puzzle::IsSound(level) || board.Cells.size() != level.CellsData.size())
    throw std::runtime_error("a saved day makes no sense");
  int correct = 0;
  for (std::size_t i = 0; i < board.Cells.size(); ++i) {
    const int answer = level.CellsData[i];
    // A locked cell holds the answer plus MaxNumber: on a board of nine, 6 and 15 are both a right
    // 6.
    correct += board.Cells[i] == answer || board.Cells[i] == answer + level.MaxNumber;
  }
  FillDcFromLevelProgress(
      data, day,
      std::clamp(static_cast<float>(correct) / static_cast<float>(level.CellCount()), Least, 1.0f));
}

}  // namespace migration

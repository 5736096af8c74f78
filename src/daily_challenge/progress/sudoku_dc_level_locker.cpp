#include "daily_challenge/progress/sudoku_dc_level_locker.h"

#include <algorithm>

#include "engine/base/log.h"

namespace daily_challenge {
namespace {

constexpr const char* SaveKey = "SudokuDcDifficultyLocker";

// Of no time zone: the player may be in another one tomorrow.
std::string DayKey(const engine::DateTime& date) {
  return engine::DateTime{date.Date().Ticks}.ToText();
}

}  // namespace

SudokuDcLevelLocker::SudokuDcLevelLocker(core::IDataProvider& dataProvider,
                                         puzzle::ILevelProvider& levelProvider)
    : _dataProvider(dataProvider), _levelProvider(levelProvider) {
  // Older days have the offset of their time zone behind them.
  for (const auto& [day, level] : dataProvider.GetValue<Levels>(SaveKey))
    _lockedLevelInfo.emplace(day.substr(0, DayKey({}).size()), level);
}

std::unique_ptr<puzzle::LevelConfig> SudokuDcLevelLocker::TryGetLockedLevel(
    const engine::DateTime& date) const {
  const auto found = _lockedLevelInfo.find(DayKey(date));
  if (found == _lockedLevelInfo.end()) return nullptr;
  const DcLockedLevelInfo& level = found->second;
  std::unique_ptr<puzzle::LevelConfig> config;
  engine::Guard("finding the level of a day", [&] {
    config = _levelProvider.TryGetLevelData(level.Mode,
                                            {.Id = level.Id, .Difficulty = level.Difficulty});
  });
  return config;
}

bool SudokuDcLevelLocker::MayBeLevelOf(const engine::DateTime& date, puzzle::GameMode mode,
                                       puzzle::LevelDifficulty difficulty, int id) const {
  const auto isIt = [&](const auto& day) {
    const DcLockedLevelInfo& level = day.second;
    return level.Mode == mode && level.Difficulty == difficulty && level.Id == id;
  };
  const auto found = _lockedLevelInfo.find(DayKey(date));
  return found != _lockedLevelInfo.end() ? isIt(*found)
                                         : std::ranges::none_of(_lockedLevelInfo, isIt);
}

void SudokuDcLevelLocker::LockLevel(const engine::DateTime& date,
                                    const puzzle::LevelConfig& level) {
  _lockedLevelInfo[DayKey(date)] = {level.Mode, level.Difficulty, level.LevelId};
  _dataProvider.SetValue(SaveKey, _lockedLevelInfo);
}

}  // namespace daily_challenge

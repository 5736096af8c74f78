/*
 * Files each locked level under its calendar day, so that a day finds its level again at another
 * hour or in another time zone. The constructor brings saved keys into that form, and lookups and
 * locks turn their date into the same key before the base class sees it. SetMigrated needs no
 * locker and works on the saved map itself.
 */
#include "daily_challenge/progress/sudoku_dc_level_locker.h"

#include <algorithm>

namespace daily_challenge {
namespace {

constexpr const char* SaveKey = "SudokuDcDifficultyLocker";

// Of no time zone: the player may be in another one tomorrow.
std::string DayKey(const engine::DateTime& date) {
  // Date() drops the hour and the bare ticks drop the kind, so 14:00 local time and midnight of
  // one day share a key.
  return engine::DateTime{date.Date().Ticks}.ToText();
}

}  // namespace

// Cuts each key to the length of a fresh one: "2026-05-17T00:00:00+13:00" loses its "+13:00". If
// two keys become the same, emplace keeps the first.
SudokuDcLevelLocker::SudokuDcLevelLocker(core::IDataProvider& dataProvider,
                                         puzzle::ILevelProvider& levelProvider)
    : LevelLocker(dataProvider, levelProvider, SaveKey) {
  // Older days have the offset of their time zone behind them.
  for (const auto& [day, level] : std::exchange(_levels, {}))
    _levels.emplace(day.substr(0, DayKey({}).size()), level);
}

std::unique_ptr<puzzle::LevelConfig> SudokuDcLevelLocker::TryGetLockedLevel(
    const engine::DateTime& date) const {
  return LevelLocker::TryGetLockedLevel(DayKey(date));
}

bool SudokuDcLevelLocker::MayBeLevelOf(const engine::DateTime& date, puzzle::GameMode mode,
                                       puzzle::LevelDifficulty difficulty, int id) const {
  const auto isIt = [&](const auto& day) {
    const LockedLevelInfo& level = day.second;
    return level.Mode == mode && level.Difficulty == difficulty && level.Id == id;
  };
  // A day with a level is compared with that one alone. For a day without, a level is ruled out
  // once another day holds it.
  const auto found = _levels.find(DayKey(date));
  return found != _levels.end() ? isIt(*found) : std::ranges::none_of(_levels, isIt);
}

void SudokuDcLevelLocker::LockLevel(const engine::DateTime& date,
                                    const puzzle::LevelConfig& level) {
  LevelLocker::LockLevel(DayKey(date), level);
}

void SudokuDcLevelLocker::SetMigrated(core::IDataProvider& dataProvider,
                                      const std::map<engine::DateTime, DcLockedLevelInfo>& levels) {
  std::map<std::string, DcLockedLevelInfo> all;
  dataProvider.Read(SaveKey, all);
  for (const auto& [date, level] : levels) all.emplace(DayKey(date), level);
  dataProvider.SetValue(SaveKey, all);
}

}  // namespace daily_challenge

/*
 * Holds the player's progress in one record in memory and moves it as a whole to and from a file.
 * The setters change memory only, so a change lasts only once SaveData has run. ReadData belongs
 * before the first SaveData, or the defaults replace what was stored. A level is recognised by the
 * number from IdOf together with its difficulty.
 */
#include "puzzle/progress/diff_progress_storage.h"

#include "puzzle/contract/level_meta_info.h"
#include "puzzle/progress/data_path_provider.h"

namespace puzzle {
namespace {

using Container = core::GeneratedContainer<DiffProgressData>;

std::filesystem::path File() { return SaveDataPathProvider().GetFilePath("dp.dat"); }

std::int16_t Key(LevelDifficulty difficulty) { return static_cast<std::int16_t>(difficulty); }

int ValueOf(const std::map<std::int16_t, std::int32_t>& values, LevelDifficulty difficulty) {
  const auto entry = values.find(Key(difficulty));
  return entry == values.end() ? 0 : entry->second;
}

// Levels of different boards have the same numbers.
std::int32_t IdOf(const LevelConfig& level) {
  constexpr int MostLevels = 100000;
  const bool isUsual = level.Mode == GameModeHelper::CurrentGameMode;
  // Level 7 of a mode numbered 2 that is not the current one becomes 7 + 100000 * 3 = 300007. The
  // + 1 shifts mode 0 too. Level ids must stay below 100000, or two modes could share a number.
  return level.LevelId + (isUsual ? 0 : MostLevels * (static_cast<int>(level.Mode) + 1));
}

}  // namespace

void DiffProgressStorage::ReadData() {
  // Cleared first, so that a failed read can't leave earlier progress behind.
  _data = {};
  if (const auto bytes = engine::ReadBytes(File()))
    if (auto data = Container::DeserializeContainerSafe(*bytes)) _data = std::move(*data);
}

void DiffProgressStorage::SaveData() const {
  engine::WriteWhole(File(), Container::SerializeContainer(_data));
}

bool DiffProgressStorage::IsLastResolvedLevel(const LevelConfig& level) const {
  return _data.LastResolvedLevel.Id == IdOf(level) &&
         _data.LastResolvedLevel.Difficulty == Key(level.Difficulty);
}
int DiffProgressStorage::GetLevelStars(const LevelConfig& level) const {
  return IsLastResolvedLevel(level) ? _data.LastResolvedLevel.Stars : 0;
}
void DiffProgressStorage::SetLevelStars(const LevelConfig& level, int stars) {
  _data.LastResolvedLevel.Id = IdOf(level);
  _data.LastResolvedLevel.Difficulty = Key(level.Difficulty);
  // Kept in one byte, so only 0 to 255 survive the cast.
  _data.LastResolvedLevel.Stars = static_cast<std::uint8_t>(stars);
}

int DiffProgressStorage::GetDiffProgress(LevelDifficulty difficulty) const {
  return ValueOf(_data.Progress, difficulty);
}
void DiffProgressStorage::SetDiffProgress(LevelDifficulty difficulty, int value) {
  _data.Progress[Key(difficulty)] = value;
}
int DiffProgressStorage::GetDiffLevel(LevelDifficulty difficulty) const {
  const int level = ValueOf(_data.DiffLevels, difficulty);
  return level == 0 ? 1 : level;
}
void DiffProgressStorage::IncrementDiffLevel(LevelDifficulty difficulty) {
  // The first increment stores 2, because an absent level counts as 1.
  _data.DiffLevels[Key(difficulty)] = GetDiffLevel(difficulty) + 1;
}

bool DiffProgressStorage::HasLastStartedLevel() const {
  // Either default is enough to mean none, so a level whose IdOf is 0 doesn't count as started.
  return _data.LastStartedLevel.Id != 0 && _data.LastStartedLevel.Difficulty != -1;
}
void DiffProgressStorage::SetLastStartedLevel(const LevelConfig& level) {
  _data.LastStartedLevel.Id = IdOf(level);
  _data.LastStartedLevel.Difficulty = Key(level.Difficulty);
}

}  // namespace puzzle

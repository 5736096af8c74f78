#pragma once
#include <map>

#include "core/storage/generated_container.h"
#include "puzzle/model/level_config.h"

namespace puzzle {

// What "dp.dat" holds.
struct DiffProgressData {
  struct LevelData {
    std::int32_t Id = 0;  // 0 and -1: none
    std::int16_t Difficulty = -1;

    using Serialized =
        core::LumoSerializerClass<2, core::LumoSerializerField<1, &LevelData::Id>,
                                  core::LumoSerializerField<2, &LevelData::Difficulty>>;
  };
  struct LevelStars : LevelData {
    std::uint8_t Stars = 0;

    using Serialized =
        core::LumoSerializerClass<3, core::LumoSerializerField<3, &LevelStars::Stars>,
                                  core::LumoSerializerField<1, &LevelStars::Id>,
                                  core::LumoSerializerField<2, &LevelStars::Difficulty>>;
  };

  std::int32_t Streak = 0;
  std::int16_t ActiveDifficulty = 0;  // of the level started last
  LevelData LastStartedLevel;         // not won yet
  LevelStars LastResolvedLevel;
  std::map<std::int16_t, std::int32_t> Progress;    // towards the next level of a difficulty
  std::map<std::int16_t, std::int32_t> DiffLevels;  // 1 where nothing is stored

  using Serialized = core::LumoSerializerContainer<
      1, 1, 1, core::LumoSerializerField<1, &DiffProgressData::Streak>,
      core::LumoSerializerField<2, &DiffProgressData::ActiveDifficulty>,
      core::LumoSerializerField<3, &DiffProgressData::LastStartedLevel>,
      core::LumoSerializerField<4, &DiffProgressData::LastResolvedLevel>,
      core::LumoSerializerField<5, &DiffProgressData::Progress>,
      core::LumoSerializerField<6, &DiffProgressData::DiffLevels>>;
};

// Keeps how far the player has come at each difficulty. Without ReadData it is an empty one.
class DiffProgressStorage {
 public:
  void ReadData();  // a missing or damaged file leaves it empty
  void SaveData() const;

  int Streak() const { return _data.Streak; }
  void SetStreak(int streak) { _data.Streak = streak; }
  LevelDifficulty ActiveDifficulty() const {
    return static_cast<LevelDifficulty>(_data.ActiveDifficulty);
  }
  void SetActiveDifficulty(LevelDifficulty difficulty) {
    _data.ActiveDifficulty = static_cast<std::int16_t>(difficulty);
  }

  // The level won last. Another one has no stars.
  int GetLastResolvedLevelStars() const { return _data.LastResolvedLevel.Stars; }
  bool IsLastResolvedLevel(const LevelConfig& level) const;
  int GetLevelStars(const LevelConfig& level) const;
  void SetLevelStars(const LevelConfig& level, int stars);

  int GetDiffProgress(LevelDifficulty difficulty) const;
  void SetDiffProgress(LevelDifficulty difficulty, int value);
  int GetDiffLevel(LevelDifficulty difficulty) const;
  void IncrementDiffLevel(LevelDifficulty difficulty);

  bool HasLastStartedLevel() const;
  void SetLastStartedLevel(const LevelConfig& level);
  void ClearLastStartedLevel() { _data.LastStartedLevel = {}; }

 private:
  DiffProgressData _data;
};

}  // namespace puzzle

/*
 * Tests the random and the sequential dealing against a small storage in memory, with a real save
 * manager on a test database. The levels have ids 5 to 7, so that a first id other than 0 or 1 is
 * covered too.
 */
#include "puzzle/session/level_provider.h"

#include "core/storage/prefs_data_provider.h"
#include "puzzle/save/save_fixture.h"

namespace puzzle {
namespace {

// Three easy levels, 5 to 7.
class ThreeLevels : public ILevelStorage {
 public:
  std::vector<LevelDifficulty> GetAvailableDifficulties() const override {
    return {LevelDifficulty::Easy};
  }
  std::unique_ptr<LevelConfig> TryGetLevel(const LevelProperties& properties) override {
    // An unset difficulty also differs from Easy, so such a request ends here before its id is
    // read; an easy one must carry an id.
    if (properties.Difficulty != LevelDifficulty::Easy || *properties.Id < 5 || *properties.Id > 7)
      return nullptr;
    auto level = std::make_unique<KillerLevelConfig>();
    level->Mode = GameMode::Killer;
    level->Difficulty = LevelDifficulty::Easy;
    level->LevelId = *properties.Id;
    return level;
  }
  std::unique_ptr<LevelConfig> TryGetLevelFilteredOrAny(LevelDifficulty difficulty,
                                                        const std::vector<int>& exclude,
                                                        bool& anyGot) override {
    // The upper bound is exclusive, and a negative result means that 5, 6 and 7 are all excluded.
    const int id = GetRandomWithExclude(5, 8, exclude);
    anyGot = id < 0;
    return TryGetLevel({.Id = anyGot ? 5 : id, .Difficulty = difficulty});
  }
  int GetFirstLevelId(LevelDifficulty difficulty) const override {
    return difficulty == LevelDifficulty::Easy ? 5 : -1;
  }
};

class LevelProviderTest : public SaveFixture {
 protected:
  DbProvider db = OpenDb();
  SaveManager saves{db};
  ThreeLevels levels;
  // Declared last, since it keeps a pointer to the levels and a reference to the save manager.
  Provider provider{{{GameMode::Killer, &levels}}, saves};
};

TEST_F(LevelProviderTest, LevelsInARowGoOnAfterARestart) {
  const core::JsonProvider json;
  engine::Preferences preferences;
  core::PrefsDataProvider store(&json, preferences);
  std::string dealt;
  for (int day = 0; day < 5; ++day) {
    // A new walk each time has no counters in memory, so it must take them from the store, as
    // after a restart.
    SequentialLevelProvider walk(store, provider, "key");
    dealt += std::to_string(walk.GetNextLevel(GameMode::Killer, LevelDifficulty::Easy)->LevelId);
  }
  // After 7 the counter is 8, which finds nothing, so the fourth deal is 5 again and the fifth 6.
  EXPECT_EQ(dealt, "56756");
  SequentialLevelProvider other(store, provider, "other key");
  EXPECT_EQ(other.GetNextLevel(GameMode::Killer, LevelDifficulty::Easy)->LevelId, 5);
  EXPECT_FALSE(other.GetNextLevel(GameMode::Killer, LevelDifficulty::Hard)) << "there are none";
}

TEST_F(LevelProviderTest, ARandomDealBeginsAnewWhenAllWerePlayed) {
  const auto deal = [&] {
    return provider.GetLevelData(GameMode::Killer, LevelDifficulty::Easy, GameType::Default);
  };
  std::set<int> played;
  for (int i = 0; i < 3; ++i) {
    const auto level = deal();
    played.insert(level->LevelId);
    // The deal excludes nothing by itself; without this line the three ids could repeat.
    saves.AddExcludedLevel(*level, GameType::Default);
  }
  EXPECT_EQ(played, (std::set<int>{5, 6, 7}));
  // All three are excluded by now, so this fourth deal falls back to any level and clears the
  // list.
  EXPECT_TRUE(deal());
  EXPECT_TRUE(
      saves.GetExcludedLevels(GameMode::Killer, LevelDifficulty::Easy, GameType::Default).empty());
}

TEST_F(LevelProviderTest, WhatIsNotThereIsAnError) {
  EXPECT_THROW(provider.GetFirstLevelId(GameMode::Classic, LevelDifficulty::Easy),
               std::out_of_range);
  // The mode has a storage but no hard levels, hence another exception than for the missing mode
  // above.
  EXPECT_THROW(provider.GetLevelData(GameMode::Killer, LevelDifficulty::Hard, GameType::Default),
               std::invalid_argument);
  EXPECT_THROW(provider.GetLevelData(GameMode::Killer, {.Id = 8}), std::invalid_argument);
}

}  // namespace
}  // namespace puzzle

#include "packing.h"

#include <gtest/gtest.h>

#include <set>

#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "puzzle/session/level_storage.h"
#include "source_folder.h"

namespace {

using namespace puzzle;

// The levels that come with the game, packed and read again as the game reads them.
class PackingTest : public testing::Test {
 protected:
  static void SetUpTestSuite() {
    folder = std::make_unique<engine::TestFolder>();
    level_packs::PackAll(CAGEGRID_ROOT "/content/levels", folder->Path);
  }
  static void TearDownTestSuite() { folder.reset(); }
  PackingTest() { engine::Folders::Get().Content = folder->Path; }
  ~PackingTest() override { engine::Folders::Get() = folders; }

  static inline std::unique_ptr<engine::TestFolder> folder;
  engine::Folders folders = engine::Folders::Get();
};

TEST_F(PackingTest, EveryLevelIsThereAndWhole) {
  BoardStorageProvider provider;
  const std::pair<ILevelStorage*, int> storages[] = {
      {provider.NormalGameStorage()[GameMode::Killer], 1000},
      {provider.DcGameStorage()[GameMode::Killer], 400}};
  for (const auto& [storage, count] : storages) {
    EXPECT_EQ(storage->GetAvailableDifficulties().size(), 5u);
    for (const LevelDifficulty difficulty : storage->GetAvailableDifficulties()) {
      EXPECT_EQ(storage->GetFirstLevelId(difficulty), 1);
      for (const int id : {1, 100, 101, count}) {
        const auto level = storage->TryGetLevel({.Id = id, .Difficulty = difficulty});
        ASSERT_TRUE(level) << engine::EnumName(difficulty) << " " << id;
        const auto& killer = dynamic_cast<const KillerLevelConfig&>(*level);
        EXPECT_EQ(killer.Difficulty, difficulty);
        EXPECT_EQ(killer.LevelId, id);
        std::set<int> caged;
        for (const auto& cage : killer.Groups) caged.insert(cage.begin(), cage.end());
        EXPECT_EQ(caged.size(), 81u);
      }
    }
  }
}

TEST_F(PackingTest, TheDealGoesOnUntilAllWerePlayed) {
  BoardStorageProvider provider;
  ILevelStorage& storage = *provider.NormalGameStorage()[GameMode::Killer];
  std::vector<int> played;
  for (int id = 1; id <= 1000; ++id)
    if (id != 437) played.push_back(id);
  bool anyGot = true;
  EXPECT_EQ(storage.TryGetLevelFilteredOrAny(LevelDifficulty::Easy, played, anyGot)->LevelId, 437);
  EXPECT_FALSE(anyGot);
  played.push_back(437);
  const auto again = storage.TryGetLevelFilteredOrAny(LevelDifficulty::Easy, played, anyGot);
  EXPECT_TRUE(anyGot);
  EXPECT_LE(again->LevelId, 1000) << "secret levels are never dealt at random";
  EXPECT_TRUE(storage.TryGetLevel({.Id = 1400, .Difficulty = LevelDifficulty::Easy}));
  EXPECT_FALSE(storage.TryGetLevel({.Id = 1401, .Difficulty = LevelDifficulty::Easy}));
}

}  // namespace

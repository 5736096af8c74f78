/*
 * Packs the levels of the source folder once for the whole suite, then reads them back, partly
 * through BoardStorageProvider and partly straight out of the packages. The tests share that one
 * folder, and the fixture makes it the content folder while a test runs. They try ids at the
 * borders of each range, the deal when nothing is left unplayed, and whether win rates fall and
 * minutes rise from one difficulty to the next.
 */
#include "packing.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <map>
#include <numeric>

#include "core/packages/qpk_package_parser.h"
#include "engine/base/json.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "puzzle/model/level_data.h"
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

  template <class Record>
  static Record Read(const std::string& file, const std::string& resource) {
    core::QPKPackageParser package;
    package.Initialize(folder->Path / "Android" / file);
    // The resource need not be named like the file: win rates lie under the name of the
    // difficulty, time limits under "data".
    const engine::Bytes text = package.ResourceBytes(resource).value();
    return engine::FromJson<Record>(std::string(text.begin(), text.end())).value();
  }

  static inline std::unique_ptr<engine::TestFolder> folder;
  // Initialised before the constructor's body changes Content, so it holds the folders as they
  // were and the destructor can put them back.
  engine::Folders folders = engine::Folders::Get();
};

TEST_F(PackingTest, EveryLevelIsThereAndWhole) {
  BoardStorageProvider provider;
  const struct {
    ILevelStorage* Storage;
    std::size_t Difficulties;
    // Ids run from First to First + Count - 1: the secret levels are 1001 to 1400, so 1401 must
    // not be found.
    int First, Count;
  } storages[] = {{provider.NormalGameStorage()[GameMode::Killer], 5, 1, 1000},
                  {provider.DcGameStorage()[GameMode::Killer], 5, 1, 400},
                  {provider.SecretGameStorage()[GameMode::Killer], 1, 1001, 400}};
  for (const auto& [storage, difficulties, first, count] : storages) {
    EXPECT_EQ(storage->GetAvailableDifficulties().size(), difficulties);
    for (const LevelDifficulty difficulty : storage->GetAvailableDifficulties()) {
      EXPECT_EQ(storage->GetFirstLevelId(difficulty), first);
      EXPECT_FALSE(storage->TryGetLevel({.Id = first + count, .Difficulty = difficulty}));
      // For the ordinary levels these are 1, 100, 101 and 1000: both ends of the range and both
      // sides of the border between the first two packs.
      for (const int id : {first, first + 99, first + 100, first + count - 1}) {
        const auto level = storage->TryGetLevel({.Id = id, .Difficulty = difficulty});
        ASSERT_TRUE(level) << engine::EnumName(difficulty) << " " << id;
        const auto& killer = dynamic_cast<const KillerLevelConfig&>(*level);
        EXPECT_EQ(killer.Difficulty, difficulty);
        EXPECT_EQ(killer.LevelId, id);
        EXPECT_TRUE(IsSound(killer));
      }
    }
  }
}

TEST_F(PackingTest, EveryOtherBoardHasSoundLevels) {
  BoardStorageProvider provider;
  int count = 0;
  for (const auto& [mode, storage] : provider.NormalGameStorage()) {
    if (mode == GameMode::Killer) continue;
    for (const LevelDifficulty difficulty : storage->GetAvailableDifficulties())
      for (const int id : {1, 2, 3}) {
        const auto level = storage->TryGetLevel({.Id = id, .Difficulty = difficulty});
        ASSERT_TRUE(level) << engine::EnumName(mode) << " " << id;
        EXPECT_TRUE(IsSound(*level)) << engine::EnumName(mode) << " " << id;
        EXPECT_EQ(level->Difficulty, difficulty);
        ++count;
      }
  }
  // Seven pairs of board and difficulty with three levels each. Without this, a storage that
  // offers no difficulties would slip through the loops.
  EXPECT_EQ(count, 7 * 3);
  const auto level = provider.NormalGameStorage()[GameMode::MoreLess]->TryGetLevel({.Id = 2});
  const auto& signs = dynamic_cast<const MoreLessLevelConfig&>(*level).SignsInfo;
  int signCount = 0;
  // Of the four signs of cell i the last two compare it with the cells to its right and below: for
  // cell 0, sign 2 looks at cell 1 and sign 3 at cell 9. A sign that points past the last cell
  // makes at() throw.
  for (int i = 0; i < level->CellCount(); ++i)
    for (const auto& [at, other] : {std::pair(4 * i + 2, i + 1), std::pair(4 * i + 3, i + 9)}) {
      if (signs.at(at) == '-') continue;
      EXPECT_EQ(signs[at], level->CellsData[i] > level->CellsData.at(other) ? '>' : '<');
      ++signCount;
    }
  EXPECT_GT(signCount, 20);
}

TEST_F(PackingTest, TheDealGoesOnUntilAllWerePlayed) {
  BoardStorageProvider provider;
  ILevelStorage& storage = *provider.NormalGameStorage()[GameMode::Killer];
  std::vector<int> played;
  for (int id = 1; id <= 1000; ++id)
    if (id != 437) played.push_back(id);
  // Starts as the opposite of what is expected, so the call has to set it.
  bool anyGot = true;
  EXPECT_EQ(storage.TryGetLevelFilteredOrAny(LevelDifficulty::Easy, played, anyGot)->LevelId, 437);
  EXPECT_FALSE(anyGot);
  played.push_back(437);
  const auto again = storage.TryGetLevelFilteredOrAny(LevelDifficulty::Easy, played, anyGot);
  EXPECT_TRUE(anyGot);
  EXPECT_LE(again->LevelId, 1000) << "secret levels are no ordinary ones";
}

// Not even a daily puzzle beside an ordinary level.
TEST_F(PackingTest, NoLevelLooksEasierThanThoseOfAnEasierDifficulty) {
  using Rates = std::map<std::string, std::vector<std::map<std::string, float>>>;
  float leastBefore = 100, minutesBefore = 0;
  for (const std::string name : {"easy", "medium", "hard", "expert", "evil"}) {
    const auto levels = Read<Rates>("WinRate/Killer/" + name + ".qpk", name);
    // A zero must stay out, or it would become the least rate and no later difficulty could keep
    // below it.
    std::vector<float> rates;
    for (const auto& level : levels.at("WinRateSequence"))
      for (const char* kind : {"WinRate", "WinRateDc", "WinRateLo"})
        if (const float rate = level.at(kind)) rates.push_back(rate);  // not every level has a day
    const auto [least, most] = std::ranges::minmax(rates);
    // If the rates of easy go down to 70, none of medium may be above 70; equal ones pass.
    EXPECT_LE(most, leastBefore) << name;
    leastBefore = least;

    const auto limits = Read<std::vector<int>>("DiffProgress/" + name + ".qpk", "data");
    const float minutes =
        std::accumulate(limits.begin(), limits.end(), 0.0f) / float(limits.size());
    EXPECT_GT(minutes, minutesBefore) << name;
    minutesBefore = minutes;
  }
}

}  // namespace

/*
 * Checks which rate is told for a level: its own from the package, or a mean while the package is
 * absent, silent about the level or damaged. The fixture packs one small file, and the storage
 * beside it has means that all differ, so each expected number shows which source it came from.
 */
#include "puzzle/progress/win_rate_controller.h"

#include "puzzle/progress/packages_fixture.h"
#include "source_folder.h"

namespace puzzle {
namespace {

class WinRateTest : public PackagesFixture {
 protected:
  WinRateTest() {
    // Level 2 has the two excluded bounds, 100 and 0, and level 3 is left out.
    Pack("Android/WinRate/Killer/easy.qpk", "easy",
         R"({"WinRateSequence": [{"Id": 1, "WinRate": 61.5, "WinRateDc": 62, "WinRateLo": 63},
                                 {"Id": 2, "WinRate": 100, "WinRateDc": 0}]})");
  }
  // Giant exists only in the classic table, and the package named for Hard is never packed.
  const WinRateStorageReduced storage{"Killer",
                                      {{LevelDifficulty::Giant, {30, 31, 32, ""}}},
                                      {{LevelDifficulty::Easy, {90, 91, 92, "easy"}},
                                       {LevelDifficulty::Hard, {70, 71, 72, "missing"}}}};
  const std::string installed = "Android/WinRate/Killer/easy_v3.qpk";
};

TEST_F(WinRateTest, LevelsHaveTheirOwnRateOrTheMeanOfTheirDifficulty) {
  engine::WriteWhole(Installed("Android/WinRate/Killer/easy_v1.qpk"), "of an earlier game");
  const WinRateController controller(storage);
  const auto rate = [&](int id, GameType type = GameType::Default,
                        LevelDifficulty difficulty = LevelDifficulty::Easy) {
    return controller.GetWinRate(GameMode::Killer, type, difficulty, id);
  };
  EXPECT_FALSE(std::filesystem::exists(Installed("Android/WinRate/Killer/easy_v1.qpk")));
  EXPECT_EQ(rate(1), 90) << "the package is not there yet";

  // Copying goes on after the constructor has returned, so the package's own rates can be expected
  // only from here on.
  WaitFor(installed);
  EXPECT_EQ(rate(1), 61.5f);
  EXPECT_EQ(rate(1, GameType::DailyChallenge), 62);
  EXPECT_EQ(rate(1, GameType::LiveOps), 63);
  EXPECT_EQ(rate(2), 90) << "nobody wins always";
  EXPECT_EQ(rate(2, GameType::DailyChallenge), 91);
  EXPECT_EQ(rate(3, GameType::LiveOps), 92) << "the package leaves it out";
  EXPECT_EQ(rate(1, GameType::Default, LevelDifficulty::Hard), 70) << "there is no package";
  // The mean for events would be 32, but a difficulty borrowed from the other rules always gives
  // its default mean, 30.
  EXPECT_EQ(rate(1, GameType::LiveOps, LevelDifficulty::Giant), 30) << "only other rules have it";
}

TEST_F(WinRateTest, ADamagedCopyGivesTheMean) {
  // The comma keeps the temporary controller alive until WaitFor has returned.
  WaitFor((WinRateController(storage), installed));
  const auto size = std::filesystem::file_size(Installed(installed));
  // The size was taken before the loop, so the copy is cut to half first and then to three bytes.
  for (const auto length : {size / 2, std::uintmax_t{3}}) {
    std::filesystem::resize_file(Installed(installed), length);
    EXPECT_EQ(WinRateController(storage).GetWinRate(GameMode::Killer, GameType::Default,
                                                    LevelDifficulty::Easy, 1),
              90)
        << length;
  }
}

TEST_F(WinRateTest, TheGamesOwnStorageHasEveryDifficulty) {
  // Load reads the real settings from here; if it found none, every mean would be 0 and the test
  // would fail.
  engine::Folders::Get().Assets = CAGEGRID_ROOT "/assets";
  const auto storage = WinRateStorageReduced::Load();
  for (const auto difficulty :
       {LevelDifficulty::Easy, LevelDifficulty::Medium, LevelDifficulty::Hard,
        LevelDifficulty::Expert, LevelDifficulty::Evil})
    EXPECT_GT(storage.GetMeanValue(GameMode::Killer, GameType::Default, difficulty), 0);
}

}  // namespace
}  // namespace puzzle

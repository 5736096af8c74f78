/*
 * Checks the locker through what it saves: each step builds a new one over the same provider, so
 * nothing can pass from one step to the next but the stored data. The cases cover hours within a
 * day, keys with time zone offsets, levels that can't be found, and levels brought in by
 * SetMigrated.
 */
#include "daily_challenge/progress/sudoku_dc_level_locker.h"

#include "daily_challenge/progress/test_daily_challenge.h"
#include "puzzle/session/test_levels.h"

namespace daily_challenge {
namespace {

using engine::DateTime;
using puzzle::GameMode;
using puzzle::LevelDifficulty;

class LevelLockerTest : public DailyChallengeTest {
 protected:
  // The temporary locker is gone after this line, so a later LevelOf sees the level only if
  // LockLevel has saved it.
  void Lock(const DateTime& date, LevelDifficulty difficulty, int id) {
    puzzle::KillerLevelConfig level;
    level.Mode = GameMode::Killer;
    level.Difficulty = difficulty;
    level.LevelId = id;
    SudokuDcLevelLocker(provider, levels).LockLevel(date, level);
  }
  // "Hard 3", as another start of the game finds it.
  std::string LevelOf(const DateTime& date) {
    const auto level = SudokuDcLevelLocker(provider, levels).TryGetLockedLevel(date);
    return level ? engine::EnumName(level->Difficulty) + " " + std::to_string(level->LevelId) : "";
  }

  puzzle::NineLevels levels;
};

// Locked at 14:00 and asked for at midnight, the 19th gives the same level, while the 20th stays
// empty. A second lock replaces the first, unlike SetMigrated.
TEST_F(LevelLockerTest, ADayKeepsItsLevel) {
  Lock(DateTime::FromParts(2026, 5, 19, 14, 0, 0, engine::DateTimeKind::Local),
       LevelDifficulty::Hard, 3);
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 19)), "Hard 3");
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 20)), "");
  Lock(DateTime::FromParts(2026, 5, 19), LevelDifficulty::Easy, 4);
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 19, 23)), "Easy 4");
  // Locking takes the number as it is; the lookup then finds no level 10 among these levels and
  // gives null, which LevelOf turns into "".
  Lock(DateTime::FromParts(2026, 5, 19), LevelDifficulty::Easy, 10);
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 19)), "") << "there is no such level any more";
}

// The saved text has one offset ahead of UTC and one behind, and both must be cut off without
// moving the day. The new lock on the 17th then has to replace the old entry, not stand beside it.
TEST_F(LevelLockerTest, DaysOfAnotherTimeZoneAreFound) {
  preferences.SetText("SudokuDcDifficultyLocker",
                      R"({"2026-05-17T00:00:00+13:00":{"Mode":)" +
                          std::to_string(static_cast<int>(GameMode::Killer)) +
                          R"(,"Difficulty":"Medium","Id":5},
                          "2026-05-18T00:00:00-11:00":{"Mode":77,"Difficulty":1,"Id":6}})");
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 17)), "Medium 5");
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 18)), "") << "of an unknown mode";
  Lock(DateTime::FromParts(2026, 5, 17), LevelDifficulty::Hard, 7);
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 17)), "Hard 7");
}

// The 17th is offered Easy 1 but keeps its Hard 3; the 18th had nothing and takes Easy 2.
TEST_F(LevelLockerTest, DaysWithoutALevelGetThatOfAnEarlierEdition) {
  Lock(DateTime::FromParts(2026, 5, 17), LevelDifficulty::Hard, 3);
  SudokuDcLevelLocker::SetMigrated(
      provider, {{DateTime::FromParts(2026, 5, 17), {GameMode::Killer, LevelDifficulty::Easy, 1}},
                 {DateTime::FromParts(2026, 5, 18), {GameMode::Killer, LevelDifficulty::Easy, 2}}});
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 17)), "Hard 3");
  EXPECT_EQ(LevelOf(DateTime::FromParts(2026, 5, 18)), "Easy 2");
}

}  // namespace
}  // namespace daily_challenge

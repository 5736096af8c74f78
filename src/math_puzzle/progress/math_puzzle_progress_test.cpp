/*
 * Plays through MathPuzzleProgress on preferences kept in a test folder. Nothing is solved at the
 * start, so tests about levels with codes first play the rules. The progress objects of one test
 * share their data, which shows that the state outlives the object.
 */
#include "math_puzzle/progress/math_puzzle_progress.h"

#include <gtest/gtest.h>

#include "core/storage/json_provider.h"
#include "core/storage/prefs_data_provider.h"
#include "engine/device/test_folder.h"

namespace math_puzzle {
namespace {

constexpr const char* First = "iJOJMgcAAhQE";
constexpr const char* Second = "KdJRUwcAAhQE";

class MathPuzzleProgressTest : public testing::Test {
 protected:
  // The line break, the empty line and the blanks all have to be skipped as separators.
  MathPuzzleProgress Start(const std::string& codes = std::string(First) + "\r\n\n  " + Second) {
    return {data, codes};
  }
  static void Play(MathPuzzleProgress& progress) {
    MpLevelData level = *progress.GetLevel();
    level.SavedData = {7, -1};
    // Without this the finish would find no started level and would not count it.
    progress.OnLevelUpdated(level);
    progress.OnLevelFinish(level);
  }

  // The order matters: preferences needs the folder's path, and data needs json and preferences.
  engine::TestFolder folder;
  engine::Preferences preferences{folder.Path / "preferences.json"};
  core::JsonProvider json;
  core::PrefsDataProvider data{&json, preferences};
};

TEST_F(MathPuzzleProgressTest, TheRulesComeFirstAndThenOneLevelAfterTheOther) {
  MathPuzzleProgress progress = Start();
  EXPECT_TRUE(progress.GetLevel()->IsTutorial());
  Play(progress);
  EXPECT_TRUE(progress.TutorialComplete());
  for (const char* code : {First, Second, First}) {
    const int solved = progress.LevelNum();
    const MpLevelData level = *progress.GetLevel();
    EXPECT_EQ(level.Code, code);
    // The rules count as solved but have no place in the sequence, so the first code has Num 0 at
    // a count of 1.
    EXPECT_EQ(level.Num, solved - 1);
    EXPECT_FALSE(level.HasChanges());
    Play(progress);
    EXPECT_EQ(progress.LevelNum(), solved + 1);
  }
}

TEST_F(MathPuzzleProgressTest, ALevelGoesOnWhereItWasLeft) {
  MathPuzzleProgress progress = Start();
  Play(progress);
  MpLevelData level = *progress.GetLevel();
  level.SavedData = {7, -1, 2, -1, 48, -1};
  progress.OnLevelUpdated(level);
  MathPuzzleProgress later = Start();
  EXPECT_EQ(later.GetLevel()->SavedData, level.SavedData);
  EXPECT_TRUE(later.GetLevel()->HasChanges());

  // Looking at the rules again changes nothing.
  MpLevelData rules = MathPuzzleProgress::GetTutorialLevel();
  // Two entries would count as changes, but Num is -1 and the sequence is at 0, so the update is
  // dropped.
  rules.SavedData = {0, 2};
  later.OnLevelUpdated(rules);
  EXPECT_EQ(later.GetLevel()->SavedData, level.SavedData);
}

TEST_F(MathPuzzleProgressTest, WhatCannotBePlayedMakesWay) {
  MathPuzzleProgress progress = Start();
  Play(progress);
  // In turn: a code that makes no level, a missing size, one cell where 121 are needed, nothing
  // after the last comma, and two texts that hold no level.
  for (const char* started : {R"({"Num":0,"Code":"x"})", R"({"Num":0,"CustomLevelCode":"A,B"})",
                              R"({"Num":0,"CustomLevelCode":"A,B,L"})",
                              R"({"Num":0,"CustomLevelCode":",,"})", "{", "[]"}) {
    preferences.SetText("mplvlsave", started);
    EXPECT_EQ(progress.GetLevel()->Code, First) << started;
  }
  // The first code holds too few bytes and the second has size 0; each moves the sequence on by
  // one, from 0 to 2.
  MathPuzzleProgress other = Start(std::string("none AAAABQAAAAAA ") + Second);
  EXPECT_EQ(other.GetLevel()->Code, Second);
  EXPECT_EQ(other.GetLevel()->Num, 2) << "it is not tried again each time";
  EXPECT_FALSE(Start("none").GetLevel());
}

// The first level has one solution that all its clues are needed for.
TEST_F(MathPuzzleProgressTest, TheFirstLevelIsAsItWasDrawn) {
  const auto field = MathPuzzleProgress::GetTutorialLevel().Field();
  ASSERT_TRUE(field);
  EXPECT_EQ(field->Size, 11);
  std::size_t hole = 0;
  std::u16string solved = field->Cells;
  for (const char16_t clue : field->Clues) {
    // Clues stand in the order of the holes, so each search goes on from the last one.
    hole = solved.find(u'.', hole);
    solved[hole] = clue;
  }
  EXPECT_EQ(solved.find(u'.'), solved.npos);
  EXPECT_EQ(solved.substr(0, 5), u"Q+W=g") << "16 + 22 = 38";
  // Row 10, column 4, both counted from 0: 10 * 11 + 4 = 114.
  EXPECT_EQ(solved.substr(114, 7), u"}-U=i  ") << "60 - 20 = 40";
}

}  // namespace
}  // namespace math_puzzle

/*
 * Checks how a row of the old database becomes a level, mostly with a killer board from
 * TestOldEdition that each test changes in a few places. One test follows a begun game through all
 * its values, one a lost day, one the other board sizes, and the last goes through boards and
 * solutions that must be refused. Fields are replaced by their text, so the tests depend on the
 * exact form that Board writes.
 */
#include "migration/android/old_level.h"

#include <gtest/gtest.h>

#include "migration/android/test_old_edition.h"
#include "puzzle/save/level_blob.h"

namespace migration {
namespace {

using puzzle::SettingsItemType;

// The id 7 matters: a test that passes 7 as the game with notes gets EditEnabled, one that passes
// -1 does not.
SudokuGameDTO Game(std::string cells) {
  return {.type = "killer",
          .id = 7,
          .levelId = 12,
          .complexity = "HARD",
          .state = "PAUSED",
          .cells = std::move(cells),
          .solution = TestOldEdition::Solution()};
}

// Changes the first match only. If there is none, replace throws, so a test can't pass with an
// unchanged board.
std::string Replaced(std::string text, const std::string& old, const std::string& other) {
  return text.replace(text.find(old), old.size(), other);
}

TEST(OldLevelTest, AGameGoesOnWhereItWasLeft) {
  std::string cells = TestOldEdition::Board(30);
  // Cells 0 to 29 are filled, so the first empty field is cell 30. Its notes hold a dash, a gap
  // and a 5 that stands twice, which leaves 1 and 3, the bits 0b1010. The parts behind the fourth
  // are to be ignored.
  cells = Replaced(cells, "(0||1|0)", "(0|3,1,-,,5,5|1|0|10|0|2)");
  // The first field with a 1 is cell 0. The 0 in its third part makes it a given.
  cells = Replaced(cells, "(1||1|0)", "(1||0|0)");
  // An 82nd field before the cages names the selected cell: 40 is column 4 of row 4, counted from
  // 0.
  cells = Replaced(cells, "---", "(40)---");
  SudokuGameDTO game = Game(cells);
  game.time = 61'500;
  game.scoreTime = 60'400;
  game.score = 900;
  game.mistakesCountAll = 2;
  game.mistakesLimit = 1;
  game.hintsLeft = 3;
  game.undoes = 4;
  const auto level = OldLevel::Of(game, 7);
  ASSERT_TRUE(level);
  const auto& config = dynamic_cast<const puzzle::KillerLevelConfig&>(*level->Config);
  EXPECT_EQ(config.LevelId, 12);
  EXPECT_EQ(config.Difficulty, puzzle::LevelDifficulty::Hard);
  // 81 cells in cages of three.
  EXPECT_EQ(config.Groups.size(), 27u);
  EXPECT_EQ(config.CellsVisibilityData[0], 1) << "a given";
  // Cell 1 holds a 2, but the player may change it, so it is no given.
  EXPECT_EQ(config.CellsVisibilityData[1], 0);
  const puzzle::LevelData& data = *level->Data;
  EXPECT_EQ(data.Cells[29], TestOldEdition::Answer(29));
  EXPECT_EQ(data.Cells[30], 0);
  EXPECT_EQ(data.Edits[30], 0b1010) << "a note that stands twice is none";
  EXPECT_EQ(data.SelectedCellPosition, puzzle::SelectedCellPosition(4, 4));
  EXPECT_TRUE(data.EditEnabled);
  EXPECT_EQ(data.HintsCount(), 3);
  // 61.5 seconds are shown as 62, while the 60.4 of the last action are rounded to 60.
  EXPECT_EQ(data.Statistics.Time1S(), 62);
  EXPECT_EQ(data.Statistics.LastActionTime, 60);
  EXPECT_EQ(data.Statistics.Mistakes, 2);
  EXPECT_EQ(data.Analytics.Undos(), 4);
  EXPECT_TRUE(data.LocalSettings->GetValue(SettingsItemType::MistakesLimit));
  EXPECT_EQ(puzzle::DeserializeLevelData(puzzle::SerializeToBytes(data))->Cells, data.Cells);
}

TEST(OldLevelTest, ALostDayBeginsAnew) {
  // Cell 0 becomes a given and must stay. The 2 in cell 1 is the player's and must go, like the
  // score.
  SudokuGameDTO game = Game(Replaced(TestOldEdition::Board(30), "(1||1|0)", "(1||0|0)"));
  game.dcDate = "03-05-2022";
  game.mistakesCount = 3;
  game.score = game.time = 900;
  const auto level = OldLevel::Of(game, -1);
  ASSERT_TRUE(level);
  EXPECT_EQ(level->Data->Cells[0], 1) << "with its own givens";
  EXPECT_EQ(level->Data->Cells[1], 0);
  EXPECT_EQ(level->Data->Statistics.Score, 0);
}

// Boards of 6 x 6 have boxes of 3 x 2.
TEST(OldLevelTest, AllSizesAreRead) {
  for (const auto& [size, width, height] : {std::tuple(6, 3, 2), {16, 4, 4}}) {
    std::string cells, solution, cages;
    for (int i = 0; i < size * size; ++i) {
      const int y = i / size;
      // Rows shift by the width of a box within a band, and bands by one. On the 6 x 6 board cell
      // 7 is in row 1 and gets (3 + 0 + 1) % 6 + 1 = 5.
      const int answer = (y % height * width + y / height + i % size) % size + 1;
      cells += "(" + std::to_string(answer) + "|-|0|0)";
      // The commas are needed for 16 x 16, where answers have two digits.
      solution += (i ? "," : "") + std::to_string(answer);
      // Each cell is a cage of its own. The last "|" leaves an empty part, which the parser drops.
      cages += std::to_string(i) + "|";
    }
    // The empty brackets are the extra field with no cell selected, so there are 37 or 257 fields.
    SudokuGameDTO game = Game(cells + "()---cages_delimiter---" + cages);
    game.solution = solution;
    const auto level = OldLevel::Of(game, -1);
    ASSERT_TRUE(level) << size;
    const auto& config = dynamic_cast<const puzzle::KillerLevelConfig&>(*level->Config);
    EXPECT_EQ(config.NonetWidth, width);
    EXPECT_EQ(config.NonetHeight, height);
    EXPECT_EQ(config.MaxNumber, size);
  }
}

TEST(OldLevelTest, WhatMakesNoSenseIsLeftOut) {
  const std::string good = TestOldEdition::Board(30);
  const std::string lite = TestOldEdition::Solution();
  // Each board breaks one thing. Some fail in the parser, such as a note of 60 or a cell 81, where
  // 80 is the last. Others can be read and fail only against the puzzle, such as a given 2 where
  // the solution has 1.
  const std::pair<const char*, std::string> boards[] = {
      {"nothing", ""},
      {"no cages, as a level that was not begun", lite},
      {"a cell is missing", Replaced(good, "(0||1|0)", "")},
      {"a short field", Replaced(good, "(0||1|0)", "(0||1)")},
      {"no number", Replaced(good, "(0||1|0)", "(x||1|0)")},
      {"a large number", Replaced(good, "(0||1|0)", "(99999999999999999999||1|0)")},
      {"a large note", Replaced(good, "(0||1|0)", "(0|60|1|0)")},
      {"a wrong given", Replaced(good, "(1||1|0)", "(2||0|0)")},
      {"a selected cell outside", Replaced(good, "---", "(81)---")},
      {"a cell of a cage outside", Replaced(good, "0,1,2|", "0,1,81|")},
      {"a cell in two cages", Replaced(good, "0,1,2|", "0,1,3|")},
      {"many brackets", std::string(60'000, '(')},
  };
  // The unchanged board must be accepted, or the refusals below would prove nothing.
  ASSERT_TRUE(OldLevel::Of(Game(good), -1));
  for (const auto& [story, cells] : boards) EXPECT_FALSE(OldLevel::Of(Game(cells), -1)) << story;
  // In turn: no solution, one digit too few, one too many, a first row with two 2s, and a text
  // that is no number.
  for (const std::string& solution :
       {std::string(), lite.substr(1), lite + "1", "2" + lite.substr(1), std::string("1,2,x")}) {
    SudokuGameDTO game = Game(good);
    game.solution = solution;
    EXPECT_FALSE(OldLevel::Of(game, -1)) << solution;
  }
  // The first cell is open and all others are givens, the second one with a 2.
  SudokuGameDTO classic = Game("0" + lite.substr(1));
  classic.type = "classic";
  const auto level = OldLevel::Of(classic, -1);
  ASSERT_TRUE(level) << "a classic one needs no cages";
  EXPECT_EQ(level->Config->CellsVisibilityData[0], 0);
  EXPECT_EQ(level->Config->CellsVisibilityData[1], 2);
}

}  // namespace
}  // namespace migration

/*
 * Checks the decoding of a board file and how a board is matched with a puzzle. The first test
 * sets single bytes by hand, so it doesn't depend on the helper that writes boards; the second
 * starts from such a board and changes a few cells.
 */
#include "migration/ios/old_progress.h"

#include <gtest/gtest.h>

#include "migration/ios/test_old_ios_edition.h"

namespace migration {
namespace {

TEST(GameProgressTest, CellsStandThereColumnByColumn) {
  engine::Bytes bytes(915);
  // The same numbers as in the file: a head of 24 bytes, then 11 for each cell.
  const auto cell = [&](int number) { return &bytes[static_cast<std::size_t>(24 + 11 * number)]; };
  bytes[4] = 0x87;  // 1234567
  bytes[5] = 0xD6;
  bytes[6] = 0x12;
  cell(1)[0] = 5;
  cell(9)[0] = 6;
  cell(9)[1] = 1;
  // Bytes 2 and 10 of a cell are the notes 1 and 9, hence the bits 1 and 9 expected below.
  cell(80)[2] = cell(80)[10] = 1;
  const auto progress = GameProgressDTO::FromBytes(bytes);
  ASSERT_TRUE(progress);
  const auto data = progress->ToLevelData();
  EXPECT_EQ(data->Cells[9], 5) << "the second row";
  EXPECT_EQ(data->Cells[1], 6 + 9) << "the second column; it can't be changed";
  EXPECT_EQ(data->Edits[80], 0b10'0000'0010);
  EXPECT_EQ(progress->TotalNotes(), 2);
  EXPECT_FLOAT_EQ(data->Statistics.TimePlayed, 123.4567f);

  cell(3)[0] = 10;
  EXPECT_FALSE(GameProgressDTO::FromBytes(bytes)) << "no digit";
  for (const std::size_t size : {0, 914, 916})
    EXPECT_FALSE(GameProgressDTO::FromBytes(engine::Bytes(size))) << size;
}

TEST(GameProgressTest, ItKnowsItsLevelByWhatIsGiven) {
  puzzle::ClassicLevelConfig level;
  level.Width = level.Height = level.MaxNumber = 9;
  level.NonetWidth = level.NonetHeight = 3;
  for (int cell = 0; cell < 81; ++cell) {
    level.CellsData.push_back(TestOldFiles::Answer(cell));
    // The first two rows are the player's; all from the third on is given.
    level.CellsVisibilityData.push_back(cell >= 18);
  }
  auto progress = *GameProgressDTO::FromBytes(TestOldIosEdition::Board(7));
  EXPECT_TRUE(progress.IsOf(level));
  progress.Cells[0] = {.Number = 2};
  EXPECT_TRUE(progress.IsOf(level)) << "the player may be wrong";
  progress.Cells[0].IsConstant = true;
  EXPECT_FALSE(progress.IsOf(level)) << "a hint may not";
  // Cell 0 may be empty, as it isn't given, so it is cell 80 that makes the board a wrong one.
  progress.Cells[0] = {};
  progress.Cells[80] = {};
  EXPECT_FALSE(progress.IsOf(level)) << "that one is given";
}

}  // namespace
}  // namespace migration

/*
 * Checks how a solved board is divided into patches and how they are tinted. One test plays a
 * level with cages and compares each tint with the colour its cells show. The other divides boards
 * without cages and compares the groups with expected ones.
 */
#include "board/solved_patches.h"

#include "board/board_fixture.h"
#include "board/killer_cell.h"

namespace board {
namespace {

using SolvedPatchesTest = BoardFixture;

// Where cages are coloured, a won board must not change its colours.
TEST_F(SolvedPatchesTest, CagesKeepTheirTints) {
  // Nine upright cages fill the upper three rows, eighteen lying ones the rest: {0, 9, 18} is the
  // first, {27, 28, 29} the tenth.
  std::vector<std::vector<int>> cages;
  for (int x = 0; x < 9; ++x) cages.push_back({x, x + 9, x + 18});
  for (int cell = 27; cell < 81; cell += 3) cages.push_back({cell, cell + 1, cell + 2});
  const auto level = Killer(cages);
  Play(level);
  const SolvedPatches patches(level);
  for (std::size_t i = 0; i < cages.size(); ++i) {
    const auto& cell = dynamic_cast<KillerCell&>(Cell(cages[i][0] % 9, cages[i][0] / 9));
    EXPECT_EQ(patches.Tints[i], cell.GroupColorIndex()) << i;
  }
}

TEST_F(SolvedPatchesTest, BoardsWithoutCagesAreCutAlongTheirRegions) {
  using Groups = std::vector<std::vector<int>>;
  puzzle::JigsawLevelConfig jigsaw;
  jigsaw.Groups = {{0, 1, 2, 4}, {3, 7, 11, 15}, {5, 6, 9, 10}, {8, 12, 13, 14}};
  puzzle::ClassicLevelConfig classic;
  classic.NonetWidth = classic.NonetHeight = 2;
  // Runs of empty and of filled cells end with their row: 11 and 12 are both empty, yet stay
  // apart.
  puzzle::KakuroLevelConfig kakuro;
  const struct {
    puzzle::LevelConfig& Level;
    std::vector<int> Digits;
    Groups Expected;
  } cases[] = {
      {jigsaw, std::vector(16, 1), jigsaw.Groups},
      {classic, std::vector(16, 1), {{0, 1, 4, 5}, {2, 3, 6, 7}, {8, 9, 12, 13}, {10, 11, 14, 15}}},
      {kakuro,
       {0, 0, 0, 0, 1, 2, 0, 0, 2, 3, 1, 0, 0, 0, 2, 1},
       {{0, 1, 2, 3}, {4, 5}, {6, 7}, {8, 9, 10}, {11}, {12, 13}, {14, 15}}},
  };
  for (const auto& [level, digits, expected] : cases) {
    level.Width = level.Height = 4;
    level.CellsData = digits;
    const SolvedPatches patches(level);
    EXPECT_EQ(patches.Cages.Groups, expected);
    std::vector<int> tints(16);
    for (std::size_t i = 0; i < expected.size(); ++i)
      for (const int cell : expected[i]) tints[cell] = patches.Tints[i];
    // In rows of four, cell 8 lies right below cell 4, and the two are in different groups in all
    // three cases.
    EXPECT_NE(tints[4], tints[8]) << "they touch";
  }
}

}  // namespace
}  // namespace board

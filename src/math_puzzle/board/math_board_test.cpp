/*
 * Checks how a board reckons its equations, marks its cells, and stores and restores the places of
 * its clues. Most boards are written as text, row after row, and MarksOf gives the marks in the
 * same layout, so that expected and actual can be compared as pictures. Put makes a whole move at
 * once, while the test of arrival calls Send and Settle apart to see the state between them.
 */
#include "math_puzzle/board/math_board.h"

#include <gtest/gtest.h>

#include "math_puzzle/generator/level_text.h"

namespace math_puzzle {
namespace {

constexpr int None = MathBoard::None;

// Clues in the order in which they are written.
MathBoard BoardOf(const char* cells, const char* clues, int size) {
  // The saved list holds only the seed 0, which keeps the written order and places no clue.
  return {{TranslateLevel(cells), TranslateLevel(clues), size}, {0}};
}
void Put(MathBoard& board, int clue, int cell) {
  board.Send(clue, cell);
  board.Settle(clue);
  // Has to come last, as marks and IsSolved change only here.
  board.CalculateEquations();
}
// One character for each cell: a blank where there is none, a dot for no mark, then plus for right
// and minus for wrong.
std::string MarksOf(const MathBoard& board) {
  std::string marks;
  for (const auto& cell : board.Cells())
    marks += cell.Type == MathBoard::CellType::Undefined ? ' '
             : cell.Correct == 0                         ? '.'
             : cell.Correct > 0                          ? '+'
                                                         : '-';
  return marks;
}

TEST(MathBoardTest, SumsAreReckonedFromLeftToRight) {
  // 14 is what 2 + 3 × 4 would be if multiplication went first, so it has to be refused. 8 ÷ 3 × 3
  // passes through a fraction and must still count as 8.
  const struct {
    const char* Row;
    const char* Clue;
    bool IsRight;
  } cases[] = {{"2+3*.=20", "4", true},    {"2+3*.=14", "4", false}, {"8/.=2  ", "3", false},
               {"8/3*.=8", "3", true},     {"9-.=2  ", "7", true},   {".=4+3  ", "7", true},
               {"200+.=215  ", "15", true}};  // whose characters look like signs
  for (const auto& [row, clue, isRight] : cases) {
    // Seven cells and 42 blanks fill the 7 by 7 board.
    const std::string cells = row + std::string(42, ' ');
    MathBoard board = BoardOf(cells.c_str(), clue, 7);
    EXPECT_FALSE(board.IsSolved()) << row;
    // Searched in the translated row, where a number takes one cell whatever its digits: in
    // 200+.=215 the hole is cell 2, though it is character 4 of the text.
    const int hole = int(TranslateLevel(row).find(u'.'));
    Put(board, 0, hole);
    EXPECT_EQ(board.IsSolved(), isRight) << row;
  }
}

TEST(MathBoardTest, AWrongSumShowsInThePlayersOwnNumbersOnly) {
  // The top row and the middle row both cross the right column, at the given 5 (cell 4) and at the
  // hole in cell 14.
  MathBoard board = BoardOf(
      "2+.=5"
      "    -"
      "1+.=."
      "    ="
      "    1",
      "3\n9\n4", 5);
  // The 5 shows as right although its column is still open, since an open equation takes no mark
  // away.
  Put(board, 0, 2);
  EXPECT_FALSE(board.IsSolved());
  EXPECT_EQ(MarksOf(board),
            "+++++"
            "    ."
            "....."
            "    ."
            "    .");
  // 5 - 4 = 1 is right, but 1 + 9 = 4 is not.
  Put(board, 1, 12);
  // Cell 14 gets 1 from the column and -1 from the row and shows the lower. The given 1 and the
  // signs of the wrong row stay unmarked.
  Put(board, 2, 14);
  EXPECT_EQ(MarksOf(board),
            "+++++"
            "    +"
            "..-.-"
            "    +"
            "    +");
}

TEST(MathBoardTest, AClueCountsOnceItHasArrived) {
  MathBoard board = BoardOf("2+.=5                    ", "3\n4", 5);
  board.Send(0, 2);
  board.CalculateEquations();
  EXPECT_FALSE(board.IsSolved());
  EXPECT_EQ(board.GetSavedData(), (MathBoard::SavedData{0, 2, None})) << "but it is kept at once";
  board.Settle(0);
  board.CalculateEquations();
  EXPECT_TRUE(board.IsSolved());

  EXPECT_EQ(board.Send(1, 2), 0) << "it has to make way";
  EXPECT_EQ(board.GetSavedData(), (MathBoard::SavedData{0, None, 2}));
  // The tray holds any number of clues, so nobody has to make way there.
  EXPECT_EQ(board.Send(1, None), None);
  EXPECT_EQ(board.GetSavedData(), (MathBoard::SavedData{0, None, None}));
}

TEST(MathBoardTest, WhatIsStoredComesBack) {
  const MpField field = *MathPuzzleGenerator::GenerateLevel("iJOJMgcAAhQE");
  const auto valuesOf = [](const MathBoard& board) {
    std::vector<int> values;
    for (const auto& clue : board.Clues()) values.push_back(clue.Value);
    return values;
  };
  // Seed 0 shows the order of the field itself.
  EXPECT_EQ(valuesOf({field, {0}}), (std::vector{1, 6, 17, 14, 23}));
  MathBoard board(field, {});
  const auto seed = board.GetSavedData()[0];
  EXPECT_TRUE(seed >= 1 && seed <= 254) << seed;
  // With one clue in a hole, the round trip has to carry a place as well as the order.
  Put(board, 3, 2);
  const MathBoard again(field, board.GetSavedData());
  EXPECT_EQ(valuesOf(again), valuesOf(board));
  EXPECT_EQ(again.GetSavedData(), board.GetSavedData());

  // Damaged ones: too few, outside, on a number, two in one hole.
  for (const auto& [saved, expected] :
       {std::pair<MathBoard::SavedData, MathBoard::SavedData>{{37, 2}, {37, -1, -1, -1, -1, -1}},
        {{37, 49, -2, 0, 1, 32000}, {37, -1, -1, -1, -1, -1}},
        {{37, 2, 2, -1, -1, -1}, {37, -1, 2, -1, -1, -1}}})
    EXPECT_EQ(MathBoard(field, saved).GetSavedData(), expected);
}

}  // namespace
}  // namespace math_puzzle

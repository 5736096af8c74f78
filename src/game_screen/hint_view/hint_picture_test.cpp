/*
 * Checks the pictures made from the pages that HintExplainer builds for a solution. Two tests look
 * at the last page, first as a map of rows and then cell by cell; the third goes through all the
 * pages, moving and still.
 */
#include "game_screen/hint_view/hint_picture.h"

#include <gtest/gtest.h>

#include "game_screen/smart_hint/hint_explainer.h"
#include "game_screen/smart_hint/smart_hint_helper.h"

namespace game_screen {
namespace {

using puzzle::GridPoint;

// The picture is finished within this statement, while the explainer still lives. There has to be
// at least one step for back().
HintPicture LastPage(const SmartHintSolution& solution, bool isMoving = true) {
  return {HintExplainer(solution).Steps().back(), isMoving};
}

// The upper rows, with a sign for each cell: "." is under the veil, "-" is plain; others are
// selected, near, the same number or an error.
std::string Rows(const HintPicture& picture, int count) {
  std::string rows;
  for (int cell = 0; cell < count * SmartHintHelper::GridSize; ++cell) {
    if (cell > 0 && cell % SmartHintHelper::GridSize == 0) rows += ' ';
    const auto ground = static_cast<int>(picture.Cells[cell].Ground);
    // The ground's number is the index of its sign, so the string must keep the order of
    // CellModifier.
    rows += picture.Page.IsOpen[cell] ? "-sn=e"[ground] : '.';
  }
  return rows;
}

// Two fours in other boxes leave one cell of the first box.
TEST(HintPictureTest, ADigitStandsOutAmongItsReasons) {
  const HintPicture picture = LastPage({.Type = HintSolution::last_remaining_cell,
                                        .Zone = ZoneType::BOX,
                                        .Num = 4,
                                        .Cell = {0, 2},
                                        .InterestingCells = {{4, 0}, {7, 1}},
                                        .InterestingRows = {{4, 0}, {7, 1}}});
  // Points are column, then row: {0, 2} is cell 2 * 9 + 0 = 18, the "s" of the third row. The
  // fours at {4, 0} and {7, 1} are the "=" in the rows that they close.
  EXPECT_EQ(Rows(picture, 4), "nnnn=nnnn nnnnnnn=n s--...... .........");
  EXPECT_EQ(picture.Cells[18].Digit, 4);
  ASSERT_TRUE(picture.Page.Binding);
  EXPECT_EQ(picture.Page.Binding->First, (GridPoint{0, 0}));
  EXPECT_EQ(picture.Page.Binding->Last, (GridPoint{2, 2}));
}

// The threes of the first box lie in one row, so the row has no other.
TEST(HintPictureTest, NotesAreMarkedByWhatBecomesOfThem) {
  const SmartHintSolution solution{.Type = HintSolution::pointing_pairs,
                                   .Zone = ZoneType::ROW,
                                   .Num = 3,
                                   .InterestingCells = {{0, 0}, {1, 0}},
                                   .InterestingNumbers = {3},
                                   .AllEdits = {1 << 3 | 1 << 5, 1 << 3},
                                   .CorrectedEdits = {{8, 1 << 2}},
                                   .WrongEdits = {1 << 3}};
  const HintPicture picture = LastPage(solution);
  EXPECT_EQ(Rows(picture, 3), "ss------- ---...... ---......");
  // A frame around the row would end at {8, 0}; this one ends where the first box does.
  EXPECT_EQ(picture.Page.Binding->Last, (GridPoint{2, 2})) << "the row is not framed";
  EXPECT_EQ(picture.Cells[0].Edits.Reasons, 1 << 3);
  // The five has no part in the hint, so it stays apart from the three, which is the reason.
  EXPECT_EQ(picture.Cells[0].Edits.Bold, 1 << 5);
  // Cell 8 is in the row but outside the box, so its three has to go.
  EXPECT_EQ(picture.Cells[8].Edits.Removed, 1 << 3);
}

TEST(HintPictureTest, StandsStillWhereItIsToldTo) {
  const SmartHintSolution solution{
      .Type = HintSolution::last_free_cell, .Zone = ZoneType::ROW, .Num = 3};
  const std::vector<ExplanationStep> steps = HintExplainer(solution).Steps();
  for (const ExplanationStep& step : steps)
    for (const bool isMoving : {true, false}) {
      const HintPicture picture(step, isMoving);
      const board::HighlightParams& cell = picture.Cells[0];
      // A moving page needs just one of the three to be new, a still page none. Binding is read
      // unasked, so each page of this hint must have a frame.
      EXPECT_EQ(picture.Page.Binding->IsNew || cell.Turn > 0 || cell.IsDigitNew, isMoving);
    }
}

}  // namespace
}  // namespace game_screen

/*
 * Checks highlights on a small board written as text. `Show` fills the cells from a string and
 * `Seen` gives back one letter per cell, so the expected picture can be laid out like the board it
 * comes from.
 */
#include "board/board_highlights.h"

#include <gtest/gtest.h>

#include <string>

namespace board {
namespace {

// A board of 4 by 4 with boxes of 2 by 2.
class BoardHighlightsTest : public testing::Test {
 protected:
  // Digits row by row, a point for none; "3!" is drawn as a mistake.
  void Show(std::string_view digits) {
    int index = 0;
    for (std::size_t i = 0; i < digits.size(); ++i) {
      // Spaces and marks take no cell: "2!.." fills cells 0, 1 and 2.
      if (digits[i] == ' ' || digits[i] == '!') continue;
      const bool isWrong = i + 1 < digits.size() && digits[i + 1] == '!';
      highlights.Show(index++, digits[i] == '.' ? 0 : digits[i] - '0', isWrong);
    }
  }
  std::string Seen() const {
    std::string all;
    for (int i = 0; i < 16; ++i) {
      if (i > 0 && i % 4 == 0) all += ' ';
      // The modifier's numeric value picks the letter, so this string has to follow the order of
      // the enum.
      all += ".SNIEC"[int(highlights.At(i))];
    }
    return all;
  }
  static std::vector<Area> AreasOf(int index) {
    Area row, column, box;
    const int x = index % 4, y = index / 4;
    for (int i = 0; i < 4; ++i) {
      row.push_back(y * 4 + i);
      column.push_back(i * 4 + x);
      // Index 6 is x = 2, y = 1: its box starts at column 2 of row 0 and holds 2, 3, 6 and 7.
      box.push_back((y / 2 * 2 + i / 2) * 4 + x / 2 * 2 + i % 2);
    }
    return {row, column, box};
  }

  BoardHighlights highlights{4, 4, AreasOf};
};

TEST_F(BoardHighlightsTest, EachSettingHasItsHighlight) {
  Show("1... .1.. ..1. 1..2");
  struct {
    BoardHighlights::Settings Settings;
    std::string Seen;
  } const cases[] = {
      {{false, false, false}, "S... .... .... ...."},
      {{true, false, false}, "SNNN NN.. N... N..."},
      {{false, true, false}, "S... .I.. ..I. I..."},
      {{false, false, true}, "S... .E.. .... E..."},  // one in its box, one in its column
      {{true, true, true}, "SNNN NE.. N.I. E..."},
  };
  for (const auto& each : cases) {
    // Nothing is cleared between the cases, so this also shows that `Select` drops the marks of
    // the one before.
    highlights.Select(0, 0, each.Settings);
    EXPECT_EQ(Seen(), each.Seen);
    EXPECT_EQ(highlights.HighlightedNote(), each.Settings.IdenticalNumbers ? 1 : 0);
  }
  highlights.Select(1, 0, {});
  EXPECT_EQ(Seen(), "NSNN NN.. .N.. .N..") << "an empty cell has no number to look for";
}

TEST_F(BoardHighlightsTest, AMistakeIsToldFromTheOthersWithItsNumber) {
  Show("2!... .... .2.. ....");
  highlights.HighlightSameNumbers(0, 0, 2);
  EXPECT_EQ(Seen(), "E... .... .I.. ....");
  highlights.Clear();
  highlights.HighlightSameNumbers(-1, -1, 2);
  EXPECT_EQ(Seen(), "I... .... .I.. ....") << "no cell is selected";
}

TEST_F(BoardHighlightsTest, ADigitRepeatedInTheBoxAloneIsAMistake) {
  Show("3... .3.. .... ..3.");
  EXPECT_TRUE(highlights.IsHasMistake(0, 0, 3));
  EXPECT_FALSE(highlights.IsHasMistake(2, 3, 3));
  // The order is that of the search: the row of (1, 1) yields 5, the column only 5 again, and the
  // box adds 0.
  EXPECT_EQ(highlights.FindRepeatNumbers(1, 1, 3), (std::vector{5, 0}));
}

}  // namespace
}  // namespace board

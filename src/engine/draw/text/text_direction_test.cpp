/*
 * Runs each case through ShapeAndOrder and FromLeftToRight as one single line, then compares what
 * a reader would see from left to right with the expected letters.
 */
#include "engine/draw/text/text_direction.h"

#include <gtest/gtest.h>

namespace {

// The letters as they are seen from left to right.
std::u32string Seen(std::u32string letters) {
  // Changes the copy in place, so the indexes below belong to the shaped letters; one that melted
  // into its neighbour is 0 by now and left out.
  const engine::DirectionLevels levels = engine::ShapeAndOrder(letters);
  std::u32string seen;
  for (const int index : engine::FromLeftToRight(levels))
    if (letters[index]) seen += letters[index];
  return seen;
}

TEST(TextDirection, PutsLettersInTheOrderTheyAreSeen) {
  const struct {
    const char* What;
    std::u32string Text, Seen;
  } cases[] = {
      {"joined letters", U"بيت", U"\uFE96\uFEF4\uFE91"},
      {"letters that melt into one", U"سلام", U"\uFEE1\uFEFC\uFEB3"},
      {"the same behind another word", U"قم لا", U"\uFEFB \uFEE2\uFED7"},
      {"vowel marks take no room of their own", U"بَب", U"\uFE90\u064E\uFE91"},
      {"numbers and brackets", U"אב (12:30) ג", U"ג (12:30) בא"},
      {"a word within another language", U"Level אבג now", U"Level גבא now"},
      {"another language within", U"אב Hard גד", U"דג Hard בא"},
      {"what was put in order before", U"\uFE96\uFEF4\uFE91 (7)", U"\uFE96\uFEF4\uFE91 (7)"},
  };
  // The name goes into the message, since a failed comparison alone does not tell which case it
  // was.
  for (const auto& each : cases) EXPECT_EQ(Seen(each.Text), each.Seen) << each.What;
}

}  // namespace

/*
 * Tests the text form and the build check on one sound board of 27 cages, with the first cell as
 * its only given. The bad lines and faulty builds come from small changes to this board's text, so
 * that each case shows one particular complaint.
 */
#include "level.h"

#include <gtest/gtest.h>

#include <stdexcept>

#include "random_level_for_tests.h"

namespace {

using namespace levels;

// Each cage is three cells of a row inside a box.
const std::string Digits =
    "123456789456789123789123456214365897365897214897214365531642978642978531978531642";
const std::string Givens = "1" + std::string(80, '0');
const std::string Marks =
    "AAABBBCCCDDDEEEFFFGGGHHHIIIJJJKKKLLLMMMNNNOOOPPPQQQRRRSSSTTTUUUVVVWWWXXXYYYZZZaaa";

TEST(Level, SurvivesItsText) {
  const std::string text = Digits + " " + Givens + " " + Marks + " 17";
  const Level level = ParseLevel(text);
  EXPECT_EQ(level.Id, 17);
  EXPECT_EQ(level.Givens, CellSet(0));
  // Cage 8 is the last one of row 3, marked I.
  EXPECT_EQ(CagesOf(level)[8].Sum, 4 + 5 + 6);
  EXPECT_EQ(FaultOf(level), "");
  // Comes back unchanged because the marks already stand in the order in which ToText gives them
  // out.
  EXPECT_EQ(ToText(level), text);
}

TEST(Level, RefusesLinesThatAreNone) {
  // In turn: an empty line, no id, id 0, a letter after the id, 82 marks, givens other than 0 and
  // 1, and the digit 0.
  const std::string lines[] = {
      "",
      Digits + " " + Givens + " " + Marks,
      Digits + " " + Givens + " " + Marks + " 0",
      Digits + " " + Givens + " " + Marks + " 1x",
      Digits + " " + Givens + " " + Marks + "A 1",
      Digits + " " + Digits + " " + Marks + " 1",
      "0" + Digits.substr(1) + " " + Givens + " " + Marks + " 1",
  };
  for (const std::string& line : lines)
    EXPECT_THROW(ParseLevel(line), std::invalid_argument) << line;
}

TEST(Level, NamesFaultsOfItsBuild) {
  const auto faultWith = [](const std::string& digits, const std::string& firstMarks) {
    return FaultOf(ParseLevel(digits + " " + Givens + " " + firstMarks +
                              Marks.substr(firstMarks.size()) + " 1"));
  };
  std::string swapped = Digits;
  // Both digits stay in row 1, which remains complete, so column 1 is the first house to lack a
  // digit.
  std::swap(swapped[0], swapped[1]);
  EXPECT_EQ(faultWith(swapped, ""), "column 1 lacks a digit");
  EXPECT_EQ(faultWith(Digits, "AAAABBCCC"), "");
  // Six different digits, so only the size is wrong.
  EXPECT_EQ(faultWith(Digits, "AAAAAACCC"), "the cage at r1c1 is too large");
  // r1c3 belongs to the other cage and cuts r1c4 off from r1c1 and r1c2.
  EXPECT_EQ(faultWith(Digits, "AABABBCCC"), "the cage at r1c1 falls apart");
  // The fifth cell is r2c1, which holds 4 just as r1c4 does; five cells are still allowed.
  EXPECT_EQ(faultWith(Digits, "AAAABBCCCADDEEEFFF"), "the cage at r1c1 repeats a digit");
}

}  // namespace

#include "math_puzzle/generator/math_puzzle_generator.h"

#include <gtest/gtest.h>

#include <sstream>

#include "engine/base/files.h"
#include "source_folder.h"

namespace math_puzzle {
namespace {

// Whoever plays on has the same level before him, whatever becomes of the generator. These have
// been found by another program that follows the same rules.
TEST(MathPuzzleGeneratorTest, ACodeGivesTheSameLevelForEver) {
  const struct {
    const char* Code;
    MpField Level;
  } cases[] = {
      {"iJOJMgcAAhQE",
       {u"G+.+F=M"
        u"      -"
        u"H+.-H=G"
        u"+     +"
        u"H+H+D=."
        u"=     ="
        u".     .",
        u"BGROX", 7}},
      // Turned, with long sums.
      {"hFfjAgsLBTIF",
       {u"    .÷J=.  "
        u"    -   +  "
        u"E×K=.   .  "
        u"+   +   =  "
        u".   Y-Y+.=^"
        u"=   = -   -"
        u"]-.+.=.   ."
        u"  ÷   +   ="
        u"  .   X-K=."
        u"  =   =    "
        u"  D+.=O    ",
        u"\\i[^YLGQNCbLD", 11}},
      // The seed has no opposite.
      {"AAAAgAkJBBQF",
       {u".+H+J=.  "
        u"+   -    "
        u"F-D=.    "
        u"=   -    "
        u"G .×E=Q D"
        u"    +   +"
        u"    .-J=F"
        u"    =   ="
        u"  B+.-.=.",
        u"RCBEORIK", 9}},
  };
  for (const auto& [code, level] : cases) {
    EXPECT_EQ(MathPuzzleGenerator::GenerateLevel(code), level) << code;
    EXPECT_EQ(MpGenParams::Decode(code)->Encode(), code);
  }
}

TEST(MathPuzzleGeneratorTest, TheGameHasTheLevelsThatItAlwaysHad) {
  std::istringstream codes(*engine::ReadText(CAGEGRID_ROOT "/assets/math_puzzle/levels.txt"));
  int count = 0;
  std::uint64_t hash = 0xcbf29ce484222325;  // FNV-1a, over all characters
  for (std::string code; codes >> code; ++count) {
    const auto made = MathPuzzleGenerator::GenerateField(*MpGenParams::Decode(code));
    ASSERT_TRUE(made && made->Attempts == 1) << code;
    for (const char16_t letter : made->Field.Cells + made->Field.Clues)
      hash = (hash ^ letter) * 0x100000001b3;
  }
  EXPECT_EQ(count, 40);
  EXPECT_EQ(hash, 0x8ba07360f6571e06);
}

TEST(MathPuzzleGeneratorTest, ALaterAttemptIsFoundAgainByItsOwnCode) {
  // From -1 on: 1, 2, 3. Seed 0 would give another level each time.
  const auto made = MathPuzzleGenerator::GenerateField(*MpGenParams::Decode("/////wsAAwoG"));
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Attempts, 4);
  EXPECT_EQ(made->Params.Encode(), "AwAAAAsAAwoG");
  EXPECT_EQ(MathPuzzleGenerator::GenerateLevel("AwAAAAsAAwoG"), made->Field);
}

TEST(MathPuzzleGeneratorTest, WhatHasNoLevelSaysSo) {
  const auto codeOf = [](MpGenParams params) { return params.Encode(); };
  for (const std::string& code :
       {std::string(), std::string("iJOJMgcAAhQ"), std::string("iJOJMgcAAh!E"),
        std::string("iJOJMgcAAhQ="), std::string("iJOJMgcA"),
        codeOf({.seed = 5, .size = 11, .emptyPerc = 3, .maxValue = 1, .maxLenght = 5}),
        codeOf({.seed = 5, .size = 0, .emptyPerc = 3, .maxValue = 50, .maxLenght = 5}),
        codeOf({.seed = 5, .size = 1, .emptyPerc = 3, .maxValue = 50, .maxLenght = 5}),
        // There are more than twenty holes, whatever the seed.
        codeOf({.seed = 5, .size = 33, .emptyPerc = 3, .maxValue = 50, .maxLenght = 5})})
    EXPECT_FALSE(MathPuzzleGenerator::GenerateLevel(code)) << code;
}

}  // namespace
}  // namespace math_puzzle

/*
 * Checks the levels that come with the game, and the examination itself. One test wants no fault
 * in the shipped folder, one makes some waves anew and compares them with the files, and one
 * writes a spoilt folder and looks for each expected message among the faults.
 */
#include "collection.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <span>
#include <thread>

#include "engine/device/test_folder.h"
#include "report.h"
#include "source_folder.h"

namespace {

using namespace levels;

const std::string Shipped = CAGEGRID_ROOT "/content/levels";

// hardware_concurrency returns 0 when the number is unknown, and with 0 threads ForEachIndex would
// examine nothing.
int ThreadCount() { return static_cast<int>(std::max(1u, std::thread::hardware_concurrency())); }

TEST(Collection, ShippedLevelsAreSound) {
  EXPECT_EQ(FindFaults(Shipped, ThreadCount()), std::vector<std::string>());
}

// The same seed gives the same levels on every machine.
TEST(Collection, ShippedLevelsCanBeMadeAgain) {
  for (int shelf : {0, 1, 2, 3, 10}) {
    const int wave = 8;  // givens fill no line of its first easy level
    const auto made = MakeShelfWave(shelf, wave, ShippedSeed);
    const auto shipped = ReadLevels(Shipped + "/" + Shelves()[shelf].File);
    // Wave 8 covers the indices 40 to 44. Comparing levels with == includes their ids, here 41 to
    // 45.
    EXPECT_TRUE(std::ranges::equal(made, std::span(shipped).subspan(wave * WaveLength, WaveLength)))
        << Shelves()[shelf].File;
  }
}

TEST(Collection, FindsEveryKindOfFault) {
  const engine::TestFolder testFolder;
  const std::string folder = testFolder.Path;
  auto easy = ReadLevels(Shipped + "/easy.txt");
  easy.resize(6);
  easy[1].Id = 9;
  easy[2].Givens = {};  // only the cages are left, too few for one solution
  // One cage over the whole board is too large as well, but FaultOf looks for repeated digits
  // first.
  easy[3].Cages.fill(0);
  // Brings its id 5 along, which fits this place, so that only the difficulty is wrong.
  easy[4] = ReadLevels(Shipped + "/evil.txt")[4];
  // Copied field by field so that the id stays 6 and only the board is a twin.
  easy[5].Solution = easy[0].Solution;
  easy[5].Cages = easy[0].Cages;
  easy[5].Givens = easy[0].Givens;
  WriteLevels(folder + "/easy.txt", easy);
  const auto faults = FindFaults(folder, 2);

  const std::string hardest = InfoOf(SolveByReason(easy[4]).Hardest()).Name;
  for (const std::string& expected : std::initializer_list<std::string>{
           "easy.txt has 6 levels instead of 1000",
           "easy.txt 9: its id is out of order",
           "easy.txt 3: it has a second solution",
           "easy.txt 4: the cage at r1c1 repeats a digit",
           "easy.txt 5: its hardest technique is " + hardest,
           "easy.txt 6: its board is that of easy.txt 1",
           "medium.txt has 0 levels instead of 1000",
           "README.md is out of date",
       })
    EXPECT_TRUE(std::ranges::count(faults, expected)) << expected;
}

}  // namespace

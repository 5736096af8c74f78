/*
 * Checks the board collections on small packs written into a temporary content folder: how records
 * become level configs, which levels are kept, and when a lookup gives nothing or throws. Fixture
 * tests make a collection from JSON settings and ask it for levels by Id, by difficulty or with a
 * list of Ids to leave out. Packs hold JSON text or BinarySerializer output under the same
 * resource name.
 */
#include "puzzle/model/board_collection.h"

#include <gtest/gtest.h>

#include "core/packages/qpk_package_writer.h"
#include "core/storage/binary_serializer.h"
#include "engine/base/json.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "puzzle/model/board_enumerable.h"

namespace puzzle {
namespace {

class BoardCollectionTest : public testing::Test {
 protected:
  // The member initializers have run by now, so _before holds the old folders when Content
  // changes.
  BoardCollectionTest() { engine::Folders::Get().Content = _folder.Path; }
  ~BoardCollectionTest() override { engine::Folders::Get() = _before; }

  // ASSERT_TRUE needs a function that returns void, and its failure leaves only this helper: the
  // test goes on.
  static void WritePack(const std::string& name, const engine::Bytes& content) {
    core::QPKPackageWriter package;
    ASSERT_TRUE(package.AddResource(LevelPackResource, content));
    ASSERT_TRUE(engine::WriteWhole(engine::Folders::Get().Content / name, package.ToBytes()));
  }

 private:
  engine::TestFolder _folder;
  engine::Folders _before = engine::Folders::Get();
};

TEST_F(BoardCollectionTest, JigsawLevelsGetTheRegionsOfTheirPattern) {
  const std::string boards = R"([
      {"Id": 1, "ConstValues": [0,0,0,0,0,0,0,0], "IdealValues": [1,2,3,4,3,4,1,2], "PatternId": 7,
       "Difficulty": 1},
      {"Id": 2, "ConstValues": [1,0,0,0,0,0,0,0], "IdealValues": [1,2,3,4,3,4,1,2], "PatternId": 7,
       "Difficulty": 4}])";
  WritePack("boards.qpk", {boards.begin(), boards.end()});
  engine::WriteWhole(engine::Folders::Get().Content / "patterns.json",
                     R"({"7": ["1110", "1000"]})");
  auto collection = engine::FromJson<BoardCollectionJigsaw>(
      R"({"Width": 4, "Height": 2, "MaxNumber": 4, "_boardDataFiles": ["boards.qpk"],
          "LevelsCount": 2, "_patternsJson": "patterns.json", "fromDifficulty": 2,
          "toDifficulty": 4})");
  ASSERT_TRUE(collection);
  EXPECT_FALSE(collection->TryGetLevel({.DifficultyFactor = 4})) << "no pack was read so far";
  // A lookup by Id opens the pack, so the search by difficulty that found nothing above succeeds
  // further down.
  EXPECT_TRUE(collection->TryGetLevel({.Id = 2}));

  bool anyGot = true;
  const auto level = collection->TryGetLevelFilteredOrAny({1}, anyGot);
  ASSERT_TRUE(level);
  EXPECT_FALSE(anyGot);
  // Indices run along the rows, x + 4 * y, so the ones in "1110" and "1000" are the cells 0, 1, 2
  // and 4.
  EXPECT_EQ(dynamic_cast<const JigsawLevelConfig&>(*level).Groups,
            (std::vector<std::vector<int>>{{0, 1, 2, 4}, {3, 5, 6, 7}}));
  EXPECT_TRUE(collection->TryGetLevel({.DifficultyFactor = 4}));
  EXPECT_FALSE(collection->TryGetLevel({.Id = 1})) << "too easy to be kept";
}

TEST_F(BoardCollectionTest, KakuroSumsStandBeforeTheirRuns) {
  KakuroBoard board;
  board.Id = 1;
  // Covers the 3 by 2 cells inside, without the first row and column: "12." goes to the indices 5
  // to 7, with 0 for the dot, and "398" to 9 to 11.
  board.CellsData = "12.398";
  board.VisibilityData = "/////1//////";
  WritePack("boards.qpk", *core::BinarySerializer().Serialize(std::vector{board}));
  auto collection = engine::FromJson<BoardCollectionKakuro>(
      R"({"Width": 4, "Height": 3, "_boardDataFiles": ["boards.qpk"], "LevelsCount": 1})");
  ASSERT_TRUE(collection);
  const auto level = collection->TryGetLevel({.Id = 1});
  ASSERT_TRUE(level);
  const auto& kakuro = dynamic_cast<const KakuroLevelConfig&>(*level);
  EXPECT_EQ(kakuro.CellsData, (std::vector<int>{0, 0, 0, 0, 0, 1, 2, 0, 0, 3, 9, 8}));
  // A sum stands left of its run: 1 + 2 = 3 at index 4, and 3 + 9 + 8 = 20 at index 8.
  EXPECT_EQ(kakuro.CellsKeysHorizontalData,
            (std::vector<int>{0, 0, 0, 0, 3, 0, 0, 0, 20, 0, 0, 0}));
  // Here it stands above: 1 + 3 = 4 and 2 + 9 = 11 in the first row, and the lone 8 has its sum in
  // the dot's cell, index 7.
  EXPECT_EQ(kakuro.CellsKeysVerticalData, (std::vector<int>{0, 4, 11, 0, 0, 0, 0, 8, 0, 0, 0, 0}));
  EXPECT_EQ(kakuro.CellsVisibilityData, (std::vector<int>{0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 0}));
}

TEST_F(BoardCollectionTest, AKakuroLevelOfAnotherSizeIsAnError) {
  std::vector<KakuroBoard> boards(2);
  // Five characters for six inner cells; the other board has all six but no visibility set.
  boards[0].CellsData = "12.39";
  boards[0].VisibilityData = "////////////";
  boards[1].Id = 1;
  boards[1].CellsData = "12.398";
  WritePack("boards.qpk", *core::BinarySerializer().Serialize(boards));
  auto collection = engine::FromJson<BoardCollectionKakuro>(
      R"({"Width": 4, "Height": 3, "_boardDataFiles": ["boards.qpk"], "StartIndex": 0,
          "LevelsCount": 2})");
  ASSERT_TRUE(collection);
  for (const int id : {0, 1}) EXPECT_THROW(collection->TryGetLevel({.Id = id}), std::runtime_error);
}

TEST(BoardEnumerable, TakesOneRecordAfterTheOther) {
  // Braces and brackets inside a text must not end the record, nor may the nested objects of the
  // second one.
  BoardEnumerable<KakuroBoard> boards(
      R"( [{"Id": 1, "CellsData": "}\"]{\\"}, {"Id": 2, "More": [{}, {}]}] )");
  EXPECT_EQ(boards.Count(), 2);
  auto next = boards.GetEnumerator();
  EXPECT_EQ(next()->CellsData, R"(}"]{\)");
  EXPECT_EQ(next()->Id, 2);
  EXPECT_FALSE(next());
  EXPECT_FALSE(next());

  // The last of these has matching braces, so it is cut out as a record and fails only in the JSON
  // parser.
  for (const char* damaged : {"", "[", "{}", "[7]", "[{]", R"([{"Id": "}])", R"([{"Id": [}])"})
    EXPECT_THROW(BoardEnumerable<KakuroBoard>(damaged).GetEnumerator()(), core::FormatError)
        << damaged;
}

TEST_F(BoardCollectionTest, ADamagedPackIsAnErrorEveryTime) {
  auto collection = engine::FromJson<BoardCollectionKiller>(
      R"({"_boardDataFiles": ["boards.qpk"], "LevelsCount": 100})");
  ASSERT_TRUE(collection);
  EXPECT_THROW(collection->TryGetLevel({.Id = 1}), std::runtime_error) << "missing";
  WritePack("boards.qpk", {1, 2, 3});
  EXPECT_THROW(collection->TryGetLevel({.Id = 1}), std::runtime_error) << "no levels";
  EXPECT_FALSE(collection->TryGetLevel({.Id = 101})) << "beyond the last no pack is opened";
}

TEST_F(BoardCollectionTest, LevelsAreDealtFromThePacksThatCanBeRead) {
  auto collection = engine::FromJson<BoardCollectionKiller>(
      R"({"Width": 1, "Height": 1, "SplitFactor": 2, "LevelsCount": 4,
          "_boardDataFiles": ["cut.qpk", "whole.qpk"]})");
  ASSERT_TRUE(collection);
  WritePack("cut.qpk", {1, 2, 3});
  bool anyGot = false;
  const auto deal = [&](const std::vector<int>& exclude) {
    const auto level = collection->TryGetLevelFilteredOrAny(exclude, anyGot);
    return level ? level->LevelId : 0;
  };
  // One pack is damaged and the other not there yet: dealing gives no level, where a lookup by Id
  // throws.
  EXPECT_EQ(deal({}), 0) << "none can";

  std::vector<KillerBoard> boards(2);
  for (int i = 0; i < 2; ++i)
    boards[i].Id = 3 + i, boards[i].IdealValues = boards[i].ConstValues = {1};
  WritePack("whole.qpk", *core::BinarySerializer().Serialize(boards));
  // Repeated, since a single 4 could come by chance if 3 were still among the choices.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(deal({3}), 4);
  EXPECT_FALSE(anyGot);
  EXPECT_GE(deal({3, 4}), 3) << "all were dealt: the dealing begins anew";
  EXPECT_TRUE(anyGot);
}

}  // namespace
}  // namespace puzzle

/*
 * Checks the rules that set the even-odd, jigsaw and kakuro boards apart, and that levels come
 * back whole from binary storage. The board tests build a small config with Sized, make level data
 * from it, and drive the model through SetCell and ToggleEdit as a player would. The storage test
 * hands configs and data to ExpectSurvives, which writes them, reads them back through base class
 * pointers and compares both sides as JSON.
 */
#include "core/storage/binary_serializer.h"
#include "engine/base/json.h"
#include "puzzle/model/classic_like_board_model.h"
#include "puzzle/model/jigsaw_board_model.h"
#include "puzzle/model/kakuro_board_model.h"
#include "puzzle/model/level_fixture.h"

namespace puzzle {
namespace {

using EventType = CellChangedMeta::EventType;

class VariantsTest : public LevelFixture {
 protected:
  template <class Config>
  static Config Sized(GameMode mode, int width, int height, int maxNumber,
                      std::vector<int> solution) {
    Config config;
    config.Mode = mode;
    config.Width = width;
    config.Height = height;
    config.MaxNumber = maxNumber;
    // Needs the size of the solution, so it has to come before the move below, which may leave the
    // vector empty.
    config.CellsVisibilityData.assign(solution.size(), 0);
    config.CellsData = std::move(solution);
    return config;
  }
};

TEST_F(VariantsTest, EvenOddTakesOnlyDigitsLikeTheAnswer) {
  auto config = Sized<EvenOddLevelConfig>(GameMode::EvenOdd, 9, 9, 9, Solution());
  config.NonetWidth = config.NonetHeight = 3;
  const auto data = NewData<EvenOddLevelData>(config);
  EvenOddBoardModel model(*data, config);
  // 3 is odd and the answer is even, so neither the digit nor the note 1 may reach the board, and
  // no undo step may be kept for them.
  model.SetCell({3, 0}, 3, false, false);  // the answer is 4
  model.ToggleEdit({3, 0}, 1, false);
  EXPECT_TRUE(data->History.empty());
  // Wrong, but even like the answer 4: parity decides what is taken, not correctness.
  model.SetCell({3, 0}, 6, false, false);
  EXPECT_EQ(model.GetCell(3), 6);
}

TEST_F(VariantsTest, JigsawRegionsStandInForBoxes) {
  auto config = Sized<JigsawLevelConfig>(GameMode::Jigsaw, 4, 2, 4, {1, 2, 3, 4, 3, 4, 1, 2});
  // Cells are numbered row by row, 4 to a row, so cell 4 is the first one of the second row.
  config.Groups = {{0, 1, 2, 4}, {3, 5, 6, 7}};
  const auto data = NewData<JigsawLevelData>(config);
  JigsawBoardModel model(*data, config);
  Settings().SetValue(SettingsItemType::AutoRemoveNotes, true);
  model.ToggleEdit({0, 1}, 2, false);
  model.ToggleEdit({2, 1}, 2, false);
  // Cell 1 shares neither row nor column with cell 4, so the note there can vanish through the
  // region alone. Cell 6 has nothing in common with cell 1 and keeps its note.
  model.SetCell({1, 0}, 2, false, false);
  EXPECT_EQ(model.GetEditsBits(4), 0) << "the same region";
  EXPECT_NE(model.GetEditsBits(6), 0) << "another one";
  // Overwritten at each change, so in the end it holds the flags of the last digit. That digit, in
  // cell 4, fills the region {0, 1, 2, 4} and column 0 together, while row 1 still has empty
  // cells.
  EventType flags = EventType::None;
  model.CellChanged.Add(&model, [&](CellChangedMeta& meta) { flags = meta.Type; });
  for (const int cell : {0, 2})
    model.SetCell(model.GetInverseFlattenIndex(cell), config.CellsData[cell], false, false);
  model.SetCell({0, 1}, 3, false, false);
  EXPECT_TRUE(HasFlagFast(flags, With(EventType::NonetComplete, EventType::VLineComplete)));
}

TEST_F(VariantsTest, KakuroKnowsItsRunsAndTheirDigits) {
  // Border above and left; two runs of three cells across.
  auto config =
      Sized<KakuroLevelConfig>(GameMode::Kakuro, 4, 3, 9, {0, 0, 0, 0, 0, 1, 2, 4, 0, 3, 9, 8});
  // Each sum stands in the border cell in front of its run: 7 is 1 + 2 + 4 and 20 is 3 + 9 + 8.
  // The vertical ones are 4 for 1 + 3, 11 for 2 + 9 and 12 for 4 + 8.
  config.CellsKeysHorizontalData = {0, 0, 0, 0, 7, 0, 0, 0, 20, 0, 0, 0};
  config.CellsKeysVerticalData = {0, 4, 11, 12, 0, 0, 0, 0, 0, 0, 0, 0};
  const auto data = NewData<KakuroLevelData>(config);
  KakuroBoardModel model(*data, config);
  model.InitializeDataSelectedCell();
  EXPECT_EQ(data->SelectedCellPosition, SelectedCellPosition(1, 1));

  CombinationsHelper::Combinations row, column;
  CombinationsHelper::GetCombinations({1, 1}, model, row, column);
  // 7 in three different digits can only be 1 + 2 + 4, and 4 in two only 1 + 3, as 2 + 2 would
  // repeat a digit.
  EXPECT_EQ(row.Digits, (std::vector<int>{1, 2, 4}));
  EXPECT_EQ(column.Digits, (std::vector<int>{1, 3}));
  model.SetCell({2, 1}, 3, false, false);
  CombinationsHelper::GetCombinations({1, 1}, model, row, column);
  EXPECT_TRUE(row.Digits.empty()) << "no set of 7 has a 3";
  CombinationsHelper::GetCombinations({0, 0}, model, row, column);
  EXPECT_TRUE(row.Digits.empty()) << "a cell at the edge has no clue";
  // Two cells, digits up to 9, sum 17.
  EXPECT_EQ(CombinationsHelper::GetCombinations(2, 9, 17), (std::vector<int>{8, 9}));
  EXPECT_FALSE(model.IsCellMutable(0));

  // Leaves 11 sums for 12 cells, which the constructor must refuse.
  config.CellsKeysVerticalData.pop_back();
  EXPECT_THROW(KakuroBoardModel(*data, config), std::invalid_argument) << "it is damaged";
}

// Storing ---------------------------------------------------------------------------------------

template <class Config, class Data>
void ExpectSurvives(const Config& config, const Data& data) {
  // A failed ASSERT leaves this helper but not the test that called it, so the calls after it
  // still run.
  core::BinarySerializer serializer;
  const std::unique_ptr<LevelConfig> storedConfig = std::make_unique<Config>(config);
  const auto configBytes = serializer.Serialize(storedConfig);
  ASSERT_TRUE(configBytes);
  const auto readConfig =
      serializer.Deserialize<std::unique_ptr<LevelConfig>>(*configBytes, nullptr);
  ASSERT_TRUE(readConfig);
  // Guards the cast to a reference below, which would throw if another type had been read.
  ASSERT_TRUE(dynamic_cast<Config*>(readConfig.get()));
  EXPECT_EQ(engine::ToJson(*readConfig), engine::ToJson(static_cast<const LevelConfig&>(config)));
  EXPECT_EQ(engine::ToJson(dynamic_cast<Config&>(*readConfig)), engine::ToJson(config));

  // Written as a plain object but read through a pointer to the base, so the bytes themselves must
  // tell which kind of data they hold.
  const auto dataBytes = serializer.Serialize(data);
  ASSERT_TRUE(dataBytes);
  const auto readData = serializer.Deserialize<std::unique_ptr<LevelData>>(*dataBytes, nullptr);
  ASSERT_TRUE(readData);
  EXPECT_TRUE(dynamic_cast<Data*>(readData.get()));
  EXPECT_EQ(engine::ToJson(*readData), engine::ToJson(static_cast<const LevelData&>(data)));
}

TEST_F(VariantsTest, LevelsSurviveBeingStored) {
  KillerLevelConfig killer = Killer({{0, 1, 2}, {3, 12}});
  const auto data = NewData(killer);
  KillerBoardModel model(*data, killer);
  // Settings, digits and a note are put in first, so the comparison covers a level in the middle
  // of play and not just a fresh one.
  data->FastMode = true;
  data->SetHintsCount(7);
  model.SetCell({0, 0}, 1, false, false);
  model.ToggleEdit({3, 3}, 5, false);
  model.SetCell({4, 4}, killer.CellsData[40], true, false);
  ExpectSurvives(killer, *data);

  auto signs = Sized<MoreLessLevelConfig>(GameMode::MoreLess, 2, 1, 2, {1, 2});
  signs.SignsInfo = "..<.....";
  ExpectSurvives(signs, *NewData<MoreLessLevelData>(signs));
  auto jigsaw = Sized<JigsawLevelConfig>(GameMode::Jigsaw, 2, 1, 2, {1, 2});
  // The second region is empty and has to come back as an empty one, not be dropped.
  jigsaw.Groups = {{0, 1}, {}};
  ExpectSurvives(jigsaw, *NewData<JigsawLevelData>(jigsaw));
  auto kakuro = Sized<KakuroLevelConfig>(GameMode::Kakuro, 2, 1, 2, {0, 2});
  kakuro.DeadPoints = {0, 0};
  ExpectSurvives(kakuro, *NewData<KakuroLevelData>(kakuro));
}

}  // namespace
}  // namespace puzzle

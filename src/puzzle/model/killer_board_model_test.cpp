/*
 * Tests the cage board together with what hangs on it: the order of events, the verdict on cages,
 * completion, undo with hints, neighbours and points. Levels come from the fixture's Killer, which
 * takes the first cages; the expected results show the cells left over caged row by row. Diary
 * turns events into text, so that one comparison checks their order, flags and counters.
 */
#include "puzzle/model/killer_board_model.h"

#include "engine/base/json.h"
#include "puzzle/model/level_fixture.h"
#include "puzzle/model/score_handler.h"

namespace puzzle {
namespace {

using EventType = CellChangedMeta::EventType;

// Writes down every event of a board, with its cell and flags.
struct Diary : engine::Trackable {
  std::string Text;

  explicit Diary(IBoardModel& model) : _model(model) {
    model.CellChanged.Add<&Diary::OnCellChanged>(this);
    model.AfterCellChanged.Add<&Diary::OnAfterCellChanged>(this);
    model.AfterCellStateChanged.Add<&Diary::OnStateChanged>(this);
  }
  // An entry reads name, cell, flags, mistakes, turns: changed1:0/m0t1 is cell 1 with no flags, no
  // mistake and one turn. The counters are read at the moment of the event, so the text also shows
  // when they move.
  void Write(const char* what, const CellChangedMeta& meta) {
    Text += what + std::to_string(_model.Index(meta.CellPosition)) + ":" +
            std::to_string(static_cast<int>(meta.Type)) + "/m" +
            std::to_string(_model.Data().Statistics.Mistakes) + "t" +
            std::to_string(_model.Data().Statistics.Turns) + " ";
  }
  void OnCellChanged(CellChangedMeta& meta) { Write("changed", meta); }
  void OnAfterCellChanged(CellChangedMeta& meta) { Write("after", meta); }
  void OnStateChanged(CellChangedMeta& meta, CellState) { Write("state", meta); }
  std::string Take() { return std::exchange(Text, {}); }

 private:
  IBoardModel& _model;
};

class KillerBoardModelTest : public LevelFixture {
 protected:
  void SetUp() override {
    // The tests below count on both: a wrong digit becomes a mistake, and a digit removes the same
    // note from cells that see it.
    for (const auto item : {SettingsItemType::AutoCheckMistakes, SettingsItemType::AutoRemoveNotes})
      Settings().SetValue(item, true);
  }
  void Play(KillerBoardModel& model, int cell, int digit) {
    model.SetCell(model.GetInverseFlattenIndex(cell), digit, false, false);
  }
};

TEST_F(KillerBoardModelTest, OneDigitTellsEverybodyInOrder) {
  const KillerLevelConfig config = Killer({{0, 1, 2}});
  const auto data = NewData(config);
  KillerBoardModel model(*data, config);
  // Cell 5 shares the row with cell 1, so this note goes when the 7 is played. The diary is opened
  // afterwards and doesn't hold the note's own event.
  model.ToggleEdit({5, 0}, 7, false);
  Diary diary(model);

  Play(model, 1, 7);  // wrong, in a cage of three
  // The digit comes first, before its mistake is counted, then its cage mates 0 and 2 as updates,
  // 128, then the rest of its own events. The lost note follows as a second turn, with updates for
  // the others in cell 5's cage, 3 to 8.
  EXPECT_EQ(diary.Take(),
            "changed1:0/m0t1 "
            "changed0:128/m1t1 after0:128/m1t1 changed2:128/m1t1 after2:128/m1t1 "
            "after1:0/m1t1 state1:0/m1t1 "
            "changed5:0/m1t2 changed3:128/m1t2 after3:128/m1t2 changed4:128/m1t2 after4:128/m1t2 "
            "changed6:128/m1t2 after6:128/m1t2 changed7:128/m1t2 after7:128/m1t2 "
            "changed8:128/m1t2 after8:128/m1t2 after5:0/m1t2 ");
  EXPECT_EQ(data->History.size(), 2u)
      << "the note and the digit can be undone, what follows them not";
  EXPECT_EQ(data->History.back().Cells[1], 0) << "the board before the digit";
}

TEST_F(KillerBoardModelTest, CagesThatCantComeRightAreShown) {
  // The solution begins 1 2 3 4 5: a cage of three with the sum 6, one of two with the sum 9.
  const KillerLevelConfig config = Killer({{0, 1, 2}, {3, 4}});
  // Against 6, 1 + 6 is over, 1 + 5 leaves cell 2 nothing and 1 + 2 is still open. Against 9, 4 +
  // 6 is over and 4 + 5 is right.
  const struct {
    const char* Story;
    std::vector<std::pair<int, int>> Digits;
    std::vector<int> Wrong;  // cells that are shown as wrong
  } cases[] = {
      {"over the sum, a cell empty", {{0, 1}, {1, 6}}, {0, 1, 2}},
      {"at the sum, a cell empty", {{0, 1}, {1, 5}}, {0, 1, 2}},
      {"below the sum", {{0, 1}, {1, 2}}, {}},
      {"full with another sum", {{3, 4}, {4, 6}}, {3, 4}},
      {"full and right", {{3, 4}, {4, 5}}, {}},
  };
  for (const auto& [story, digits, wrong] : cases) {
    const auto data = NewData(config);
    KillerBoardModel model(*data, config);
    // Set anew for each case, because the loop ends by switching HighlightDuplicates off. That
    // switch alone has to be enough for sums to be judged.
    Settings().SetValue(SettingsItemType::AutoCheckMistakes, false);
    Settings().SetValue(SettingsItemType::HighlightDuplicates, true);
    for (const auto& [cell, digit] : digits) Play(model, cell, digit);
    std::vector<int> shown;
    for (int cell = 0; cell < 5; ++cell)
      if (model.GetCellSate(cell) == CellState::Error) shown.push_back(cell);
    EXPECT_EQ(shown, wrong) << story;
    EXPECT_EQ(data->Statistics.Mistakes, 0) << "sums are no mistakes: " << story;

    Settings().SetValue(SettingsItemType::HighlightDuplicates, false);
    EXPECT_NE(model.GetCellSate(0), CellState::Error) << "nothing is judged with both switches off";
  }
}

TEST_F(KillerBoardModelTest, TheLastDigitCompletesEverything) {
  const KillerLevelConfig config = Killer({{79, 80}});
  const auto data = NewData(config);
  KillerBoardModel model(*data, config);
  EventType last = EventType::None;
  // Updates are skipped, or those sent to the cage mate would overwrite the digit's own flags.
  model.CellChanged.Add(&model, [&](CellChangedMeta& meta) {
    if (!meta.Has(EventType::Update)) last = meta.Type;
  });
  // Cell 79 is the last of its column, but its row, box and cage still wait for cell 80.
  for (int cell = 0; cell < 80; ++cell) Play(model, cell, config.CellsData[cell]);
  EXPECT_EQ(last, EventType::VLineComplete) << "the last but one ends its column only";
  EXPECT_FALSE(model.IsResolved());
  model.SetCell({8, 8}, config.CellsData[80], true, false);
  EXPECT_EQ(static_cast<int>(last), 2 + 4 + 8 + 16 + 32 + 64);
  EXPECT_TRUE(model.IsResolved());
  EXPECT_EQ(data->Cells[80], config.CellsData[80] + 9) << "a hint's digit is locked";
  EXPECT_FALSE(model.IsCellMutable(80));
}

TEST_F(KillerBoardModelTest, UndoKeepsWhatHintsGave) {
  const KillerLevelConfig config = Killer();
  const auto data = NewData(config);
  KillerBoardModel model(*data, config);
  data->SelectedCellPosition = {4, 4};
  // Played while {4, 4} is selected; undoing this digit has to bring that selection back.
  Play(model, 0, 5);
  data->SelectedCellPosition = {1, 0};
  model.SetCell({2, 0}, config.CellsData[2], true, false);
  model.ToggleEdit({3, 0}, 4, false);
  model.ToggleEdit({3, 0}, 6, false);
  EXPECT_EQ(model.GetEditsBits(3), 1 << 4 | 1 << 6);

  ASSERT_TRUE(model.Undo());
  EXPECT_EQ(model.GetEditsBits(3), 1 << 4);
  // Three undos cover the two notes and the digit. The hint made no step of its own, so a fourth
  // finds nothing.
  ASSERT_TRUE(model.Undo());
  ASSERT_TRUE(model.Undo());
  EXPECT_EQ(model.GetCell(0), 0);
  EXPECT_EQ(model.GetCell(2), config.CellsData[2]);
  EXPECT_EQ(data->SelectedCellPosition, SelectedCellPosition(4, 4));
  EXPECT_FALSE(model.Undo());
  EXPECT_FALSE(model.ClearCell(0)) << "nothing to clear";
  EXPECT_FALSE(model.ClearCell(2)) << "locked";
  EXPECT_TRUE(data->History.empty());
}

TEST_F(KillerBoardModelTest, UndoBringsBackNoNoteThatAHintRuledOut) {
  const KillerLevelConfig config = Killer();
  const auto data = NewData(config);
  KillerBoardModel model(*data, config);
  for (const int note : {1, 2, 3}) model.ToggleEdit({3, 0}, note, false);
  model.SetCell({1, 0}, config.CellsData[1], true, false);
  ASSERT_EQ(config.CellsData[1], 2);
  EXPECT_EQ(model.GetEditsBits(3), 1 << 1 | 1 << 3);
  model.ToggleEdit({3, 0}, 2, false);  // the player insists
  model.ToggleEdit({3, 0}, 4, false);

  ASSERT_TRUE(model.Undo());
  EXPECT_EQ(model.GetEditsBits(3), 1 << 1 | 1 << 2 | 1 << 3);
  // The notes go from 1 2 3 to 1 3, then to 1. Before the 3 was noted there were 1 and 2, but the
  // hint has ruled out the 2.
  ASSERT_TRUE(model.Undo());
  ASSERT_TRUE(model.Undo());
  EXPECT_EQ(model.GetEditsBits(3), 1 << 1);
}

TEST_F(KillerBoardModelTest, TheNeighboursOfACageStayOnTheirSideOfTheBoard) {
  const KillerLevelConfig config = Killer({{9, 18}});
  const auto data = NewData(config);
  const KillerBoardModel model(*data, config);
  // Cell 9 adds 0 and 10, cell 18 adds 27 and 19. Cells 8 and 17 are one less than these two but
  // lie at the right edge, so they must not turn up.
  EXPECT_EQ(model.GetAdjacentCellsOfAGroup(0), (std::vector<int>{0, 10, 27, 19}));
  EXPECT_EQ(model.GetAdjacentGroupsOfAGroup(0), (std::vector<int>{1, 2, 4, 3}));
}

TEST_F(KillerBoardModelTest, PointsComeOncePerCellAndMultiply) {
  const KillerLevelConfig config = Killer();
  const auto data = NewData(config);
  KillerBoardModel model(*data, config);
  ScoreHandlersSettings settings;
  std::string error;
  ASSERT_TRUE(engine::FromJson(R"({"_modes":{"Killer":{"Easy":{"0":{"MaxBasePoints":100,
      "MinBasePoints":20,"BPDecreasementPeriod":10,"BPDecreasementValue":5}}}}})",
                               &settings, engine::TypeOf<ScoreHandlersSettings>(), &error))
      << error;
  const ScoreHandler score(model, settings);
  const auto gain = [&](const auto& move) {
    const int before = score.Score();
    move();
    return score.Score() - before;
  };
  model.TimerTick().Raise(25);
  // 25 holds two full periods of 10, and each takes 5 off the 100.
  EXPECT_EQ(gain([&] { Play(model, 0, 1); }), 90);
  Play(model, 0, 2);
  EXPECT_EQ(gain([&] { Play(model, 0, 1); }), 0) << "each cell earns once";
  EXPECT_EQ(gain([&] { Play(model, 1, 9); }), 0);
  model.TimerTick().Raise(1025);
  // 102 periods would take off 510, so MinBasePoints holds.
  EXPECT_EQ(gain([&] { Play(model, 2, 3); }), 20) << "never below the floor";
  model.TimerTick().Raise(1025);
  // Written straight into the data, past SetCell, to leave cell 8 as the row's only gap. The 2
  // replaces the wrong 9.
  data->Cells[1] = 2;
  for (const int cell : {3, 4, 5, 6, 7}) data->Cells[cell] = config.CellsData[cell];
  const auto giveHint = [&] { model.SetCell({8, 0}, 9, true, false); };
  EXPECT_EQ(gain(giveHint), 100 + 5 * 100)
      << "a hint that completes its row";
}

}  // namespace
}  // namespace puzzle

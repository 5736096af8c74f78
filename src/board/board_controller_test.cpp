/*
 * Works a killer board through the test window's controls and checks what the player would hear,
 * read and see. A test opens a level, raises an input event such as NumberClick, compares the
 * sounds and the bubble as one string, and then looks at the model. Sounds can be told apart
 * because the constructor registers a sound model for every sound type under its enum name, and
 * Heard asks for those names. Enter skips the controls and so serves to set up a position, while
 * Tap and the input events are what is being tested.
 */
#include "board/board_fixture.h"
#include "engine/device/folders.h"
#include "engine/device/test_folder.h"
#include "engine/sound/mixer.h"
#include "engine/sound/test_wave.h"
#include "engine/ui/input/input.h"
#include "ui/sound/playback_controller.h"

namespace board {
namespace {

class BoardControllerTest : public BoardFixture {
 protected:
  BoardControllerTest() {
    engine::Mixer::Get().IsSilent = true;
    engine::Folders::Get().Content = folder.Path;
    engine::WriteWhole(folder.Path / "second.wav", engine::TestWave(44'100, 1000));
    sounds = std::make_shared<ui::SoundEngineSettings>();
    for (const ui::SoundType type : engine::EnumValues<ui::SoundType>())
      sounds->SoundsModels.push_back({engine::EnumName(type), 0, {{"second"}}});
    ui::PlaybackController::Get().AddSettings(sounds);
  }
  ~BoardControllerTest() override {
    // The playback controller and the folders are global, so both are put back. This runs before
    // the test folder is destroyed, and folders was copied before the constructor changed
    // anything.
    ui::PlaybackController::Get().RemoveSettings(sounds);
    engine::Folders::Get() = folders;
  }

  void PlayWithAGiven() {
    auto level = Killer();
    level.CellsVisibilityData[0] = level.CellsData[0];
    Play(level);
  }
  // A level in which (0, 0) is given and (1, 0) holds its right digit.
  void PlayAFew() {
    PlayWithAGiven();
    Enter(1, 0, Answer(1, 0));
  }

  // What was heard since the last call.
  std::string Heard() {
    // Names come in the order of the enum, not of playing, and a sound playing twice is named
    // twice. Stopping them all lets the next call begin from nothing.
    std::string all;
    ui::PlaybackController& playback = ui::PlaybackController::Get();
    for (const ui::SoundType type : engine::EnumValues<ui::SoundType>()) {
      for (int i = playback.GetPlayingSounds(engine::EnumName(type)); i > 0; --i) {
        if (!all.empty()) all += ' ';
        all += engine::EnumName(type);
      }
    }
    playback.StopAllSounds();
    return all;
  }
  // What the controls say and what comes of it: "Error, given Erase".
  template <class Action>
  std::string After(Action action) {
    window->Bubble.clear();
    // Throws away what still plays from earlier steps, such as the tap in AfterNumber.
    Heard();
    action();
    const std::string heard = Heard();
    return window->Bubble.empty() ? heard : heard + ", " + window->Bubble;
  }
  std::string AfterNumber(int x, int y, int number) {
    Tap(x, y);
    return After([&] { window->Input.NumberClick.Raise(number); });
  }
  int Digit(int x, int y) { return Model().GetCell(x + y * 9); }

  engine::Folders folders = engine::Folders::Get();
  engine::TestFolder folder;
  std::shared_ptr<ui::SoundEngineSettings> sounds;
};

TEST_F(BoardControllerTest, NumbersGoIntoTheSelectedCell) {
  PlayAFew();
  // The wrong digit stays within 1 to 9 and always differs: 4 becomes 5, and 9 becomes 9 % 9 + 1 =
  // 1.
  const int right = Answer(4, 4), wrong = right % 9 + 1;
  EXPECT_EQ(AfterNumber(4, 4, wrong), "Error");
  EXPECT_EQ(Digit(4, 4), wrong);
  EXPECT_EQ(AfterNumber(4, 4, wrong), "EditValue") << "the same digit again empties the cell";
  EXPECT_EQ(Digit(4, 4), 0);
  EXPECT_EQ(AfterNumber(4, 4, right), "EditValue");

  // The cell holds its right digit now. With checks on, another digit would be refused, as in
  // RefusedMovesAreExplained; with them off it is replaced.
  settings.SetValue(Item::AutoCheckMistakes, false);
  EXPECT_EQ(AfterNumber(4, 4, wrong), "EditValue") << "nobody may hear that it is wrong";
  EXPECT_EQ(Digit(4, 4), wrong);
}

TEST_F(BoardControllerTest, RefusedMovesAreExplained) {
  PlayAFew();
  const int held = Answer(1, 0), other = held % 9 + 1;
  EXPECT_EQ(AfterNumber(0, 0, 5), "Error, given Preinst_digit");
  // A right digit is locked while mistakes are checked: neither a number nor the eraser changes
  // it. A silent refusal leaves the comma in front of the bubble.
  EXPECT_EQ(AfterNumber(1, 0, held), ", Same_digit");
  EXPECT_EQ(AfterNumber(1, 0, other), ", Wrong_digit");
  EXPECT_EQ(After([&] { window->Input.ClearPressed.Raise(); }), "Error, Erase");
  EXPECT_EQ(After([&] { window->Input.HintPressed.Raise(true); }), ", Hint");
  EXPECT_EQ(Model().Data().HintsCount(), 1) << "no hint was used";
  window->Input.EditsPressed.Raise(true);
  EXPECT_EQ(AfterNumber(1, 0, other), ", Notes");
  EXPECT_EQ(Digit(1, 0), held);

  // In fast input a bubble would stand in the way; without checks it would tell too much.
  window->Input.SetNumericInputType(NumericInputType::FastMode);
  EXPECT_EQ(AfterNumber(0, 0, 5), "");
  EXPECT_EQ(AfterNumber(1, 0, other), "");
  window->Input.SetNumericInputType(NumericInputType::None);
  settings.SetValue(Item::AutoCheckMistakes, false);
  EXPECT_EQ(AfterNumber(0, 0, 5), "");
}

TEST_F(BoardControllerTest, NotesUndoEraseAndHints) {
  PlayAFew();
  IInputController& input = window->Input;
  EXPECT_EQ(After([&] { input.EditsPressed.Raise(true); }), "PencilOn");
  EXPECT_EQ(AfterNumber(4, 4, 3), "EditNote");
  // One bit stands for each number, so 3 alone is 1 << 3 = 8; the index of (4, 4) is 4 + 4 * 9 =
  // 40.
  EXPECT_EQ(Model().GetEditsBits(40), 1 << 3);
  EXPECT_EQ(After([&] { input.EditsPressed.Raise(false); }), "PencilOff");

  EXPECT_EQ(After([&] { input.ClearPressed.Raise(); }), "Erase");
  EXPECT_EQ(Model().GetEditsBits(40), 0);
  EXPECT_EQ(After([&] { input.ClearPressed.Raise(); }), "Error") << "nothing left to erase";
  EXPECT_EQ(After([&] { input.UndoPressed.Raise(); }), "Undo");
  EXPECT_EQ(Model().GetEditsBits(40), 1 << 3);
  // Runs until an undo sounds different, which means nothing was left. That last press is not
  // counted: the undo above and two in here make 3.
  while (After([&] { input.UndoPressed.Raise(); }) == "Undo") {
  }
  EXPECT_EQ(Model().Data().Analytics.Undos(), 3) << "what was erased, the note, the digit";

  Tap(4, 4);
  // The flag in the event decides here, not the model: the level still has its one hint, which the
  // next press uses up.
  EXPECT_EQ(After([&] { input.HintPressed.Raise(false); }), "") << "there is none left";
  EXPECT_EQ(After([&] { input.HintPressed.Raise(true); }), "Hint");
  EXPECT_EQ(Digit(4, 4), Answer(4, 4));
  EXPECT_EQ(Model().Data().HintsCount(), 0);
}

TEST_F(BoardControllerTest, AnArmedNumberGoesWhereTheFingerTaps) {
  PlayAFew();
  Tap(8, 8);
  window->Input.Arm(3);
  EXPECT_EQ(Heard().find("EditValue 3"), std::string::npos);
  Tap(2, 2);
  EXPECT_EQ(Digit(2, 2), 3);
  EXPECT_EQ(Highlights().find('S'), std::string::npos) << "no cell looks selected";

  // The next level begins with the tap that selects its first cell: that one places nothing.
  PlayWithAGiven();
  // 81 cells less the given one, so the 3 did not go in. As (0, 0) is given, the first cell to be
  // selected is (1, 0), index 1.
  EXPECT_EQ(Model().CountEmptyCells(), 80);
  EXPECT_EQ(Highlights()[1], 'S');
}

TEST_F(BoardControllerTest, ArrowKeysSelectTheCellBeside) {
  Play(Killer());
  Tap(0, 1);
  const auto press = [&](const std::vector<std::string>& keys) {
    for (const std::string& key : keys)
      for (const bool isDown : {true, false}) engine::Input::Get().Key(key, isDown);
    return puzzle::GridPoint(Model().Data().SelectedCellPosition);
  };
  // From (0, 1) by way of (1, 1), (2, 1) and (2, 2) to (1, 2), whose index is 1 + 2 * 9 = 19.
  EXPECT_EQ(press({"Right", "Right", "Down", "Left"}), (puzzle::GridPoint{1, 2}));
  EXPECT_EQ(Highlights()[19], 'S');
  EXPECT_EQ(press({"Left", "Left", "Up", "Up", "Up"}), (puzzle::GridPoint{0, 0})) << "the edge";
  controller->Pause();
  EXPECT_EQ(press({"Down"}), (puzzle::GridPoint{0, 0}));
  controller->Resume();
  window->Input.Arm(3);
  EXPECT_EQ(press({"Down", "Down"}), (puzzle::GridPoint{0, 2})) << "over cells that stay empty";
  EXPECT_EQ(press({"Space", "Right"}), (puzzle::GridPoint{1, 2}));
  EXPECT_EQ(Digit(0, 1), 0);
  EXPECT_EQ(Digit(0, 2), 3);
  // Three presses without a release between them, as a held key repeats: from (1, 2) to (4, 2).
  for (int i = 0; i < 3; ++i) engine::Input::Get().Key("Right", true);
  EXPECT_EQ(press({}), (puzzle::GridPoint{4, 2})) << "a held arrow goes on";
}

TEST_F(BoardControllerTest, ArmingIsSilentForASecondAfterTheStart) {
  PlayAFew();
  EXPECT_EQ(After([&] { window->Input.Arm(3); }), "");
  Frame(1);
  EXPECT_EQ(After([&] { window->Input.Arm(3); }), "EditValue");
}

TEST_F(BoardControllerTest, ThePadOffersWhatCanStillBePlaced) {
  settings.SetValue(Item::DisableUsedNumbers, true);
  Play(Killer());
  for (int i = 0; i < 81; ++i)
    if (Answer(i % 9, i / 9) == 5) Enter(i % 9, i / 9, 5);
  EXPECT_EQ(window->Input.Unavailable, std::set{5});
  window->Input.EditsPressed.Raise(true);
  EXPECT_TRUE(window->Input.Unavailable.empty()) << "notes may be written with every number";

  controller->SetSkipAutocompleteButton(true, {});
  EXPECT_EQ(window->Input.Hidden.size(), 9u);
  controller->SetSkipAutocompleteButton(false, {});
  EXPECT_TRUE(window->Input.Hidden.empty());
}

TEST_F(BoardControllerTest, AFullBoardWithMistakesCanBeMended) {
  settings.SetValue(Item::DisableUsedNumbers, true);
  Play(Killer());
  // Fills the board except for (0, 0) and (1, 0), which then get each other's digits. Nine of
  // every digit are placed now, so by count alone the pad would offer nothing, though two cells
  // are wrong.
  for (int i = 2; i < 81; ++i) Enter(i % 9, i / 9, Answer(i % 9, i / 9));
  const int left = Answer(0, 0), right = Answer(1, 0);
  Enter(0, 0, right);
  Enter(1, 0, left);
  const auto offered = [this](int x, int y) {
    Tap(x, y);
    std::set<int> numbers{1, 2, 3, 4, 5, 6, 7, 8, 9};
    for (const int number : window->Input.Unavailable) numbers.erase(number);
    return numbers;
  };
  EXPECT_EQ(offered(4, 4), std::set<int>()) << "it is right, and stays";
  EXPECT_EQ(offered(0, 0), std::set{right});
  window->Input.NumberClick.Raise(right);
  EXPECT_EQ(Digit(0, 0), 0);
  // The digit right has eight places now and may go in; left stands in this cell and may be taken
  // out.
  EXPECT_EQ(offered(1, 0), (std::set{left, right}));
  window->Input.UndoPressed.Raise();
  // Undo fills (0, 0) again, so right is back to nine places; it is offered because the selected
  // cell holds it.
  EXPECT_EQ(window->Input.Unavailable.count(right), 0u) << "the selection is back at the left one";

  settings.SetValue(Item::AutoCheckMistakes, false);
  EXPECT_EQ(offered(4, 4), std::set{Answer(4, 4)}) << "the pad does not tell what is wrong";
}

TEST_F(BoardControllerTest, APausedBoardTakesNoInput) {
  PlayAFew();
  Tap(4, 4);
  window->OnPause.Raise(true);
  EXPECT_TRUE(window->Input.Paused());
  EXPECT_EQ(After([&] {
              window->Input.NumberClick.Raise(5);
              window->Input.HintPressed.Raise(true);
              window->Input.ClearPressed.Raise();
              window->Input.UndoPressed.Raise();
              window->Input.EditsPressed.Raise(true);
            }),
            "");
  EXPECT_EQ(Digit(4, 4), 0);
  window->OnPause.Raise(false);
  // EditValue and not EditNote shows that the switch to notes raised during the pause was ignored
  // too.
  EXPECT_EQ(AfterNumber(4, 4, Answer(4, 4)), "EditValue");
}

TEST_F(BoardControllerTest, ALevelOfAnotherModeIsRefused) {
  Play(Killer());
  auto classic = std::make_shared<puzzle::PlayedLevel>();
  classic->Config = std::make_shared<puzzle::ClassicLevelConfig>();
  puzzle::LevelDataBuilder builder(settings);
  // A classic config does not fit the killer board, and the cast throws. That has to happen before
  // the old model is given up, or the count below would change.
  EXPECT_THROW(controller->Initialize(classic, builder), std::bad_cast);
  EXPECT_EQ(Model().CountEmptyCells(), 81) << "the old one goes on";
}

}  // namespace
}  // namespace board

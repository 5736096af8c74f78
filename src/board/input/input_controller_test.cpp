/*
 * Tests the controller without a view: the tests raise the model's events as a view would and
 * compare what the controller tells the board. The fixture writes clicks, changes of the armed
 * number and hints into one string, so that their order is checked as well. Said() returns that
 * string and empties it, and each expectation covers what came since the last call. Board plays
 * the partner for fast input, and its reports drive the active number.
 */
#include "board/input/input_controller.h"

#include <gtest/gtest.h>

namespace {

using namespace board;
using Type = NumericInputType;

// The board's side of fast input, moved by the test.
struct Board : IFastModeController {
  int Value = 0, Answer = 0, Saved = 0, Explained = 0;
  void Initialize(IBoardController&) override {}
  void Unsubscribe() override {}
  int SelectedCellValue() const override { return Value; }
  int SelectedCellAnswer() const override { return Answer; }
  void SaveSelectedCell(int number) override { Saved = number; }
  void ShowPopupIfNeed() override { ++Explained; }

  // Value is set before the event, so that the controller finds the same digit if it asks for it.
  // The default answer serves reports in which the answer is not looked at.
  void Report(BoardUpdateType type, int value, int answer = 9) {
    Value = value;
    BoardUpdated.Raise(value, answer, type);
  }
};

struct Settings : puzzle::LocalLevelSettingsBase {
  bool HighlightsDuplicates = true;
  // One flag answers for whichever setting is asked.
  bool GetValue(puzzle::SettingsItemType) const override { return HighlightsDuplicates; }
};

// Writes down what the controller tells the board.
class InputControllerTest : public testing::Test {
 protected:
  InputControllerTest() {
    data.LocalSettings = std::make_unique<Settings>();
    // A missing number is written as a dash, so "arm-" means that the number was put away.
    const auto word = [](std::optional<int> number) {
      return number ? std::to_string(*number) : "-";
    };
    input.NumberClick.Add(&input, [=, this](int number) { said += "click" + word(number) + " "; });
    input.NumberFirstInputChanged.Add(
        &input, [=, this](std::optional<int> number) { said += "arm" + word(number) + " "; });
    input.HintPressed.Add(&input, [this](bool isThere) { said += isThere ? "hint " : "video "; });
    // Comes after the listeners are added, and still leaves the string empty, since none of the
    // three events is raised by it.
    input.Initialize(data);
    input.SetMaxNumber(9);
  }
  void Press(int number) { input.Model().NumberPressed.Raise(number); }
  void Tap(int number) {
    // The press is left out for the other types. With None this lets a test see whether a flag
    // from an earlier press was left behind.
    if (input.NumericInputType() == Type::NumberFirstInput) Press(number);
    input.Model().NumberClick.Raise(number);
  }
  void Hold(int number) {
    Press(number);
    input.Model().NumberLongPress.Raise(number);
  }
  // Cuts the last space, so that the expected text needs none.
  std::string Said() {
    if (said.ends_with(' ')) said.pop_back();
    return std::exchange(said, {});
  }

  puzzle::LevelData data;
  Board board;
  // Declared after data and board because it refers to both, and so it is destroyed before them.
  InputController input{&board};
  std::string said;
};

TEST_F(InputControllerTest, ALongPressArmsANumberUntilTheNextTap) {
  input.SetNumericInputType(Type::NumberFirstInput);
  Tap(7);
  Hold(5);
  Hold(5);
  Tap(7);
  Tap(7);
  // The third tap is the plain one: the first finds nothing armed, the second only puts 5 away.
  EXPECT_EQ(Said(), "click7 arm5 arm5 arm- click7");

  // A finger that was pressed and slid off does not spoil a tap that comes after the number was
  // put away in another manner.
  Hold(5);
  // With 5 armed, this press marks the coming tap as one that only disarms. Switching to None has
  // to clear that mark, or the tap on 6 would be lost.
  Press(6);
  input.SetNumericInputType(Type::None);
  Tap(6);
  EXPECT_EQ(Said(), "arm5 arm- click6");
  input.SetNumericInputType(Type::None);
  EXPECT_EQ(Said(), "");
}

TEST_F(InputControllerTest, ANumberThatGoesIsDisarmed) {
  for (const Type type : {Type::NumberFirstInput, Type::FastMode}) {
    input.SetNumericInputType(type);
    // The controller arms on a long press in fast input too, so both types can be prepared in the
    // same way.
    Hold(5);
    input.SetNumberAvailable(5, false);
    EXPECT_FALSE(input.NumberIsActive(5));
    EXPECT_EQ(input.NumberFirstInput().has_value(), type == Type::FastMode);
    // Made available again, so that the next part tests hiding alone.
    input.SetNumberAvailable(5, true);
    Hold(5);
    input.SetNumberVisible(5, false);
    EXPECT_FALSE(input.NumberFirstInput());
    input.SetNumberVisible(5, true);
  }
  EXPECT_FALSE(input.NumberIsActive(10)) << "there is no such button";
}

TEST_F(InputControllerTest, ReasonsAreSetAndNotCounted) {
  input.AddInactivityReason(InactivityReason::Common);
  input.AddInactivityReason(InactivityReason::Common);
  input.AddInactivityReason(InactivityReason::Autocomplete);
  // Common was added twice, yet one removal takes it away; Autocomplete still blocks the controls.
  input.RemoveInactivityReason(InactivityReason::Common);
  EXPECT_FALSE(input.Interactable());
  input.RemoveInactivityReason(InactivityReason::Autocomplete);
  EXPECT_TRUE(input.Interactable());
}

TEST_F(InputControllerTest, AHintIsThereOrEarned) {
  input.Model().HintPressed.Raise();
  data.SetHintsCount(0);
  EXPECT_EQ(input.Model().HintsCount, 0);
  input.Model().HintPressed.Raise();
  data.SetHintsCount(2);
  // The level still has two hints, but the controller no longer knows it and counts none.
  input.UnInitialize();
  input.Model().HintPressed.Raise();
  EXPECT_EQ(Said(), "hint video video");
}

TEST_F(InputControllerTest, InFastInputTheActiveNumberFollowsTheBoard) {
  input.Model().FastPressed.Raise(true);
  EXPECT_EQ(board.Explained, 1);
  EXPECT_TRUE(input.IsActiveFastMode());
  // With 1 used up, the first number left is 2, which the undo step below expects.
  input.SetNumberAvailable(1, false);
  input.SetNumberAvailable(6, false);
  Said();
  struct {
    BoardUpdateType Type;
    int Value, Answer;
    std::string Said;
    const char* Why;
  } steps[] = {
      {BoardUpdateType::Select, 4, 4, "arm4", "its number is taken"},
      {BoardUpdateType::Select, 0, 3, "", "an empty cell will take the number"},
      {BoardUpdateType::SetValue, 4, 4, "", "it took it"},
      {BoardUpdateType::Undo, 0, 3, "", "another cell's digit was taken back"},
      {BoardUpdateType::Undo, 0, 4, "arm2", "the right number was: the first that is left comes"},
      {BoardUpdateType::Select, 6, 6, "arm-", "there are enough sixes"},
      {BoardUpdateType::SetValue, 0, 3, "", "erased"},
  };
  // The steps build on each other: 4 is active from the first to the fourth, 2 after the fifth and
  // none after the sixth.
  for (const auto& step : steps) {
    board.Report(step.Type, step.Value, step.Answer);
    EXPECT_EQ(Said(), step.Said) << step.Why;
  }

  Tap(8);
  // The second tap is not told again, as 8 is already active. Neither tap raises NumberClick in
  // fast input.
  Tap(8);
  EXPECT_EQ(Said(), "arm8");
  EXPECT_EQ(board.Saved, 8);

  // Notes may be written with every number; the selected cell's counts where none was chosen.
  board.Value = 6;
  input.Model().EditsPressed.Raise(true);
  // In notes an undo does not replace the chosen 8 with the 6 of the cell.
  board.Report(BoardUpdateType::Undo, 6);
  EXPECT_EQ(Said(), "");
  // 8 is still available, so leaving the notes keeps it and nothing is told.
  input.Model().EditsPressed.Raise(false);
  board.Report(BoardUpdateType::Select, 6);
  EXPECT_EQ(Said(), "arm-");
  // No number is active now, so the selected cell's 6 is taken, though no more sixes are available
  // for digits.
  input.Model().EditsPressed.Raise(true);
  EXPECT_EQ(Said(), "arm6");
  input.Model().EditsPressed.Raise(false);
  EXPECT_EQ(Said(), "arm-");
  input.Model().FastPressed.Raise(false);
  Tap(8);
  // Leaving fast input tells "arm-" even when no number was active.
  EXPECT_EQ(Said(), "arm- click8");
}

TEST_F(InputControllerTest, FastInputBeginsWithTheSelectedNumber) {
  auto& settings = static_cast<Settings&>(*data.LocalSettings);
  struct {
    int Value, Answer;
    bool HighlightsDuplicates;
    // The last case has an empty cell: 0 passes the duplicates rule but is no valid number.
    std::optional<int> Active;
  } cases[] = {{3, 3, true, 3}, {3, 5, true, {}}, {3, 5, false, 3}, {0, 5, false, {}}};
  for (const auto& [value, answer, highlights, active] : cases) {
    board.Value = value;
    board.Answer = answer;
    settings.HighlightsDuplicates = highlights;
    input.SetNumericInputType(Type::FastMode);
    EXPECT_EQ(input.NumberFirstInput(), active) << value << " for " << answer;
    // Back to None each time. This clears the number, and without it the next switch to fast input
    // would be ignored as no change.
    input.SetNumericInputType(Type::None);
  }
}

}  // namespace

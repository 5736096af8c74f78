/*
 * Plays hints through the controller on a classic board and compares three traces: what the view
 * was asked for, which analytics events were sent, and what stands in the board's data. Said and
 * Sent empty their record when read, so each check sees only what came since the last one. The
 * view's leaving motion ends when a test calls OnHidden, which lets the tests look at the time in
 * between.
 */
#include "game_screen/smart_hint/smart_hint_controller.h"

#include "game_screen/smart_hint/smart_hint_fixture.h"
#include "ui/localization/localized.h"

namespace game_screen {
namespace {

// Its first row lacks one digit, and there are other empty cells.
constexpr const char* Text =
    "a23456789456789123789123456234567891567891234891234567345678912678912345912345fgh";

class SmartHintControllerTest : public SmartHintFixture {
 protected:
  SmartHintControllerTest() {
    // The text is the key itself with a number behind it, so one comparison shows which key was
    // chosen and which digit was put in.
    engine::text_table::SetFinder([](const std::string& key) { return key + " (N)"; });
    controller.OnClose.Add(&controller, [this] { ++closed; });
    controller.Init(board, boardView, puzzle::GameType::DailyChallenge);
    view.Said.clear();
  }
  ~SmartHintControllerTest() override { engine::text_table::SetFinder({}); }

  std::string Said() { return std::exchange(view.Said, ""); }
  // Cuts the event name out of each recorded call, from "g_hint" to the next space, and puts a
  // space after it. Calls without such a name are left out.
  std::string Sent() {
    std::string names;
    for (const std::string& call :
         std::exchange(plugins[services::AndroidModule::Analytics].Calls, {}))
      if (const auto at = call.find("g_hint"); at != call.npos)
        names += call.substr(at, call.find(' ', at) - at) + " ";
    return names;
  }

  // The order counts: the data is made from the config, and the board from both.
  puzzle::ClassicLevelConfig config = Level(Text);
  std::unique_ptr<puzzle::ClassicLevelData> data = NewData<puzzle::ClassicLevelData>(config);
  puzzle::ClassicBoardModel board{*data, config};
  int closed = 0;
};

TEST_F(SmartHintControllerTest, LeadsThroughItsPagesToTheBoard) {
  ASSERT_TRUE(controller.ActivateHint());
  EXPECT_FALSE(controller.ActivateHint()) << "there is one";
  EXPECT_EQ(Said(), "Configure 2 anim, Step 0, 0/2");
  EXPECT_EQ(view.Step.TextMessage, "smarthints_last_free_cell_step1_block 1");
  EXPECT_FALSE(boardView.IsSelectionSeen);

  controller.OnClickBack();
  // Back on the first page neither moves the view nor sends an event.
  EXPECT_EQ(Said() + Sent(), "");
  controller.OnClickNext();
  controller.OnClickBack();
  controller.OnClickNext();
  EXPECT_EQ(Said(), "Step 1, 1/2, Step -1, 0/2, Step 1, 1/2");
  EXPECT_EQ(board.GetCell(0), 0);

  controller.OnClickNext();
  EXPECT_EQ(Said(), "Clear, Hide");
  EXPECT_EQ(Sent(), "g_hint_next g_hint_back g_hint_next g_hint_apply ");
  // The letter a stands for 1, and the data holds 10 for it.
  EXPECT_EQ(data->Cells[0], 1 + 9) << "as a hint places it";
  EXPECT_TRUE(boardView.IsSelectionSeen);
  // The steps are gone, so this click does nothing, and OnClose still waits for OnHidden.
  controller.OnClickNext();
  EXPECT_EQ(closed, 0);
  view.OnHidden();
  EXPECT_EQ(closed, 1);
  EXPECT_FALSE(view.Owner().IsActive());
  EXPECT_EQ(controller.ActiveType(), HintSolution::last_free_cell);
}

TEST_F(SmartHintControllerTest, GoesOnInAnotherView) {
  auto& other = engine::Node::MakeRoot().Add<TestHintView>();
  controller.ActivateHint();
  controller.OnClickNext();
  controller.SetView(other);
  // The second page is kept, and it comes without motion: no "anim", and direction 0.
  EXPECT_EQ(other.Said, "Configure 2, Step 0, 1/2");
  EXPECT_FALSE(view.Owner().IsActive());

  // Turned while the hint leaves: it has gone at once, and only once.
  controller.OnClickNext();
  // The other view never reported its end, so SetView itself has to finish the hint.
  controller.SetView(view);
  EXPECT_EQ(closed, 1);
  ASSERT_TRUE(controller.ActivateHint());
  // The callback of the old view comes late, when a new hint is shown, and must not close that
  // one.
  other.OnHidden();
  EXPECT_EQ(closed, 1);
  EXPECT_TRUE(view.Owner().IsActive());
}

// A step that can't be explained gives way to the player's choice.
TEST_F(SmartHintControllerTest, ThePlayerChoosesAFreeCell) {
  // The first hint is played to its end, so that no pages are open when the next solution is
  // shown.
  controller.ActivateHint();
  while (!view.OnHidden) controller.OnClickNext();
  // Emptied as it is called, so that OnHidden can tell below whether the next hint has left.
  std::exchange(view.OnHidden, {})();
  ASSERT_TRUE(controller.ShowSolution({.Type = HintSolution::obvious_pairs}));
  EXPECT_EQ(controller.ActiveType(), HintSolution::free_cell);
  view.OnClickCell.Raise({1, 0});
  EXPECT_FALSE(view.OnHidden) << "that one is not free";
  // The last letter of the text is h, the eighth, so the answer at index 80 is 8.
  view.OnClickCell.Raise({8, 8});
  EXPECT_TRUE(view.OnHidden);
  EXPECT_EQ(board.GetCell(80), 8);
  EXPECT_EQ(puzzle::GridPoint(data->SelectedCellPosition), (puzzle::GridPoint{8, 8}));
}

TEST_F(SmartHintControllerTest, IsThereOnlyWhereItsSwitchIsOn) {
  EXPECT_TRUE(controller.IsAvailable());
  AreHintsOn = false;
  EXPECT_FALSE(controller.IsAvailable());
  // The switch is static and would stay off for the tests that follow.
  AreHintsOn = true;
}

}  // namespace
}  // namespace game_screen

// Hints that teach, in the whole game.
#include "app/test_game.h"
#include "board/variants/classic_board_view.h"
#include "ui/themes/i_theme_manager.h"

namespace app {
namespace {

// Each test runs once for every device name. Open leaves a classic level with a chosen number of
// empty cells, and the tests then play on with the driver's commands.
class SmartHintsTest : public testing::TestWithParam<const char*>, protected TestGame {
 protected:
  SmartHintsTest() {
    WriteClassic("easy", 3, 3);
    SetGroups(R"("ab_onbrd_new":"")", R"("smart_hints":1)");
  }

  void Open(int emptyCells) {
    Start(GetParam(), {"--level", "classic:easy:1"});
    // Switched off before anything is solved, as the tests count on exactly emptyCells being left.
    Model().Data().LocalSettings->SetValue(puzzle::SettingsItemType::Autocomplete, false);
    Do({"wait 3", "solve " + std::to_string(emptyCells), "wait 2"});
  }
  bool IsHintOpen() { return IsSeen("_messagePanel"); }

  // The digits on the board, and how their cells are marked.
  std::vector<std::pair<int, board::CellModifier>> Seen() {
    const auto& view = *App().World().FindAny<board::ClassicBoardView>();
    std::vector<std::pair<int, board::CellModifier>> cells;
    // Goes row by row: index 12 is CellAt(3, 1). Two results can therefore be compared as a whole.
    for (int i = 0; i < 81; ++i) {
      const board::Cell& cell = view.CellAt(i % 9, i / 9);
      cells.emplace_back(cell.Number(), cell.Modifier());
    }
    return cells;
  }
};
INSTANTIATE_TEST_SUITE_P(Devices, SmartHintsTest, EveryDevice, DeviceName);

TEST_P(SmartHintsTest, TheLevelWaitsMeanwhile) {
  Open(10);
  // None of these keys may change the board or close the hint. Had Escape closed it, the loop
  // below would not run and ten cells would stay empty instead of nine.
  Do({"tap _hintButton", "wait 1", "key 5", "key Delete", "key Escape"});
  EXPECT_EQ(Model().CountEmptyCells(), 10);
  EXPECT_TRUE(engine::Driver::IsFailure(Play("tap _backButton")));
  const float time = Model().Data().Statistics.TimePlayed;
  Do({"wait 21"});
  EXPECT_EQ(Model().Data().Statistics.TimePlayed, time);
  // The world has nothing due for the next ten minutes, so an open hint costs no redrawing.
  EXPECT_GE(App().World().SecondsUntilDue(), 600) << "nothing moves";
  while (IsHintOpen()) Do({"key Return", "wait 0.4"});
  EXPECT_EQ(Model().CountEmptyCells(), 9);
  Do({"solve 5", "wait 2"});
  EXPECT_EQ(Model().CountEmptyCells(), 5);
}

// The solved board has no marks, and flies home.
TEST_P(SmartHintsTest, TheLastDigitMayComeFromAHint) {
  // With one empty cell the hint's last page also solves the level, so the marks must go before
  // the win window comes.
  Open(1);
  Do({"tap _hintButton", "wait 1"});
  while (IsHintOpen()) Do({"tap _nextButton", "wait 0.4"});
  for (const auto& [digit, ground] : Seen()) EXPECT_EQ(ground, board::CellModifier::None);
  Do({"wait 12"});
  EXPECT_EQ(TopScreen(), puzzle::WindowsId::WinWindow);
}

TEST_P(SmartHintsTest, APageStaysAsItIsInOtherColoursAndShapes) {
  Open(10);
  Do({"tap _hintButton", "wait 1", "tap _nextButton", "wait 1"});
  // Taken on the second page. The new theme and the turn must leave both digits and marks equal to
  // this; the phone is not turned.
  const auto seen = Seen();
  core::Service<ui::IThemeManager>().SetTheme(ui::ThemeState::Black);
  Do({"wait 0.1"});
  EXPECT_EQ(Seen(), seen);
  if (GetParam() != std::string("phone")) Do({"turn", "wait 0.1"});
  EXPECT_EQ(Seen(), seen);
  EXPECT_TRUE(IsSeen("_prevButton")) << "it is still the second page";
  Do({"key Escape"});
  EXPECT_TRUE(IsHintOpen() && !IsSeen("_prevButton")) << "Escape leads back to the first";
}

TEST_P(SmartHintsTest, AMistakeInvitesWhoCanStillPlay) {
  // The bubble's text tells whether it is shown; find gives the largest size when the word is
  // missing.
  const auto isInvited = [this] { return Play("text _smartHintBubble").find("Stuck") != -1ul; };
  Open(10);
  Enter(10, 11, 1);
  Do({"wait 1"});
  EXPECT_TRUE(isInvited());
  // Escape must close the bubble alone and leave the game window on top, without opening a pause.
  Do({"key Escape"});
  EXPECT_FALSE(isInvited());
  EXPECT_EQ(TopScreen(), puzzle::WindowsId::GameWindow) << "there is no pause";
  Enter(11, 12, 1);
  Do({"clock 2026-01-02 12:00"});
  // The third mistake loses the level, so no bubble may offer help any more.
  Enter(12, 13, 1);
  Do({"wait 1"});
  EXPECT_FALSE(isInvited()) << "the level is lost";
}

}  // namespace
}  // namespace app

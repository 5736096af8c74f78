/*
 * Tests the status bar through its controller, with layouts made from the real templates. Values
 * are written to the model and read back from the texts and bounds of the blocks, so controller,
 * view and template are tested together. The last test checks the text of the timer by itself.
 */
#include "board/status_bar/in_game_bar_controller.h"
#include "board/status_bar/timer_text.h"
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/graphics/text_table.h"
#include "engine/ui/test_screen.h"

namespace {

using namespace board;

class InGameBarTest : public engine::TestScreen {
 protected:
  InGameBarTest() {
    // Texts become their own keys, so the tests compare keys and need no translations. The
    // destructor removes the finder, which is not part of the fixture.
    engine::text_table::SetFinder([](const std::string& key) { return key; });
    world.SetScreen({750, 1624}, 2);
    bar.Model().DifficultyEnabled = true;
    bar.Model().Difficulty = puzzle::LevelDifficulty::Expert;
    bar.Model().MaxMistakes = 3;
  }
  ~InGameBarTest() override { engine::text_table::SetFinder({}); }

  static InGameBarView& Make(const std::string& name) {
    return *engine::Template::Named("board/status_bar/" + name)
                ->Instantiate<InGameBarView>(nullptr);
  }
  void Show(bool timer, bool score, bool mistakes) {
    bar.Model().TimerEnabled = timer;
    bar.Model().ScoreEnabled = score;
    bar.Model().MistakesEnabled = mistakes;
    Frame();
  }
  static std::string ValueOf(const InGameBarView& view, const std::string& block) {
    return view.Owner().Find(block)->Get<InGameBarBlock>()->Value().GetText();
  }

  InGameBarView& view = Make("phone");
  InGameBarController bar;
};

TEST_F(InGameBarTest, ShowsTheLevelInWhicheverLayoutIsSeen) {
  bar.SetView(&view);
  // These changes reach the first view through its listeners. The second view is set later and
  // must get the same values when it is initialized.
  bar.Model().Mistakes = 2;
  bar.Model().Score = 4320;
  // It is rounded to 60 seconds before it is split, hence 01:00.
  bar.Model().PlayTime = 59.5f;
  bar.Model().Date = engine::DateTime::FromParts(2026, 12, 22);
  const auto check = [](const InGameBarView& seen) {
    EXPECT_EQ(ValueOf(seen, "_difficulty"), "win_screen_difficulty_expert");
    EXPECT_EQ(ValueOf(seen, "_mistakes"), "2/3");
    EXPECT_EQ(ValueOf(seen, "_score"), "4320");
    EXPECT_EQ(ValueOf(seen, "_timer"), "01:00");
    EXPECT_EQ(ValueOf(seen, "_date"), "22");
    EXPECT_EQ(seen.Owner().Find("_date")->Get<InGameBarBlock>()->Caption().GetText(),
              "month_short_12");
  };
  check(view);
  InGameBarView& turned = Make("tablet_landscape");
  bar.SetView(&turned);
  check(turned);
  // Only the view that is set now still listens, so the earlier one keeps its old text.
  bar.Model().MaxMistakes = 5;
  EXPECT_EQ(ValueOf(turned, "_mistakes"), "2/5");
  EXPECT_EQ(ValueOf(view, "_mistakes"), "2/3") << "nobody sees it any more";
}

TEST_F(InGameBarTest, TheLastBlockStandsAtTheRightEdge) {
  bar.SetView(&view);
  const engine::Rect line = view.Owner().Find("line")->WorldBounds();
  struct {
    bool Timer, Score, Mistakes;
    std::string Last;
  } cases[] = {{true, true, true, "_timer"},
               {false, true, true, "_score"},
               {false, false, true, "_mistakes"},
               {true, false, false, "_timer"}};
  // Difficulty stays on from the constructor, so it is the first block in each case and the named
  // one is the last.
  for (const auto& [timer, score, mistakes, name] : cases) {
    Show(timer, score, mistakes);
    const engine::Node& last = *view.Owner().Find(name);
    EXPECT_NEAR(last.WorldBounds().Right(), line.Right(), 0.01f) << name;
    EXPECT_EQ(last.Get<InGameBarBlock>()->Caption().Align(), engine::TextAlign::Right);
    EXPECT_NEAR(view.Owner().Find("_difficulty")->WorldBounds().X, line.X, 0.01f);
  }
  // Now difficulty is first and last at once, and being first decides: it stays at the left.
  Show(false, false, false);
  const engine::Node& alone = *view.Owner().Find("_difficulty");
  EXPECT_NEAR(alone.WorldBounds().X, line.X, 0.01f);
  EXPECT_EQ(alone.Get<InGameBarBlock>()->Caption().Align(), engine::TextAlign::Left);
  EXPECT_EQ(alone.Get<InGameBarBlock>()->Value().Align(), engine::TextAlign::Left);
}

TEST_F(InGameBarTest, TellsWhereTheLevelBelongsOrHowManyWereWon) {
  bar.SetView(&view);
  const engine::Node& title = *view.Owner().Find("_logo");
  const engine::Node& streak = *view.Owner().Find("_diffProgressStreakText");
  // The view hides the streak by switching off the parent of its text, so the text's own switch
  // would not tell.
  EXPECT_FALSE(title.IsActive() || streak.IsActive());
  bar.Model().TitleKey = "valley";
  bar.Model().Streak = 1;
  EXPECT_TRUE(title.IsActive() && !streak.IsActive()) << "one is no streak";
  bar.Model().TitleKey = "";
  bar.Model().Streak = 2;
  EXPECT_TRUE(!title.IsActive() && streak.IsActive());
}

// Beside the board of a tablet there is little room: the number pad begins below the bar.
TEST_F(InGameBarTest, ASecretLevelHasRoomForAllOfItsValues) {
  InGameBarView& tablet = Make("tablet_landscape");
  bar.SetView(&tablet);
  bar.Model().TitleKey = "secret";
  bar.Model().DateEnabled = true;
  bar.Model().DifficultyEnabled = false;
  Show(true, true, true);
  // Y grows upwards here. Going down the bar, each block's top must lie below the bottom of the
  // one before; the first is measured from the middle of the pause button. The 0.01 lets blocks
  // touch.
  float above = tablet.PauseButton().Owner().WorldBounds().Center().Y;
  const auto place = [&](const char* id) { return tablet.Owner().Find(id)->WorldBounds(); };
  for (const char* id : {"_logo", "_date", "_mistakes"}) {
    EXPECT_LT(place(id).Top(), above) << id;
    above = place(id).Y + 0.01f;
  }
  EXPECT_GT(above, tablet.Owner().WorldBounds().Y);
  // These pairs share a row: both have the same lower edge, and the left one ends before the right
  // one begins.
  for (const auto& [left, right] : {std::pair("_date", "_timer"), {"_mistakes", "_score"}}) {
    EXPECT_EQ(place(left).Y, place(right).Y) << right;
    EXPECT_LT(place(left).Right(), place(right).X) << right;
  }
}

TEST_F(InGameBarTest, TheBackKeyIsThePauseButton) {
  int pauses = 0;
  bar.Subscribe([&] { ++pauses; });
  bar.OnEsc();
  EXPECT_EQ(pauses, 0) << "there is no bar yet";
  bar.SetView(&view);
  // Done twice on purpose: with two listeners on the button, the key and the click would make
  // three pauses instead of two.
  bar.SetView(&view);
  bar.OnEsc();
  view.PauseButton().Click();
  EXPECT_EQ(pauses, 2);

  InGameBarView& other = Make("tablet_portrait");
  bar.SetView(&other);
  // The replaced view still has a button, but it must no longer pause.
  view.PauseButton().Click();
  EXPECT_EQ(pauses, 2);
  bar.Unsubscribe();
  other.PauseButton().Click();
  EXPECT_EQ(pauses, 2);
}

TEST(TimerTextTest, HasAtLeastTwoDigitsEach) {
  // Halves go to the even second: 60.5 becomes 60, but 61.5 becomes 62. Minutes are not turned
  // into hours and may take more than two digits.
  const std::pair<float, std::string> cases[] = {{7, "00:07"},     {60.5f, "01:00"},
                                                 {61.5f, "01:02"}, {5999, "99:59"},
                                                 {6000, "100:00"}, {60000, "1000:00"}};
  for (const auto& [seconds, text] : cases) EXPECT_EQ(TimerText(seconds), text);
}

}  // namespace

/*
 * Plays through the postcard screen as a player would, with clicks, keys, taps and waits, and
 * checks what is seen. The fixture opens an event with a given number of patches for each
 * postcard, solves levels and puts the state of the screen into a short text. Played levels,
 * opened pop-ups and messages are gathered as text too, and taking them empties the record, so a
 * test takes once before the part it wants to look at. The last test draws a seam on its own and
 * measures its area.
 */
#include "engine/draw/test_picture.h"
#include "liveops/screens/postcard/postcard_screen_vc.h"
#include "liveops/screens/test_event_screens.h"
#include "ui/controls/fade_animation.h"
#include "ui/controls/stitches.h"
#include "ui/localization/components.h"
#include "ui/themes/library/themed_elements.h"

namespace liveops {
namespace {

class PostcardScreenTest : public EventScreensTest {
 protected:
  // One number for each postcard. Levels are counted through: {4, 9} puts levels 1 to 4 on the
  // first and 5 to 13 on the second.
  void OpenPostcards(const std::vector<int>& stages) {
    OpenEvent(LiveOpsEventType::postcard, "PostcardScreenVc event/postcards", stages);
  }
  // Up to that level, all that came with them has been seen.
  void SolveUpTo(int last) {
    for (int level = 1; level <= last; ++level) Solve(level);
    // Without this a reward would still be pending, and the screen would begin with the whole
    // postcard or the reward. Tests that want that call Solve themselves.
    controller->CurrentEvent()->VisitReward();
  }
  engine::Node& Screen() { return Top<PostcardScreenVc>().Owner(); }
  int Page() { return Screen().GetInChildren<ui::Pager>()->CurrentPage(); }
  void Press(const std::string& id) {
    Screen().Find(id)->GetInChildren<engine::Button>()->Click();
    Wait(0.5);
  }
  void Type(const char* key) {
    engine::Input::Get().Key(key, true);
    engine::Input::Get().Key(key, false);
    Wait(0.5);
  }

  // Each postcard by its state, the one in sight with the button that is seen there: "Complete
  // Playing+play Locked".
  std::string Postcards() {
    std::string text;
    const auto postcards = Screen().GetAllInChildren<PostcardStageView>();
    for (int i = 0; i < std::ssize(postcards); ++i) {
      text += (i ? " " : "") + std::string(engine::EnumName(postcards[std::size_t(i)]->State()));
      if (i != Page()) continue;
      const std::pair<const char*, const char*> buttons[] = {
          {"_playButton", "+play"},
          {"_nextButton", "+next"},
          {"_backToActivePostcardFromFutureButton", "+back"}};
      // The names are strung together, so a button that is wrongly seen next to the right one also
      // fails the comparison.
      for (const auto& [id, name] : buttons)
        if (Screen().Find(id)->IsActive()) text += name;
    }
    return text;
  }
};

struct PostcardsCase {
  std::vector<int> Patches;
  int Solved;
  const char* Seen;
  const char* AfterRight;  // a key
  // Level numbers with a space after each; empty where there is no play button to press.
  const char* Played;      // by the button, where it is
};
class PostcardPagesTest : public PostcardScreenTest,
                          public testing::WithParamInterface<PostcardsCase> {};

TEST_P(PostcardPagesTest, TheNextPatchIsChosen) {
  OpenPostcards(GetParam().Patches);
  SolveUpTo(GetParam().Solved);
  Show();
  Wait(1);
  EXPECT_EQ(Postcards(), GetParam().Seen);
  if (Screen().Find("_playButton")->IsActive()) Press("_playButton");
  EXPECT_EQ(Take(game.Played), GetParam().Played);
  Type("Right");
  EXPECT_EQ(Postcards(), GetParam().AfterRight);
  // Long enough for movements with an end to run out. What is still due within a second after that
  // would keep the screen drawing for nothing.
  Wait(20);
  world.TakeRedraw();
  EXPECT_GT(world.SecondsUntilDue(), 1) << "something moves at rest";
}

// In the case with 5 solved, 4 fill the first postcard and 1 is on the second, so level 6 is
// played and Right leads to a locked page with the way back. With all 13 solved the last page is
// in sight, and Right stays there because keys do not go round. A single whole postcard has no
// next button.
INSTANTIATE_TEST_SUITE_P(
    Postcards, PostcardPagesTest,
    testing::Values(
        PostcardsCase{{1}, 0, "Playing+play", "Playing+play", "1 "},
        PostcardsCase{{1}, 1, "Complete", "Complete", ""},
        PostcardsCase{
            {4, 9, 16}, 0, "Playing+play Locked Locked", "Playing Locked+back Locked", "1 "},
        PostcardsCase{
            {4, 9, 16}, 5, "Complete Playing+play Locked", "Complete Playing Locked+back", "6 "},
        PostcardsCase{{4, 9}, 13, "Complete Complete+next", "Complete Complete+next", ""}));

TEST_F(PostcardScreenTest, AWholePostcardIsShownBeforeTheNextOne) {
  OpenPostcards({4, 9});
  SolveUpTo(3);
  // Solved outside SolveUpTo, so its reward is pending and the first postcard counts as just
  // become whole.
  Solve(4);
  ui::Diary::Take();
  Show(LiveOpsScreenPlacement::WinScreen);
  EXPECT_EQ(Postcards(), "Complete+next Playing");
  // The button is seen, but the screen does not listen until the postcard has been looked at:
  // click, key and back all have to do nothing.
  Press("_nextButton");
  Type("Right");
  PressBack();
  EXPECT_EQ(Page(), 0) << "the player looks at it";
  EXPECT_EQ(ui::Diary::Take(), "");
  // Before the reward come 0.25 seconds of rest, 0.6 of sewing, 0.83 of win animation and 2 of
  // looking: 3.68 at least.
  Wait(4);
  EXPECT_EQ(ui::Diary::Take(), "rewards 1");
  // Closing the reward is what moves the screen on to the second postcard.
  PressBack();
  Wait(1);
  EXPECT_EQ(Postcards(), "Complete Playing+play");
  Press("_playButton");
  EXPECT_EQ(Take(game.Played), "5 ");

  // Behind the last one comes the first.
  for (int level = 5; level <= 13; ++level) Solve(level);
  manager->CloseAll();
  Show();
  Wait(5);
  PressBack();
  Wait(1);
  EXPECT_EQ(Postcards(), "Complete Complete+next");
  // From page 1 of 2 the next is page 2, which wraps to 0.
  Press("_nextButton");
  EXPECT_EQ(Postcards(), "Complete+next Complete");
}

// Hints may come in the middle of a postcard.
TEST_F(PostcardScreenTest, ARewardOnTheWayIsTold) {
  OpenPostcards({4, 9});
  Solve(1);
  // Put in by hand, as level 1 alone does not finish the postcard. The stage is still 0, so no
  // postcard counts as whole and the win animation is left out; that is why a shorter wait will
  // do.
  controller->CurrentEvent()->Progress().NotVisitedReward.emplace(1);
  ui::Diary::Take();
  Show();
  Wait(1.5);
  EXPECT_EQ(ui::Diary::Take(), "rewards 1");
  PressBack();
  Wait(1);
  EXPECT_EQ(Postcards(), "Playing+play Locked");
}

// What was open at the end of the event still counts. Then the screen goes.
TEST_F(PostcardScreenTest, TheLastChanceIsTaken) {
  OpenPostcards({1, 4});
  // The level has to be begun before the clock is moved, or it would not count as open at the end.
  game.LiveOpsLevelStarted.Raise("1", 0);
  game.LiveOpsLevelProgressChanged.Raise("1", 0.5f);
  SetTime(11, 12);
  Solve(1);
  ui::Diary::Take();
  Take(uiAdapter.Told);
  Show(LiveOpsScreenPlacement::WinScreen);
  Wait(5);
  EXPECT_EQ(ui::Diary::Take(), "rewards 1");
  // Nothing is told while the reward is open; the check for a lost event runs when it closes.
  EXPECT_EQ(Take(uiAdapter.Told), "");
  PressBack();
  Wait(1);
  EXPECT_EQ(Take(uiAdapter.Told), "start ");
  EXPECT_EQ(manager->GetTop(), nullptr);
}

TEST_F(PostcardScreenTest, TheTutorialLeadsBackToItsPage) {
  OpenPostcards({4, 9, 9});
  Show();
  Type("Right");
  Type("Right");
  ui::Diary::Take();
  Press("_infoButton");
  EXPECT_EQ(ui::Diary::Take(), "tutorial from page 2");
  // Stands in for the tutorial, which hands back the page it was opened from. Pages count from 0,
  // so 2 is the third postcard.
  manager->Open<LiveOpsEventScreenBase>(
      EventScreenSettings{.OpenPlacement = LiveOpsScreenPlacement::Tutorial, .CurrentPage = 2});
  Wait(0.5);
  EXPECT_EQ(Postcards(), "Playing Locked Locked+back");
  Press("_backToActivePostcardFromFutureButton");
  EXPECT_EQ(Postcards(), "Playing+play Locked Locked");
}

TEST_F(PostcardScreenTest, TheFirstOneIsExplained) {
  isFirstEvent = true;
  OpenPostcards({4});
  ui::Diary::Take();
  Show();
  EXPECT_EQ(ui::Diary::Take(), "first tutorial");
  Wait(20);
  world.TakeRedraw();
  EXPECT_GT(world.SecondsUntilDue(), 1) << "something moves while the player reads";
}

TEST_F(PostcardScreenTest, BoardsAreNeverMirrored) {
  // Arabic is written from right to left, so the screen as a whole is mirrored while the picture
  // of the board must not be.
  language.Code = "ar";
  arePreviewed = true;
  OpenPostcards({4});
  Show();
  EXPECT_TRUE(Screen().IsMirrored());
  EXPECT_FALSE(Screen().Find("_previewImage")->IsMirrored());
}

TEST_F(PostcardScreenTest, ABubbleShowsTheChosenLevel) {
  arePreviewed = true;
  OpenPostcards({4, 9});
  SolveUpTo(1);
  Show();
  Wait(0.5);
  auto& bubble = *Screen().GetInChildren<LiveOpsLevelPreviewController>();
  EXPECT_TRUE(bubble.IsShown());
  Type("Right");
  EXPECT_FALSE(bubble.IsShown()) << "its postcard is out of sight";
  Type("Left");
  bubble.Clicked().Raise();
  EXPECT_EQ(Take(game.Played), "2 ");
  const auto patches = Screen().GetAllInChildren<PostcardLevelView>();  // those that are left
  const auto middle = [&](int left) { return patches[left]->Owner().WorldBounds().Center(); };
  // Level 1 is gone, so patches 0, 1 and 2 are levels 2, 3 and 4. In two columns, level 3 gives
  // the left column and level 2 the upper row: together the place where level 1 was and the
  // picture shows.
  Tap({middle(1).X, middle(0).Y});
  EXPECT_FALSE(bubble.IsShown()) << "the player looks at the picture";
  Tap(middle(2));
  Wait(1);
  bubble.Clicked().Raise();
  EXPECT_EQ(Take(game.Played), "4 ");
}

// Wherever patches are gone there is a seam along the quilt, and nowhere else: its length tells.
TEST(PatchworkSeamTest, RunsAroundEveryCage) {
  constexpr int Columns = 3, Size = 300, Cell = Size / Columns;
  engine::World world;
  engine::Node& node = engine::Node::MakeRoot();
  node.SetSizeDelta({Size, Size});
  auto& seam = node.Add<PatchworkSeam>();
  // All 512 ways to open 9 cells. Bit 0 is the first cell of the first row: pattern 5 opens cells
  // 0 and 2.
  for (unsigned pattern = 0; pattern < 1u << (Columns * Columns); ++pattern) {
    std::vector<bool> open;
    for (int cell = 0; cell < Columns * Columns; ++cell) open.push_back(pattern >> cell & 1);
    const auto isOpen = [&](int x, int y) {
      return x >= 0 && x < Columns && y >= 0 && y < Columns && open[std::size_t(y * Columns + x)];
    };
    // An edge counts where an open cell meets a closed one or the rim. Two open neighbours share
    // none, so pattern 5 has 8 edges and pattern 3 has 6.
    int edges = 0;
    for (int y = 0; y < Columns; ++y)
      for (int x = 0; x < Columns; ++x)
        if (isOpen(x, y))
          edges += !isOpen(x - 1, y) + !isOpen(x + 1, y) + !isOpen(x, y - 1) + !isOpen(x, y + 1);
    seam.SetOpen(Columns, open);
    const double area =
        engine::CoveredArea(engine::Drawn(Size, Size, [&](engine::Painter& painter) {
          painter.PushTransform(engine::Matrix::Move({Size / 2, Size / 2}));
          seam.OnDraw(painter);
          painter.PopTransform();
        }));
    // Stitches cover about 1.15 units of area for each unit of length, 115 for an edge. Pattern 5
    // should give 920, within 230. For pattern 0 the tolerance is 0 too, so nothing at all may be
    // drawn.
    constexpr double SewnEdge = Cell * 1.15;
    EXPECT_NEAR(area, edges * SewnEdge, edges * SewnEdge * 0.25) << pattern;
  }
}

}  // namespace
}  // namespace liveops

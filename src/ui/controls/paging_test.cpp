/*
 * Tests the two snapping rows and the dots, each on a small template written in place. Slides are
 * 100 wide behind a window of 100, so the row stands at -100 times its page and expected positions
 * can be read as page numbers. One row is swiped through the input, the other gets its drag calls
 * directly, and the dots are tapped.
 */
#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"
#include "ui/controls/pagination.h"
#include "ui/controls/scroll_snap.h"
#include "ui/controls/snapped_scroll_rect.h"

namespace {

class PagingTest : public engine::TestScreen {
 protected:
  // Slides of 100 behind a window of 100.
  engine::Node& MakeRow(const std::string& pager, int slides) {
    std::string text = R"(<node id="area" at="bottom-left" size="100">)" + pager +
                       R"(<node id="row" at="left" size="0 100"><HorizontalGroup/>
                          <SizeFitter width="Preferred"/>)";
    for (int i = 0; i < slides; ++i)
      text += R"(<node><LayoutElement preferred="100 100"/><ScrollSnapSlide/></node>)";
    std::string error;
    const auto made = engine::Template::Parse(text + "</node></node>", "row", &error);
    EXPECT_EQ(error, "");
    engine::Node* area = made->Instantiate(nullptr);
    // The layout needs a frame to give the slides and the row their sizes.
    Frame();
    return *area;
  }
  void Swipe(float way) {
    engine::Input::Get().Press(1, {50, 50});
    Slide({50, 50}, {50 + way, 50});
    engine::Input::Get().Release(1, {50 + way, 50});
    Frames(30);
  }
};

TEST_F(PagingTest, ARowTurnsByOneSlideAfterEachDrag) {
  engine::Node& area = MakeRow(R"(<ScrollSnap content="row"/>)", 3);
  const engine::Node& row = *area.Find("row");
  struct {
    float Way, Place;
  } swipes[] = {{30, 0}, {-30, -100}, {-90, -200}, {-30, -200}, {30, -100}};
  // To the right on the first slide and to the left on the last there is nowhere to go. The way of
  // 90 turns one slide, just as 30 does.
  for (const auto& [way, place] : swipes) {
    Swipe(way);
    EXPECT_NEAR(row.Position().X, place, 0.01f) << "after a way of " << way;
  }
  // What fits does not move, and forgets no slide over it.
  auto& snap = *area.GetInChildren<ui::ScrollSnap>();
  // All three slides fit into 300, so the swipe does nothing and the page stays 1.
  area.SetSize({300, 100});
  Frame();
  Swipe(-30);
  EXPECT_EQ(snap.CurrentPage(), 1);
  area.SetSize({340, 100});
  Frame();
  // 340 less the 300 of the slides leaves 40, half of it on each side.
  EXPECT_EQ(row.Position().X, 20) << "in the middle";
}

TEST_F(PagingTest, ARowGlidesToTheNearestItem) {
  engine::Node& area = MakeRow(R"(<SnappedScrollRect content="row"/>)", 5);
  auto& pages = *area.Get<ui::SnappedScrollRect>();
  int rested = 0;
  pages.PageChangeEnded.Add(&pages, [&](int) { ++rested; });
  // Calls the listener directly with a single delta, so the row is pulled by exactly this way,
  // with no part of it lost on telling a drag from a tap.
  const auto pull = [&](float way) {
    engine::Pointer finger;
    finger.Delta = {way, 0};
    pages.OnBeginDrag(finger);
    pages.OnDrag(finger);
    pages.OnEndDrag(finger);
  };

  pages.SetPage(1);
  // From 1 to 1.2, so the nearest item is 1 again, 0.2 away. The glide is still under way after 10
  // frames and over after 14.
  pull(-20);
  Frames(10);
  EXPECT_EQ(rested, 0);
  Frames(4);
  EXPECT_EQ(rested, 1) << "a fifth of an item's way takes a fifth of a second";
  EXPECT_FLOAT_EQ(area.Find("row")->Position().X, -100);
  // From half way to the one with the even number.
  pull(-50);
  Frames(60);
  EXPECT_EQ(pages.CurrentPage(), 2);
  pull(-50);
  Frames(60);
  EXPECT_EQ(pages.CurrentPage(), 2);

  // With a single item there is nowhere to go.
  for (int i = 1; i < 5; ++i) area.Find("row")->Children()[i]->SetActive(false);
  // Four of the five items are hidden, so page 3 is out of reach and the row stays at its start.
  pages.SetPage(3, true);
  Frames(70);
  EXPECT_EQ(area.Find("row")->Position().X, 0);
}

TEST_F(PagingTest, EveryDotAnswersForItsPage) {
  std::string error;
  auto& dots = *engine::Template::Parse(R"(
      <node size="300 24"><HorizontalGroup/><ToggleGroup/>
        <Pagination circleTemplate="controls/page_dot"/></node>)",
                                        "dots", &error)
                    ->Instantiate<ui::Pagination>(nullptr);
  int asked = -1;
  dots.IndexChangedByClick.Add(&dots, [&](int page) { asked = page; });
  const auto tap = [&](int dot) {
    // Reset first, so a dot that does not answer gives -1 and not the page of an earlier tap.
    asked = -1;
    Frame();
    Tap(dots.Owner().Children()[dot]->WorldBounds().Center());
    return asked;
  };

  dots.Initialize(5, 4);
  EXPECT_EQ(tap(2), 2);
  dots.Initialize(5, 0);
  EXPECT_EQ(dots.Index(), 2) << "as many pages as before: the page stays";
  dots.Initialize(2, 0);
  EXPECT_EQ(dots.Index(), 0);
  // Five dots were made at first, so two hidden ones come back here and must still answer for
  // their own pages.
  dots.Initialize(4, 1);
  EXPECT_EQ(dots.Index(), 1);
  // Starts from dot 1 and never taps the dot that is already chosen.
  for (const int dot : {0, 3, 2}) EXPECT_EQ(tap(dot), dot);
  dots.SetIndex(7);
  EXPECT_EQ(dots.Index(), 3);
  // The group has to agree with Index about the chosen dot.
  EXPECT_EQ(dots.Owner().Get<engine::ToggleGroup>()->Chosen()->Owner().SiblingIndex(), 3);
  dots.Initialize(1, 0);
  EXPECT_FALSE(dots.Owner().IsActive());
}

}  // namespace

/*
 * Checks where a row of banners comes to rest after it is filled, resized, swiped, turned by the
 * wheel or interrupted. Make builds a row of five places, a to e, that start inactive; Show and
 * Hide switch one and tell the row, as its owner would. Most tests then compare the letters of the
 * banners that lie wholly inside the row. The place where a row was left is static, so it outlives
 * the row itself.
 */
#include "menus/banners/banner_scroller.h"

#include "engine/scene/template.h"
#include "engine/ui/test_screen.h"

namespace menus {
namespace {

using engine::Vec2;

// Banners of 90 that stand 10 apart; a row of 300 shows three of them and 5 at both sides.
class BannerScrollerTest : public engine::TestScreen {
 protected:
  BannerScrollerTest() { BannerScroller::ForgetRun(); }

  // The width is set and laid out before any banner comes, as the page is counted from it. The
  // row's own Show is last: until then, only places that are new to the run may move it. A wheel
  // step of 100 equals one banner and its spacing, 90 + 10.
  void Make(const std::string& shown, float width = 300, bool sharesWidth = false) {
    std::string text = R"(<node at="bottom-left" size="100"><BannerScroller content="content"
        isHorizontal="true" isVertical="false" wheelStep="100"><settings>
        <tabletLandscape Spacing="10" BannerPreferredWidthHorizontal="90" SharesWidth=")" +
                       std::string(sharesWidth ? "true" : "false") + R"("/>
        </settings></BannerScroller><node id="content" at="left-stretch" size="0">)";
    for (int i = 0; i < 5; ++i) text += R"(<node at="left-stretch" active="false"/>)";
    std::string error;
    const auto made = engine::Template::Parse(text + "</node></node>", "row", &error);
    ASSERT_EQ(error, "");
    row = made->Instantiate<BannerScroller>(nullptr);
    row->Owner().SetWidth(width);
    Frame();
    for (const char place : shown) Show(place);
    row->Show();
    Frame();
  }

  engine::Node& Place(char place) { return *row->Content().Children().at(place - 'a'); }
  // Active first, then the call: the row counts the active places when it is told.
  void Show(char place) {
    Place(place).SetActive(true);
    row->OnBannerShown(Place(place));
  }
  void Hide(char place) {
    Place(place).SetActive(false);
    row->OnBannerHidden();
  }

  // The banners that are seen as a whole, from left to right. All others are out of the row's page.
  std::string Seen() {
    Frame();
    std::string seen;
    for (char place = 'a'; place <= 'e'; ++place) {
      const engine::Rect bounds = Place(place).WorldBounds(), area = row->Owner().WorldBounds();
      const bool isWhole = bounds.Min().X >= area.Min().X && bounds.Max().X <= area.Max().X;
      if (Place(place).IsActive() && isWhole) seen += place;
    }
    return seen;
  }
  // A way back is a second slide under the same finger, so the swipe can end where it began. The
  // frames let the glide to whole banners finish.
  void Swipe(float way, float back = 0) {
    engine::Input::Get().Press(1, {150, 50});
    Slide({150, 50}, {150 + way, 50});
    if (back != 0) Slide({150 + way, 50}, {150 + way + back, 50});
    engine::Input::Get().Release(1, {150 + way + back, 50});
    Frames(40);
  }

  BannerScroller* row = nullptr;
};

TEST_F(BannerScrollerTest, APageOfWholeBannersStandsInTheMiddle) {
  const struct {
    const char* Shown;
    float Area, Start, Width;  // of the first banner
    bool Scrolls;
  } rows[] = {
      {"abcde", 300, 5, 90, true},  {"abc", 300, 5, 90, false},
      {"b", 300, 5, 90, false},     {"abcde", 289.99f, 0, 90, true},  // rounded on its way here
      {"abcde", 420, 15, 90, true}, {"abcde", 1000, 255, 90, false},
      {"ab", 1000, 355, 90, false},  // as if there were three
      {"abc", 250, 30, 90, true},   {"abc", 150, 40, 70, true},
      {"ab", 40, 12.5f, 15, true},
  };
  // For example, 420 has room for (420 + 10) / 100 = 4.3, so 4 banners, with (420 - 400 + 10) / 2
  // = 15 at each side. In 150 only one fits, and its width is cut to (150 - 10) / 2 = 70, so that
  // two could still stand beside each other.
  for (const auto& [shown, area, start, width, scrolls] : rows) {
    SCOPED_TRACE(std::string(shown) + " in " + std::to_string(area));
    // Every row of the table must start from the first place, not from where the one before it
    // stood.
    BannerScroller::ForgetRun();
    Make(shown, area);
    row->ScrollToBanner(Place(shown[0]));
    const engine::Rect first = Place(shown[0]).WorldBounds();
    EXPECT_NEAR(first.Min().X, start, 0.02f);
    EXPECT_NEAR(first.Size().X, width, 0.02f);
    EXPECT_EQ(row->Scrolls(engine::Axis::Horizontal), scrolls);
    row->Owner().Destroy();
  }
}

TEST_F(BannerScrollerTest, FewBannersShareTheWidthOfAPage) {
  Make("ace", 300, true);
  const auto widths = [&] {
    Frame();
    std::string seen;
    for (const engine::Node* place : row->Content().Children())
      if (place->IsActive()) seen += std::to_string(std::lround(place->Size().X)) + " ";
    return seen;
  };
  EXPECT_EQ(widths(), "90 90 90 ");
  // Three steps of 100 are split between two: 150 each, less the spacing of 10. A single banner
  // gets 300 - 10 = 290.
  Hide('c');
  EXPECT_EQ(widths(), "140 140 ");
  EXPECT_EQ(Seen(), "ae");
  Hide('a');
  EXPECT_EQ(widths(), "290 ");
  Show('b');
  Show('a');
  Show('d');
  EXPECT_EQ(widths(), "90 90 90 90 ");
}

TEST_F(BannerScrollerTest, ASwipeEndsAtWholeBanners) {
  Make("abcde");
  row->ScrollToBanner(Place('a'));
  int swiped = 0;
  row->Swiped.Add(row, [&] { ++swiped; });
  const struct {
    float Way, Back;
    const char* Seen;
  } swipes[] = {
      {-15, 0, "bcd"},  {-15, 0, "cde"}, {-15, 0, "cde"},
      {-120, 0, "cde"}, {15, 0, "bcd"},  {-30, 30, "bcd"},  // back where it began
      {200, 0, "abc"},  {90, 0, "abc"},  {-190, 0, "cde"},
  };
  // A way of 15 rounds to no step at all, so its direction alone turns the row by one. After -30
  // and 30 the way is 0 and nothing turns. At either end the index is clamped.
  for (const auto& [way, back, seen] : swipes) {
    Swipe(way, back);
    EXPECT_EQ(Seen(), seen) << "after " << way;
  }
  EXPECT_EQ(swiped, static_cast<int>(std::size(swipes)));

  // The way is measured in the row's own space, so under a mirrored scale the same swipe to the
  // left leads back from "cde" to "bcd".
  row->Owner().SetScale(Vec2{-1, 1});  // as it is for readers of Arabic
  row->Owner().SetX(300);
  Swipe(-15);
  EXPECT_EQ(Seen(), "bcd");
}

TEST_F(BannerScrollerTest, AWheelTurnsItBannerByBanner) {
  Make("abcde");
  row->ScrollToBanner(Place('a'));
  const auto turn = [&](float notches) {
    engine::Input::Get().Wheel({150, 50}, {0, notches});
    // Long enough for the short rest after the last notch and for the glide that follows it.
    Frames(50);
  };
  turn(-1);
  EXPECT_EQ(Seen(), "bcd");
  // Moves the row by 30 of 100, which rounds back to the banner where it stood.
  turn(-0.3f);
  EXPECT_EQ(Seen(), "bcd") << "too little for the next one";
  turn(-5);
  EXPECT_EQ(Seen(), "cde");
  turn(1);
  EXPECT_EQ(Seen(), "bcd");
}

TEST_F(BannerScrollerTest, WhoComesFurtherOnIsShownAndNobodyElseMovesIt) {
  Make("acd");
  EXPECT_EQ(Seen(), "acd");
  Show('e');
  EXPECT_EQ(Seen(), "cde");
  // Place b is new but lies before e, the furthest so far, so the row still ends at e.
  Show('b');
  EXPECT_EQ(Seen(), "cde");
  Hide('e');
  EXPECT_EQ(Seen(), "bcd") << "the last one now";
  Hide('a');
  EXPECT_EQ(Seen(), "bcd");
  Swipe(-50);
  EXPECT_EQ(Seen(), "bcd") << "all are seen";
  Hide('b');
  Hide('c');
  Hide('d');
  EXPECT_EQ(Seen(), "");
  Show('a');
  EXPECT_EQ(Seen(), "a");
}

TEST_F(BannerScrollerTest, TheNextScreenShowsWhatThePlayerLeft) {
  Make("abcde");
  row->ScrollToBanner(Place('a'));
  Swipe(-15);
  EXPECT_EQ(Seen(), "bcd");
  // From here on, places that go leave the remembered one, d, as it is.
  row->Hide();
  for (const char place : {'a', 'b', 'c', 'd', 'e'}) Hide(place);
  row->Owner().Destroy();

  // They come in reverse this time: what counts is the place in the content, not the order of
  // arrival.
  Make("edcba");
  EXPECT_EQ(Seen(), "bcd");
  row->Owner().SetWidth(250);
  EXPECT_EQ(Seen(), "cd") << "also in a narrower window";
}

TEST_F(BannerScrollerTest, ADragThatIsInterruptedLeavesWholeBanners) {
  Make("abcde");
  row->ScrollToBanner(Place('a'));
  engine::Input::Get().Press(1, {150, 50});
  Slide({150, 50}, {90, 50});
  // Glides back to the last place it rested at, not to the closest one, so "abc" returns although
  // the finger had gone 60 of a step of 100. The slide after it no longer counts.
  row->InterruptDragging();
  Slide({90, 50}, {20, 50});
  engine::Input::Get().Release(1, {20, 50});
  Frames(40);
  EXPECT_EQ(Seen(), "abc");
}

TEST_F(BannerScrollerTest, ABannerMayGoWhileTheRowIsDragged) {
  Make("abcd");
  row->ScrollToBanner(Place('d'));
  engine::Input::Get().Press(1, {150, 50});
  Slide({150, 50}, {130, 50});
  // The three that are left fit on one page, so Arrange lets go of the finger and puts the content
  // back; the rest of the drag must not move it.
  Hide('a');
  Slide({130, 50}, {100, 50});
  engine::Input::Get().Release(1, {100, 50});
  Frames(40);
  EXPECT_EQ(Seen(), "bcd");
}

}  // namespace
}  // namespace menus

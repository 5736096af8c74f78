/*
 * Pulls, wheels and calls a pager of four pages, and checks where it comes to rest and what it
 * tells. Listeners write each event as a word into a diary, so one string compares both the events
 * and their order. Places are measured from the first page's bounds on the screen, independently
 * of the pager's own count.
 */
#include "ui/controls/pager.h"

#include "engine/scene/template.h"
#include "engine/ui/components.h"
#include "engine/ui/test_screen.h"

namespace {

// Four pages that fill the screen, which is 400 wide.
class PagerTest : public engine::TestScreen {
 protected:
  PagerTest() { world.SetScreen({400, 600}, 1); }

  void Make(const std::string& attributes = "") {
    std::string text =
        "<node fill=''><Pager content='row' " + attributes + "/><node id='row' fill=''>";
    for (int page = 0; page < 4; ++page) text += "<node fill='10 0'/>";
    std::string error;
    const auto made = engine::Template::Parse(text + "</node></node>", "pages", &error);
    EXPECT_EQ(error, "");
    pager = made->Instantiate<ui::Pager>(&world.Persistent().Root());
    pager->SetPage(0);
    pager->BeginDrag.Add(&world, [this] { diary += "drag "; });
    const auto write = [this](engine::Event<int>& event, const char* word) {
      event.Add(&world, [this, word](int page) { diary += word + std::to_string(page) + " "; });
    };
    write(pager->PageChanged, "to");
    write(pager->PageChangeEnded, "at");
    write(pager->Swiped, "swiped");
    Frame();
  }
  std::string TakeDiary() { return std::exchange(diary, {}); }

  // A finger that stays down; its first steps only tell a drag from a tap.
  void Pull(float way, int frames = 20) {
    // Pressed only if it is not down yet, so two pulls in a row make one drag.
    if (!engine::Input::Get().FindPointer(1)) engine::Input::Get().Press(1, finger);
    Slide(finger, finger + engine::Vec2{way, 0}, frames);
    finger.X += way;
  }
  void LetGo() {
    engine::Input::Get().Release(1, finger);
    finger = {200, 300};
  }
  // The one that is in the middle, and how far it has gone to the left.
  float Place() const {
    const engine::Node& first = *pager->Content().Children().front();
    // At rest on page 0 the first page's centre is at 200 of 400, which gives 0. One page on it is
    // at -200, which gives 1.
    return 0.5f - first.WorldBounds().Center().X / world.ScreenSize().X;
  }

  ui::Pager* pager = nullptr;
  engine::Vec2 finger{200, 300};
  std::string diary;
};

TEST_F(PagerTest, APullTurnsThePageIfItIsLongOrFastEnough) {
  const struct {
    const char* Attributes;
    float Way;
    int Frames;
    int Page;
  } pulls[] = {
      {"", -14, 7, 1},
      {"threshold='0.25'", -80, 20, 0},
      {"threshold='0.25'", -130, 20, 1},
      {"threshold='0.25' speed='1'", -80, 30, 0},
      {"threshold='0.25' speed='1'", -80, 6, 1},
      {"", 100, 10, 0},
  };
  // On pages of 400, a way of 80 is 0.2 pages and too short for a threshold of 0.25, while 130 is
  // 0.325. With a speed of 1 the same 80 turns the page in 6 frames but not in 30. The last pull
  // goes back from the first page, where nothing comes before.
  for (const auto& [attributes, way, frames, page] : pulls) {
    Make(attributes);
    Pull(way, frames);
    LetGo();
    Frames(30);
    EXPECT_EQ(pager->CurrentPage(), page) << attributes << ", " << way << " in " << frames;
    EXPECT_FLOAT_EQ(Place(), static_cast<float>(page));
    pager->Owner().Destroy();
  }
}

// Wherever the finger is on the screen then, the page stays with it.
TEST_F(PagerTest, TheScreenTurnsWhileAPageIsPulled) {
  Make("threshold='0.3'");
  Pull(-100);
  const float place = Place();
  EXPECT_NEAR(place, 0.25f, 0.03f);
  world.SetScreen({800, 400}, 1);
  // The window is twice as wide now, but the place is counted in pages and stays.
  Frame();
  EXPECT_FLOAT_EQ(Place(), place);
  finger = {600, 100};
  // The first move after the change has to be ignored, however far it goes.
  engine::Input::Get().Move(1, finger);
  Frame();
  EXPECT_FLOAT_EQ(Place(), place) << "the finger was moved by the screen";
  Pull(-80);
  // 80 of 800 is a tenth of a page. Together with the first pull, that passes the threshold of
  // 0.3.
  EXPECT_FLOAT_EQ(Place(), place + 0.1f);
  LetGo();

  // And on the way to the next page.
  Frames(10);
  const float before = Place();
  // Makes sure that the turn is still under way when the screen changes back.
  EXPECT_LT(before, 0.98f);
  world.SetScreen({400, 600}, 1);
  Frame();
  EXPECT_GT(Place(), before);
  EXPECT_LT(Place(), 1);
  Frames(20);
  EXPECT_FLOAT_EQ(Place(), 1);
  EXPECT_EQ(TakeDiary(), "drag to1 swiped1 at1 ");
}

TEST_F(PagerTest, EachChangeIsToldWithItsEnd) {
  Make();
  const auto swipe = [this](float way) {
    Pull(way, 4);
    LetGo();
  };
  const struct {
    std::function<void()> Do;
    const char* Told;
  } steps[] = {
      {[&] { swipe(-100); }, "drag to1 swiped1 at1 "},
      {[&] { pager->SetPage(0, true); }, "to0 at0 "},
      {[&] { pager->SetPage(2); }, ""},
      {[&] {
         engine::Input::Get().Wheel(finger, {0, 1});
       },
       "to1 swiped1 at1 "},
      // The second one catches the pages on their way.
      {[&] { swipe(-100), Frames(5), swipe(-100); }, "drag to2 swiped2 to3 swiped3 at3 "},
      {[&] { swipe(-100); }, "drag at3 "},
      {[&] { Pull(100), engine::Input::Get().Cancel(); }, "drag at3 "},
      {[&] { Pull(100), pager->SetEnabled(false), pager->SetEnabled(true), LetGo(); }, "drag "},
  };
  // The steps share one pager, so the page a step ends on is where the next begins. On the last
  // page a further pull changes no page, but the drag and its end are told. Disabling during a
  // pull leaves out the end.
  for (std::size_t i = 0; i < std::size(steps); ++i) {
    // A cancelled pull does not go through LetGo, which would put the finger back.
    finger = {200, 300};
    steps[i].Do();
    Frames(30);
    EXPECT_EQ(TakeDiary(), steps[i].Told) << i;
    EXPECT_FLOAT_EQ(Place(), static_cast<float>(pager->CurrentPage())) << i;
  }
}

TEST_F(PagerTest, InAMirroredWindowTheNextPageComesFromTheLeft) {
  Make();
  pager->Owner().SetScale({-1, 1});
  // The scale of -1 turns the way round: 100 to the right pulls towards the next page. For the
  // same reason, the wheel below leads back.
  Pull(100);
  LetGo();
  Frames(30);
  EXPECT_EQ(pager->CurrentPage(), 1);
  engine::Input::Get().Wheel(finger, {1, 0});
  Frames(30);
  EXPECT_EQ(pager->CurrentPage(), 0);
}

}  // namespace

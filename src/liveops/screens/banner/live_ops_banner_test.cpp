/*
 * Plays whole events through the start-screen banner and checks what the player sees, what is
 * reported and which windows open. The fixture stands in for the start screen: it makes one banner
 * on the first visit, shows and subscribes it by hand, and asks it for its pop-up when a test
 * wants that. Two parameterized suites cover ends that pass in silence and the window that each
 * result brings. The last test needs no event: it draws the patches into a bitmap and reads single
 * pixels.
 */
#include "liveops/screens/banner/live_ops_banner.h"
#include "engine/draw/test_picture.h"
#include "liveops/screens/test_event_screens.h"

namespace liveops {
namespace {

class LiveOpsBannerTest : public EventScreensTest {
 protected:
  // The banner was made under no parent, so the fixture destroys it itself. A test that never
  // showed it has none.
  ~LiveOpsBannerTest() override {
    if (banner) banner->Owner().Destroy();
  }

  // The player comes to the start screen.
  void ShowBanner() {
    // Later visits reuse the banner, so what it remembers carries over from one visit to the next.
    if (!banner) {
      banner = engine::Template::Named("liveops/banner")->Instantiate<LiveOpsBanner>(nullptr);
      banner->RequestToShowPopup = [this] { ++requests; };
      banner->Owner().SetActive(false);
      banner->Initialize();
    }
    banner->Show();
    banner->Subscribe();
    Wait(1);
  }
  void LeaveBanner() {
    banner->Hide();
    banner->Unsubscribe();
  }
  bool IsSeen(const char* part) const {
    const engine::Node* node = banner->Owner().Find(part);
    return node && node->IsActive();
  }
  std::string Look() const {
    // "none" also stands for a banner whose view has no such parts, as a part that is not found
    // counts as unseen.
    return IsSeen("_activeState") ? "on" : IsSeen("_activeStubState") ? "ended" : "none";
  }
  std::string TapBanner() {
    // What was told before the tap is thrown away, so the result holds only what the tap brought
    // about: first the adapter's words, then the diary's.
    Take(uiAdapter.Told);
    banner->Owner().Find("_activeButton")->Get<engine::Button>()->Clicked.Raise();
    Frames(3);
    return Take(uiAdapter.Told) + ui::Diary::Take();
  }
  // What the start screen does with a pop-up that is due.
  std::string ShowFinish() {
    const bool isShown = banner->IsNeedToShowPopup() && banner->ShowPopup([this] { ++closed; });
    Wait(3.5);
    return isShown ? TopWindow() : "none";
  }

  LiveOpsBanner* banner = nullptr;
  int requests = 0, closed = 0;
};

TEST_F(LiveOpsBannerTest, ItLivesAsLongAsItsEvent) {
  Serve(7, 4);
  Serve(8, 11);
  // The exchange keeps the file for the next session but leaves an empty entry, which the erase
  // then removes, so the event opens with no screens to be had.
  const auto screensOfTheEvent = std::exchange(service.Files["/screens7"], {});
  service.Files.erase("/screens7");
  Open();
  ShowBanner();
  EXPECT_EQ(Look(), "on") << "what it leads to has not come yet";
  engine::SetNetworkReachable(false);
  EXPECT_EQ(TapBanner(), "NoInternet ");
  engine::SetNetworkReachable(true);
  LiveOpsResourceManager::IsNoDiskSpace = true;
  EXPECT_EQ(TapBanner(), "NoDiskSpace ");
  LiveOpsResourceManager::IsNoDiskSpace = false;
  EXPECT_EQ(TapBanner(), "loading ");
  EXPECT_EQ(Reports("liveops_show_banner"),
            R"("segment_id":0,"state":"loading","type":"standard"})");

  service.Files["/screens7"] = screensOfTheEvent;
  // The new session finds the file, so the same banner is reported again, now as "ready" where it
  // was "loading".
  NewSession();
  EXPECT_TRUE(controller->CurrentEvent()->IsInitialized());
  EXPECT_EQ(Reports("liveops_show_banner"), R"("segment_id":0,"state":"ready","type":"standard"})");
  EXPECT_TRUE(IsSeen("_eventIconImage"));
  EXPECT_EQ(TapBanner(), "close screen g_event_banner_active");
  LeaveBanner();
  // Two wins swap the icon for the levels on the next visit, and they leave the event unfinished,
  // so that it ends as Lost with the "partially" window.
  Win("a");
  Win("b");
  manager->CloseAll();
  ShowBanner();
  EXPECT_TRUE(IsSeen("_levels"));

  SetTime(11, 6);
  // An hour and a second go by with the banner on the screen, so the end comes while the player
  // looks at it.
  Pass(3601);
  EXPECT_EQ(Current(), "7 Lost");
  EXPECT_EQ(Look(), "ended");
  EXPECT_EQ(requests, 1);
  EXPECT_EQ(TapBanner(), "");
  EXPECT_EQ(ShowFinish(), "partially_finished_event_popup");
  EXPECT_EQ(Current(), "7 Lost") << "it is there until the player has seen it";
  // The event is still the current one while its window is open, yet it is not due twice. Closing
  // the window is what lets event 8 start.
  EXPECT_FALSE(banner->IsNeedToShowPopup());
  CloseTop();
  EXPECT_EQ(closed, 1);
  EXPECT_EQ(ended, "7 Lost ");
  EXPECT_EQ(Current(), "8 Started");
  EXPECT_EQ(Look(), "on");
  EXPECT_TRUE(IsSeen("_eventIconImage"));
}

// By then nobody remembers it, or nobody has ever seen it.
class SilentEndTest : public LiveOpsBannerTest, public testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(Events, SilentEndTest, testing::Bool());

TEST_P(SilentEndTest, OldAndUnseenEventsEndInSilence) {
  const bool isSeen = GetParam();
  Serve(7, 4);
  Serve(8, 14);
  Open();
  if (isSeen) {
    ShowBanner();
    LeaveBanner();
  }
  // The seen event is left until the 14th, too late to tell of it. The unseen one is looked at on
  // the 11th, so it is silent for never having been shown.
  SetTime(isSeen ? 14 : 11, 8);
  Frames(5);
  ShowBanner();
  EXPECT_EQ(requests, 0);
  EXPECT_EQ(ShowFinish(), "none");
  EXPECT_EQ(ended, "7 Missed ");
  EXPECT_EQ(Look(), isSeen ? "on" : "none") << "the next one begins on the 14th";
}

// Solved has one letter for each level won; Window is the beginning of the window's name.
struct EventEnd {
  LiveOpsEventType Type;
  std::string Solved;
  const char* Window;
};
class EventEndTest : public LiveOpsBannerTest, public testing::WithParamInterface<EventEnd> {};
INSTANTIATE_TEST_SUITE_P(Events, EventEndTest,
                         testing::Values(EventEnd{LiveOpsEventType::map, "abc", "all"},
                                         EventEnd{LiveOpsEventType::map, "ab", "partially"},
                                         EventEnd{LiveOpsEventType::map, "", "nothing"},
                                         EventEnd{LiveOpsEventType::postcard, "abc", "all"}));

TEST_P(EventEndTest, ItShowsWhatWasSolved) {
  const auto& [type, solved, window] = GetParam();
  Serve(7, 4, type);
  Open();
  ShowBanner();
  for (const char level : solved) Win({level});
  // Three wins end the event by themselves. With fewer, seven days must pass before it is over.
  if (solved.size() < 3) Pass(7 * Day);
  EXPECT_EQ(requests, 1);
  EXPECT_EQ(ShowFinish(), window + std::string("_finished_event_popup"));
  if (solved.size() < 3) {
    const auto& stitches =
        manager->GetTop()->GetView()->GetInChildren<ui::StitchRing>()->Stitches();
    // One stitch stands for each of the three levels, in the accent colour if solved: "ab" gives 2
    // of 3, and no wins give 0 of 3.
    EXPECT_EQ(std::ranges::count(stitches, engine::Paint::Named("accent")), solved.size());
    EXPECT_EQ(stitches.size(), 3);
  }
  CloseTop();
  EXPECT_EQ(Current(), "none");
  EXPECT_EQ(Look(), "none");
}

// Solved, next and ahead are told apart, whether the next one has begun or another one.
TEST(LevelsPictureTest, AlwaysMarksTheNextPatch) {
  // The picture is drawn around its origin, so it is moved by 22 to fill the 44 by 44 bitmap.
  // Samples at 11 and 33 then fall in the middle of each quarter.
  constexpr int Size = 44, Half = Size / 2;
  engine::World world;
  engine::Node& node = engine::Node::MakeRoot();
  node.SetSizeDelta({Size, Size});
  auto& picture = node.Add<LevelsPicture>();
  picture.SetColor(engine::Blue);
  using enum LiveOpsLevelState;
  // N is the next patch, x a solved one and a dot one ahead. In the second case the first unsolved
  // level is the next one, though a solved one follows it.
  const std::pair<std::vector<LiveOpsLevelState>, std::string> postcards[] = {
      {{Unlocked, Unlocked, Unlocked, Unlocked}, "N..."},
      {{Complete, Played, Unlocked, Complete}, "xN.x"},
      {{Complete, Unlocked, Played, Unlocked}, "xN.."},
      {{Complete, Complete, Complete, Complete}, "xxxx"}};
  for (const auto& [states, look] : postcards) {
    std::vector<LiveOpsLevel> levels;
    for (const LiveOpsLevelState state : states) levels.push_back({.State = state});
    picture.ShowPostcard(levels);
    const engine::Bitmap drawn = engine::Drawn(Size, Size, [&](engine::Painter& painter) {
      painter.PushTransform(engine::Matrix::Move({Half, Half}));
      picture.OnDraw(painter);
      painter.PopTransform();
    });
    std::string seen;
    for (const int y : {Half / 2, Half + Half / 2})
      for (const int x : {Half / 2, Half + Half / 2}) {
        const engine::Pixel& patch = drawn.At(x, y);
        // Red is tested before blue, so a patch with much of both counts as the next one.
        seen += patch.R > 200 ? 'N' : patch.B == 255 ? 'x' : '.';
      }
    EXPECT_EQ(seen, look);
  }
}

}  // namespace
}  // namespace liveops

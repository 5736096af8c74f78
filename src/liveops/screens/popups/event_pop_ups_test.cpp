/*
 * Opens the event's windows over a served event, lets frames pass until they have settled, and
 * checks what is then seen. The finish window is tested for where awards are placed and which
 * layout takes them, the reward window for its items and its callback, and the tutorial for what
 * it reports. Most checks read the live nodes, so the number of frames before them matters.
 */
#include "liveops/screens/popups/live_ops_reward_popup_items.h"
#include "liveops/screens/test_event_screens.h"

namespace liveops {
namespace {

// Opens them without a start screen.
class EventWindowsTest : public EventScreensTest {
 protected:
  // What is seen of one kind in the window on top.
  template <class T>
  std::vector<T*> SeenInTop() const {
    std::vector<T*> all = manager->GetTop()->GetView()->GetAllInChildren<T>();
    // Views that have no award or reward stay in the tree but inactive, so they would be counted
    // too.
    std::erase_if(all, [](const T* one) { return !one->Owner().IsActive(); });
    return all;
  }
};

class PostcardsTest : public EventWindowsTest, public testing::WithParamInterface<int> {};
// The end of the range is left out: one to four awards.
INSTANTIATE_TEST_SUITE_P(Counts, PostcardsTest, testing::Range(1, 5));

TEST_P(PostcardsTest, OneToFourFindTheirPlaces) {
  Serve(7, 4, LiveOpsEventType::postcard, GetParam());
  Open();
  manager->Open<EventFinishedPopUpVc>({.FinishStatus = EventFinishStatus::All}, true);
  // Long enough for the cards to have faded in; their alpha is compared with exactly 1.
  Frames(200);
  std::vector<engine::Vec2> places;
  for (const AwardView* card : SeenInTop<AwardView>()) {
    EXPECT_EQ(card->Owner().Get<engine::CanvasGroup>()->Alpha(), 1);
    const engine::Vec2 place = card->Owner().WorldPosition();
    // Each card is compared with those before it, which covers every pair once. Cards on the same
    // place would have a distance of 0.
    for (const engine::Vec2& other : places) EXPECT_GT((place - other).Length(), 100);
    places.push_back(place);
  }
  ASSERT_EQ(places.size(), GetParam());
  // One without a neighbour is in the middle.
  if (places.size() % 2 != 0) {
    // With one or three cards the last is the one without a neighbour; two and four skip this.
    EXPECT_NEAR(places.back().X, world.ScreenSize().X / 2, 1);
  }
}

struct ManyAwards {
  std::string Layouts;      // how many places each has
  std::vector<int> Values;  // of the event's awards
  // A dot is an empty place in the layout that is used; other layouts leave no trace here.
  const char* Seen;         // the quality in each place
};
class ManyAwardsTest : public EventWindowsTest, public testing::WithParamInterface<ManyAwards> {};
// Two awards skip the layout with one place and take the one with three, whose first place stays
// empty. Awards come in order of quality, however they were served. Where even the largest layout
// is too small, as with three awards for two places, the lowest quality is dropped.
INSTANTIATE_TEST_SUITE_P(Awards, ManyAwardsTest,
                         testing::Values(ManyAwards{"531", {1}, "1"},
                                         ManyAwards{"531", {2, 1}, ".12"},
                                         ManyAwards{"531", {3, 1, 2}, "123"},
                                         ManyAwards{"21", {3, 1, 2}, "23"}));

TEST_P(ManyAwardsTest, TheyTakeTheLayoutThatHoldsThem) {
  const auto& [layouts, values, seen] = GetParam();
  Serve(7, 4, LiveOpsEventType::map, 3);
  LiveOpsSequence sequence = Sequence();
  // The hint is no award, so it must not turn up in any place.
  sequence.Rewards = {{"", "Hint", 1, 1}};
  for (const int value : values) sequence.Rewards.push_back({"", "award", 3, value});
  ServeLevels(7, sequence);
  Open();

  std::string text = R"(<node fill=""><LiveOpsFinishMultiLayoutWinLayout/><node id="_picture"/>
      <node id="_activeButton"><Button/></node><node id="_rays"><StitchRays/></node>
      <node id="_content"><CanvasGroup/><node id="_words"><CanvasGroup/></node>)";
  // Counting characters from '0' up to the digit gives as many places as it says, three for '3',
  // so a layout here has at most nine.
  for (const char size : layouts) {
    text += std::string(R"(<node id="_layouts"><XAwardLayout MaxCards=")") + size + "\"/>";
    for (char i = '0'; i < size; ++i)
      text += R"(<node id="_awardViews"><AwardView/><node id="_awardImage"><Image/></node></node>)";
    text += "</node>";
  }
  std::string error;
  const auto made = engine::Template::Parse(text + "</node></node>", "many", &error);
  ASSERT_EQ(error, "");
  auto* layout = made->Instantiate<LiveOpsFinishLayout>(nullptr);
  layout->Show(*controller);
  std::string places;
  for (const AwardView* view : layout->Owner().GetAllInChildren<AwardView>()) {
    // The parent is the layout, and those that weren't chosen are inactive.
    if (!view->Owner().Parent()->IsActive()) continue;
    const engine::Sprite& picture = view->Owner().GetInChildren<engine::Image>()->GetSprite();
    const std::vector<QualityAward> awards = controller->GetCustomAwards();
    // A view is recognised by its picture. An empty place may match no award, so the result is
    // read only for active views.
    const auto award = std::ranges::find(awards, picture, &QualityAward::Sprite);
    places += view->Owner().IsActive() ? std::to_string(award->Quality) : ".";
  }
  EXPECT_EQ(places, seen);
}

TEST_F(EventWindowsTest, ARewardIsShownOnceAndCollected) {
  Serve(7, 4);
  Open();
  Win("a");
  Win("b");
  // A copy, taken before the window opens, because showing the reward clears it from the progress,
  // as is checked below.
  std::vector<LiveOpsRewardItem> rewards = *controller->CurrentEvent()->Progress().NotVisitedReward;
  ASSERT_EQ(rewards.size(), 1);
  int closed = 0;
  // Reads rewards anew at each call, so the second opening gets the longer list.
  const auto open = [&] {
    manager->Open<EventRewardPopUpBase>(
        {.Rewards = rewards, .EventId = 7, .OnCloseCallback = [&] { ++closed; }}, true);
    Frames(120);
    return SeenInTop<LiveOpsRewardPopupItem>();
  };
  auto items = open();
  ASSERT_EQ(items.size(), 1);
  EXPECT_EQ(items[0]->RewardType(), LiveOpsRewardType::Medal);
  EXPECT_TRUE(items[0]->Owner().GetAllInChildren<engine::Image>().back()->GetSprite());
  EXPECT_FALSE(controller->CurrentEvent()->Progress().NotVisitedReward);
  // Collecting leads back to the event's screen and calls back once.
  CloseTop();
  EXPECT_EQ(TopWindow(), "event_screen");
  EXPECT_EQ(closed, 1);

  rewards.push_back({.Type = LiveOpsRewardType::Hint, .Data = "2"});
  // Now a medal, a hint and a medal again: two items are seen, and the third reward is left out.
  rewards.push_back(rewards[0]);  // there is no second place for it
  items = open();
  ASSERT_EQ(items.size(), 2);
  EXPECT_EQ(items[1]->Owner().GetInChildren<engine::Text>()->GetText(), "+2");
  EXPECT_EQ(items[1]->Owner().Scale().X, 1);
}

TEST_F(EventWindowsTest, TheTutorialIsReportedToThoseWhoDoNotKnowIt) {
  Serve(7, 4);
  Open();
  // Gives the number of reports from one reading. Emptying the diary first keeps earlier ones out
  // of the count.
  const auto read = [&] {
    ui::Diary::Take();
    manager->Open<LiveOpsEventTutorialPopUpBase>({.IsOnBoarding = true}, true);
    Frames(30);
    auto& button = *manager->GetTop()->GetView()->Find("_activeButton")->Get<engine::Button>();
    for (int page = 0; page < 3; ++page) {
      EXPECT_EQ(TopWindow(), "event_tutorial_popup");
      // Two clicks take it a page further, so six lead through all three pages and close the
      // window.
      for (int click = 0; click < 2; ++click) {
        button.Clicked.Raise();
        Frames(20);
      }
      Frames(30);
    }
    EXPECT_EQ(TopWindow(), "event_screen");
    const std::string reports = Reports("liveops_onboarding");
    // Each report is counted by its closing brace: one for the beginning and three for the pages
    // make 4.
    return std::ranges::count(reports, '}');
  };
  EXPECT_EQ(read(), 4) << "its beginning, and each page";
  EXPECT_TRUE(controller->IsTutorialCompleted(LiveOpsEventType::map));
  // The first reading has completed the tutorial, so the second reports nothing, though it is
  // opened with the same settings.
  EXPECT_EQ(read(), 0);
}

}  // namespace
}  // namespace liveops

/*
 * Checks how showing, subscribing, fading and clicks pass between a controller, its places and
 * their banners. Each test starts with a fresh row of three kinds, drives it through the
 * controller or through Offer on a stub, and then reads which places are active or what the stubs
 * were told. Frames have to pass wherever a layout or a fade is awaited.
 */
#include "menus/banners/banner_controller.h"

#include "daily_challenge/results/i_dc_banner.h"
#include "engine/scene/know.h"
#include "engine/scene/template.h"
#include "engine/ui/layout/line_group.h"
#include "engine/ui/test_screen.h"
#include "services/bridge/recorded_plugin.h"

namespace menus {

// A banner that says what it is told.
class BannerStub : public ui::BaseBanner, public daily_challenge::IDcBanner {
 public:
  void Offer(bool isThere) {
    _hasOffer = isThere;
    UpdateBannerState();
  }
  // Empties the record as it reads it, so an expectation covers only what was told since the last
  // call.
  std::string Take() { return std::exchange(_told, {}); }

 private:
  void UpdateBannerState() override {
    SetBannerState(_hasOffer ? ui::BannerState::Active : ui::BannerState::Hidden, true);
  }
  void OnShow() override {
    _told += "show ";
    BaseBanner::OnShow();
  }
  void OnSubscribe() override { _told += "on "; }
  void OnUnsubscribe() override { _told += "off "; }

  bool _hasOffer = true;
  std::string _told;

 public:
  using Described = engine::Extends<BaseBanner>;
};
const bool BannerStubKnown = engine::Know<BannerStub>();

namespace {

class BannerControllerTest : public engine::TestScreen {
 protected:
  BannerControllerTest() {
    // The place that the scroller remembers is static: without this, a row could start where an
    // earlier test had left its own.
    BannerScroller::ForgetRun();
    // The places of the start screen; the event's one is free.
    std::string error;
    // Each place stands for another case: daily comes with ShowAll, the event's has no banner to
    // show, and math is left out by ShowAll until it is asked for by its kind.
    const auto made = engine::Template::Parse(R"(
        <use template="menus/banners/row"><set id="_content">
          <use template="menus/banners/place"><DcBannerAdapter priority="2"/>
            <node id="_banner"><BannerStub/><CanvasGroup/></node></use>
          <use template="menus/banners/place"><LiveOpsBannerAdapter priority="3"/></use>
          <use template="menus/banners/place"><MathPuzzleBannerAdapter priority="4" comesWithAll="false"/>
            <node id="_banner"><BannerStub/><CanvasGroup/></node></use>
        </set></use>)",
                                              "banners", &error);
    EXPECT_EQ(error, "");
    banners = made->Instantiate<BannerController>(nullptr);
    daily = dynamic_cast<BannerStub*>(banners->GetBannerAdapter<DcBannerAdapter>()->Banner());
    math =
        dynamic_cast<BannerStub*>(banners->GetBannerAdapter<MathPuzzleBannerAdapter>()->Banner());
  }
  // The kinds that take room.
  std::string Seen() const {
    std::string seen;
    if (banners->GetBannerAdapter<DcBannerAdapter>()->Owner().IsActive()) seen += "daily ";
    if (banners->GetBannerAdapter<LiveOpsBannerAdapter>()->Owner().IsActive()) seen += "event ";
    if (banners->GetBannerAdapter<MathPuzzleBannerAdapter>()->Owner().IsActive()) seen += "math ";
    return seen;
  }

  services::RecordedPlugins plugins;
  BannerController* banners = nullptr;
  BannerStub *daily = nullptr, *math = nullptr;
};

TEST_F(BannerControllerTest, BannersFollowTheirScreen) {
  EXPECT_EQ(Seen(), "");
  banners->ShowAll();
  EXPECT_EQ(Seen(), "daily ");
  EXPECT_EQ(daily->Take(), "show ");

  // Daily is there already and hears "on" at once; math comes later and hears it right after its
  // "show". Showing math a second time tells it nothing.
  banners->Subscribe();
  banners->ShowBanner<MathPuzzleBannerAdapter>();
  banners->ShowBanner<MathPuzzleBannerAdapter>();
  banners->ShowBanner<LiveOpsBannerAdapter>();
  EXPECT_EQ(Seen(), "daily math ");
  EXPECT_EQ(daily->Take(), "on ");
  EXPECT_EQ(math->Take(), "show on ");

  banners->Unsubscribe();
  EXPECT_EQ(daily->Take() + math->Take(), "off off ");
  // Hiding also ends a banner's subscription, hence an "off" after each "on".
  banners->Subscribe();
  banners->HideAll();
  EXPECT_EQ(Seen(), "");
  EXPECT_EQ(daily->Take() + math->Take(), "on off on off ");
  banners->ShowAll();
  EXPECT_EQ(Seen(), "daily ");
}

TEST_F(BannerControllerTest, ARowWithoutBannersTakesNoRoomOnItsScreen) {
  engine::Node& screen = engine::Node::MakeRoot();
  screen.SetSizeDelta({400, 800});
  screen.Add<engine::VerticalGroup>();
  banners->Owner().SetParent(&screen);
  // The group gives the row its height during layout, so a frame must pass before it is read.
  const auto height = [&] {
    Frame();
    return banners->Owner().Size().Y;
  };
  EXPECT_EQ(height(), 0);
  banners->ShowAll();
  EXPECT_EQ(height(), 136);
  banners->HideAll();
  EXPECT_EQ(height(), 0);
}

TEST_F(BannerControllerTest, TheScreenBeginsWithItsFirstChoice) {
  // With the default settings, (130 + 8) / (125 + 8) is just above 1, so a page holds one banner.
  banners->Owner().SetWidth(130);  // room for one
  Frame();
  const auto isInTheMiddle = [&](const BannerStub& banner) {
    return std::abs(banner.Owner().WorldBounds().Center().X -
                    banners->Owner().WorldBounds().Center().X) < 1;
  };
  banners->ShowBanner<MathPuzzleBannerAdapter>();
  banners->ShowAll();
  EXPECT_TRUE(isInTheMiddle(*math));
  // Math keeps its place until it has faded, hence the frames. Daily is then alone, the row no
  // longer scrolls, and Arrange puts its content back to the start.
  math->Offer(false);
  Frames(20);
  EXPECT_TRUE(isInTheMiddle(*daily));
}

TEST_F(BannerControllerTest, ABannerThatHasNothingToOfferFadesAndThenTakesNoRoom) {
  auto& group = *daily->Owner().Get<engine::CanvasGroup>();
  banners->ShowAll();
  Frames(2);
  EXPECT_LT(group.Alpha(), 0.5f);
  EXPECT_LT(daily->Owner().Scale().X, 0.8f);
  Frames(20);
  EXPECT_EQ(group.Alpha(), 1);
  EXPECT_EQ(daily->Owner().Scale().X, 1);

  daily->Offer(false);
  Frames(10);
  EXPECT_EQ(Seen(), "daily ");
  EXPECT_LT(group.Alpha(), 0.8f);
  Frames(10);
  EXPECT_EQ(Seen(), "");

  daily->Offer(true);
  Frames(5);
  daily->Offer(false);
  Frames(5);
  // The place is still active here, so the banner has to turn back from its fade.
  daily->Offer(true);  // while it goes
  EXPECT_EQ(Seen(), "daily ");
  // As many frames as a whole fade took above: an end left over from it would have switched the
  // place off by now.
  Frames(20);
  EXPECT_EQ(group.Alpha(), 1);
  EXPECT_TRUE(daily->Owner().IsActive());
}

TEST_F(BannerControllerTest, APressOnTheDailyBannerIsReported) {
  const auto press = [&](bool opensCalendar) {
    auto& calls = plugins[services::AndroidModule::Analytics].Calls;
    calls.clear();
    daily->BannerClick.Raise(opensCalendar);
    std::string said;
    // Drops the first word of a call; one without a space stays whole, as npos + 1 is 0.
    for (const std::string& call : calls) said += call.substr(call.find(' ') + 1) + "\n";
    return said;
  };
  const std::string pressed = R"(g_screen_action {"screen":"start","action":"dc_banner"})";
  EXPECT_EQ(press(false), pressed + "\n");
  const std::string calendar = R"(g_screen {"screen":"dc_calendar","from":"start"})";
  EXPECT_EQ(press(true), pressed + "\n" + calendar + "\n");
}

}  // namespace
}  // namespace menus

/*
 * Drives AdsManager from both ends: recorded plug-ins answer its calls, and Report sends states
 * back through the dispatcher as a phone would. What events and callbacks tell is gathered in one
 * string, so that a test checks their order as well as their content; Take returns it and empties
 * it for the next step. The last test swaps the recorded plug-ins for the local ones and lets time
 * run by frames.
 */
#include "services/ads/ads_manager.h"

#include <gtest/gtest.h>

#include "core/util/main_thread_dispatcher.h"
#include "engine/base/clock.h"
#include "engine/scene/world.h"
#include "engine/ui/components.h"
#include "services/ads/banner_rect_handler.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"
#include "services/local/local_plugins.h"

namespace services {
namespace {

using Calls = std::vector<std::string>;

struct AdsTest : testing::Test, engine::Trackable {
  // The version is answered before Initialize, as it decides which calls the provider makes. The
  // calls are cleared last, so that a test sees only its own and none of the setup.
  void Start(const std::string& version = "4.17") {
    plugins[AndroidModule::EnginePlugin].Answers["GetModuleVersion"] = version;
    for (const char* question : {"ShowInterstitial", "ShowRewarded", "IsInterstitialReady"})
      plugin.Answers[question] = true;
    ads.InterstitialStateChanged.Add(this, [this](AdState state) { Hear("", state); });
    ads.Initialize();
    ads.SetEnabled({.Interstitial = true, .Rewarded = true});
    plugin.Calls.clear();
  }
  void Hear(const std::string& who, AdState state) { heard += who + engine::EnumName(state) + " "; }
  // Marks each state with a name, which tells a callback's words from those of the event, which
  // have none.
  AdsManager::AdCallback For(const std::string& who) {
    return [this, who](AdState state) { Hear(who, state); };
  }
  void Report(const std::string& state, const char* name = "EAInterstitialStateChanged") {
    LumoDispatcherAndroid::OnMessage(name, "{\"state\":\"" + state + "\"}");
  }
  std::string Take() { return std::exchange(heard, ""); }

  engine::World world;
  RecordedPlugins plugins;
  RecordedPlugin& plugin = plugins[AndroidModule::Ads];
  AdsManager ads;
  std::string heard;
};

TEST_F(AdsTest, AnAdvertIsSeenFromItsStartToItsEnd) {
  Start();
  // Neither spelling gets through: no advert was showing, so "closed" raises no event.
  Report("closed");  // nobody has seen it begin
  Report("Closed");
  EXPECT_EQ(Take(), "");
  EXPECT_TRUE(ads.ShowInterstitial("start_level"));
  EXPECT_TRUE(ads.IsInterstitialShown());
  Report("shown");
  Report("closed");
  EXPECT_EQ(Take(), "showing shown closed ");
  EXPECT_FALSE(ads.IsInterstitialShown());

  // A refusal leaves no trace in the events; the return value alone tells of it.
  plugin.Answers["ShowInterstitial"] = false;
  EXPECT_FALSE(ads.ShowInterstitial("start_level"));
  EXPECT_EQ(Take(), "");
}

TEST_F(AdsTest, InterstitialsAndVideosWaitForEachOther) {
  Start();
  ads.ShowRewardedVideo("hint", For("video:"));
  ads.ShowInterstitial("start_level", For("page:"));
  // The video's callback holds the shared slot, so the page is turned down with "noads" without
  // asking the plug-in. The video has no unnamed entry because the fixture listens to the
  // interstitial event only.
  EXPECT_EQ(Take(), "video:showing page:noads ");
  // With its end the next one may begin.
  Report("closed", "EARewardedStateChanged");
  EXPECT_EQ(Take(), "video:closed ");
  ads.ShowInterstitial("start_level", For("page:"));
  // The event comes before the callback.
  EXPECT_EQ(Take(), "showing page:showing ");
  Report("noads");  // it had begun, but failed: that is an end too
  EXPECT_FALSE(ads.IsInterstitialShown());
  Take();
  // Works only because "noads" has freed the slot; otherwise "next:noads" would be heard.
  ads.ShowInterstitial("start_level", For("next:"));
  EXPECT_EQ(Take(), "showing next:showing ");

  ads.SetEnabled({});
  // The plug-in would still answer true, so the false comes from the switch.
  EXPECT_FALSE(ads.IsInterstitialReady("start_level"));
}

TEST_F(AdsTest, WhoeverTurnsTheScreenHearsFirst) {
  struct Rotator : IAdsScreenRotator {
    explicit Rotator(std::string& heard) : Heard(heard) {}
    void BeforeShowCall() override { Heard += "before "; }
    void OnAdsStateChanged(AdState state) override { Heard += "<" + engine::EnumName(state) + ">"; }
    std::string& Heard;
  } rotator(heard);
  // The fixture's own manager is never initialized here, so the reports reach this one alone.
  AdsManager turning(&rotator);
  turning.Initialize();
  plugin.Answers["ShowInterstitial"] = true;
  turning.InterstitialStateChanged.Add(this, [this](AdState state) { Hear("", state); });
  turning.ShowInterstitial("start_level");
  Report("closed");
  // "before" comes ahead of the request, and each state reaches the rotator, in angle brackets,
  // before the event's listeners.
  EXPECT_EQ(Take(), "before <showing>showing <closed>closed ");
}

TEST_F(AdsTest, ABannerStandsWhereItsNodeIs) {
  world.SetScreen({1080, 1920}, 1);
  Start();
  plugin.Answers["GetBannerHeight"] = 96;
  auto& node = engine::Node::Make("", &world.Persistent().Root());
  node.SetInset(engine::Node::Edge::Bottom, 0, 150);
  node.Add<BannerRectHandler>().Apply(ads);
  // The node's height of 150 becomes 150 / 1920 of the screen and is turned back into 150 pixels
  // for the plug-in.
  EXPECT_EQ(plugin.Calls, Calls{"GetBannerHeight 150"});
  // The plug-in's answer counts, not the height of the node.
  EXPECT_EQ(ads.GetBannerHeight(), 96);
  EXPECT_THROW(ads.ShowBannerWithPosition({}, BannerAlignment::top, "b"), std::logic_error);
  EXPECT_FALSE(ads.IsBannerShown());
}

// Runs the same four requests under each version. 4.13 takes an offset and measures the banner;
// 4.12.0 lies just below 4.12.1 and does neither; 4.11 still uses the older word for a ready
// interstitial; 4.4 is not told of user actions.
TEST_F(AdsTest, EveryVersionHasItsOwnWords) {
  world.SetScreen({1080, 1920}, 3);
  const struct {
    const char* Version;
    Calls Expected;
  } cases[] = {
      {"4.13",
       {"IsInterstitialReady a", "ShowBanner b BOTTOM 0", "GetBannerHeight 150",
        "TrackUserAction"}},
      {"4.12.0", {"IsInterstitialReady a", "ShowBanner b BOTTOM", "TrackUserAction"}},
      {"4.11", {"IsInterstitialCached a", "ShowBanner b BOTTOM", "TrackUserAction"}},
      {"4.4", {"IsInterstitialCached a", "ShowBanner b BOTTOM"}},
  };
  for (const auto& [version, expected] : cases) {
    LumoDispatcherAndroid::Clear();
    Start(version);
    plugin.Answers["IsInterstitialCached"] = true;
    plugin.Answers["GetBannerHeight"] = 150;
    ads.IsInterstitialReady("a");
    ads.ShowBanner("b", BannerAlignment::center);
    // 0.078125 * 1920 = 150, the number expected in the first case.
    ads.SetBannerNormalizedRect({0, 0, 1, 0.078125f});
    ads.TrackUserAction();
    EXPECT_EQ(plugin.Calls, expected) << version;
  }
}

// What ships with the game keeps to the same order as a phone's.
TEST(LocalAds, EveryAcceptedAdvertIsClosed) {
  for (const char* position : {"on", "empty", "off"}) {
    // Time stands still except for the steps below, so the outcome does not hang on the speed of
    // the machine.
    engine::Clock::Get().Hold({});
    engine::World world;
    core::MainThreadDispatcher::Initialize();
    OnlineSettings settings;
    settings.Switches["adverts"] = position;
    LocalPlugins plugins(settings);
    AdsManager ads;
    std::string heard;
    ads.Initialize();
    ads.SetEnabled({.Interstitial = true, .Rewarded = true});
    const bool isOn = ads.IsRewardedReady("hint");
    ads.ShowRewardedVideo("hint", [&](AdState state) { heard += engine::EnumName(state) + " "; });
    // 300 frames of 1/60 second are 5 seconds, in which the whole advert must run to its end.
    for (int frame = 0; frame < 300; ++frame) {
      engine::Clock::Get().Advance(1.0 / 60);
      engine::Clock::Get().NextFrame();
      world.Update();
      world.EndFrame();
    }
    EXPECT_TRUE(ads.IsInitialized());
    // The first "showing" comes from AdsManager when the request is accepted, the second from the
    // plug-in's own report.
    EXPECT_EQ(heard, isOn ? "showing showing shown completed closed " : "noads ") << position;
    EXPECT_EQ(isOn, position == std::string("on"));
    // The clock is shared by the whole program and must not stay held for the tests that follow.
    engine::Clock::Get().Release();
  }
}

}  // namespace
}  // namespace services

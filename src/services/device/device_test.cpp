/*
 * Checks the device services against two kinds of plug-ins. RecordedPlugins write down each call
 * as its method and argument, so those tests compare exactly what is sent and feed answers in
 * through LumoDispatcherAndroid by hand. LocalPlugins give real answers, so that test goes the
 * whole way from a request to its result. The connection test needs no plug-in and moves a held
 * clock instead.
 */
#include <gtest/gtest.h>

#include "core/util/main_thread_dispatcher.h"
#include "engine/base/clock.h"
#include "engine/device/http_client.h"
#include "engine/scene/world.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"
#include "services/device/connection_helper.h"
#include "services/device/external_utils.h"
#include "services/device/lumo_static_utils.h"
#include "services/device/lumo_utils.h"
#include "services/device/memory_params.h"
#include "services/local/local_plugins.h"

namespace services {
namespace {

using Calls = std::vector<std::string>;

// Two calls are expected from four steps: SetStatusBar sends Dark as false, and ShowStatusBar
// sends it again. Hiding sends no style, and Default is kept back. Showing and hiding themselves
// go to another module, so they are missing from this list.
TEST(DeviceUtils, AStatusBarKeepsItsStyleWhileItIsHidden) {
  RecordedPlugins plugins;
  LumoUtils utils;
  utils.SetStatusBar(ui::StatusBarStyle::Dark);
  utils.HideStatusBar();
  utils.ShowStatusBar();
  utils.SetStatusBar(ui::StatusBarStyle::Default);  // the plug-in never hears of it
  EXPECT_EQ(plugins[AndroidModule::LumoUtils].Calls,
            (Calls{"SetStatusBarStyle false", "SetStatusBarStyle false"}));
  utils.SetActiveScreenToModule("Main_Menu", true);
  utils.SetActiveScreenToModule("Main_Menu", false);
  EXPECT_EQ(plugins[AndroidModule::Ads].Calls,
            (Calls{"SetAppScreen main_menu", "SetAppScreen Main_Menu"}));
}

TEST(DeviceUtils, HearsOnlyTheAnswersItAskedFor) {
  RecordedPlugins plugins;
  LumoUtils utils;
  utils.Initialize();
  std::string heard;
  utils.RateDialogStateChanged.Add(
      &utils, [&](RateDialogState state) { heard += engine::EnumName(state) + " "; });
  utils.RequestForNotificationsResult.Add(&utils,
                                          [&](bool isGiven) { heard += isGiven ? "+" : "-"; });
  const auto say = [](const char* name, const char* data) {
    LumoDispatcherAndroid::OnMessage(name, data);
  };
  // "dismissed" is not a member of RateDialogState, so no event comes of it; "rated" is one and is
  // heard.
  say("ERDialogStateChanged", R"({"state":"dismissed"})");
  say("ERDialogStateChanged", R"({"state":"rated"})");
  // An answer about another permission must not be taken for the one about notifications, even
  // though it has the same message name. Only the refusal that follows adds its "-".
  say("EPermissionRequestResult", R"({"permission":"android.permission.CAMERA","result":true})");
  say("EPermissionRequestResult",
      R"({"permission":"android.permission.POST_NOTIFICATIONS","result":false})");
  EXPECT_EQ(heard, "rated -");
}

TEST(ExternalUtils, PassesOnSmallGamesAndAsksForApps) {
  RecordedPlugins plugins;
  auto& calls = plugins[AndroidModule::EngineUtils].Calls;
  // The constructor below already calls MiniGamesInit on this class, so the plug-in is added
  // first.
  LumoNativeAndroid::Add("com.orvane.minigames.MiniGamesPlugin",
                         std::make_unique<RecordedPlugin>());
  ExternalUtilsController utils;
  std::string heard;
  utils.MiniGameCallbackAndroid.Add(
      &utils,
      [&](const std::string& message, const std::string& data) { heard += message + data; });
  // Messages of other names reach the same listener and must be dropped there.
  LumoDispatcherAndroid::OnMessage("EOther", "{}");
  LumoDispatcherAndroid::OnMessage("EMiniGameCallback", "{}");
  EXPECT_EQ(heard, "EMiniGameCallback{}");

  EXPECT_FALSE(utils.IsApplicationInstalled("com.orvane.x"));  // no answer
  utils.OpenApp("com.orvane.x", "");
  // With both addresses empty neither the plug-in nor the store is called, so the list below ends
  // with the call before.
  utils.OpenApp("", "");
  EXPECT_EQ(calls, (Calls{"IsAppInstalled {\"scheme\":com.orvane.x}",
                          "OpenApp {\"scheme\":com.orvane.x}"}));
}

// Everything that the game asks of the device has an answer of the right kind.
TEST(LocalPlugins, AnswerTheGame) {
  engine::World world;
  core::MainThreadDispatcher::Initialize();
  // Asked before LocalPlugins exists: the plug-in error has to come out as an empty optional, not
  // as an exception.
  EXPECT_EQ(SudokuUtils::GetMemoryParams(), std::nullopt);
  LocalPlugins plugins;
  LumoUtils utils;
  utils.Initialize();
  bool isAllowed = false;
  utils.RequestForNotificationsResult.Add(&utils, [&](bool isGiven) { isAllowed = isGiven; });
  utils.RequestPermissionForNotifications();
  // The answer is looked for only after a frame has passed, since it comes back as a message and
  // not as the result of the request.
  world.Update();
  EXPECT_TRUE(isAllowed);
  EXPECT_GT(SudokuUtils::GetMemoryParams()->total, 1 << 20);
  EXPECT_GT(utils.GetAvailableDiskMemoryBytes(), 0);
  EXPECT_FALSE(utils.GetDevicePreferredLanguages().front().Code.empty());
  // The two lists come from different plug-in methods and must agree on the first language:
  // "de-DE" in one has to be "de" in the other.
  EXPECT_EQ(utils.GetPreferredLanguages().front().substr(0, 2),
            utils.GetDevicePreferredLanguages().front().Code);
  EXPECT_FALSE(utils.ShowRateDialog(0));  // without an address
  EXPECT_FALSE(LumoStaticUtils::IsDarkMode());
  EXPECT_GT(LumoStaticUtils::GetDeviceScale(), 0);
  EXPECT_TRUE(LumoStaticUtils::GetLaunchParametersDictionary().As<engine::Json::Object>());

  ExternalUtilsController external;
  EXPECT_EQ(external.GetDeepLinkUrl(), "");
  EXPECT_FALSE(external.IsApplicationInstalled("x"));
  external.OpenApp("x", "");
}

TEST(ConnectionHelper, TellsOfChangesOnly) {
  engine::World world;
  engine::SetNetworkReachable(true);
  auto& helper = engine::Node::Make("", &world.Persistent().Root()).Add<ConnectionHelper>();
  EXPECT_EQ(helper.SecondsUntilDue(), engine::Never) << "nobody listens";
  std::string heard;
  ConnectionHelper::OnChangeNetworkReachability.Add(
      &helper, [&](bool isUp) { heard += isUp ? "up " : "down "; });
  // Time now moves only by Advance, so the number of checks does not depend on how fast the test
  // runs.
  engine::Clock::Get().Hold({});
  for (const bool isReachable : {true, false, false, true}) {
    engine::SetNetworkReachable(isReachable);
    // Three frames of 0.3 make 0.9 seconds for each state, longer than the 0.5 within which the
    // helper wants its next update. The first true equals the state at the start and the second
    // false repeats the one before, so only "down up " is heard.
    for (int frame = 0; frame < 3; ++frame) {
      engine::Clock::Get().Advance(0.3);
      engine::Clock::Get().NextFrame();
      world.Update();
    }
  }
  EXPECT_EQ(heard, "down up ");
  EXPECT_LE(world.SecondsUntilDue(), 0.5);
  engine::Clock::Get().Release();
  engine::SetNetworkReachable({});
}

}  // namespace
}  // namespace services

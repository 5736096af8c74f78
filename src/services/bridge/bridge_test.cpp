/*
 * Runs the plug-in bridge against recorded or local plug-ins: how the module version is found and
 * selects the call that registers replies, how replies reach listeners, which calls end in a
 * PluginError, and when requests may start after an update. The bridge keeps its state in static
 * members, so what one test leaves behind would reach the next; the tests that add plug-ins by
 * hand therefore end with Clear.
 */
#include <gtest/gtest.h>

#include "engine/device/preferences.h"
#include "engine/device/system.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

// Gathers what it hears in order, so that a reply heard twice or missed shows up in the text.
struct BridgeListener : engine::Trackable {
  void OnMessage(const std::string& name, const std::string& data) { Heard += name + data + ";"; }
  std::string Heard;
};

TEST(Bridge, EveryVersionLearnsInItsOwnWayWhereRepliesGo) {
  // The versions lie on both sides of 3.16, where the registering call changes, and at 3.12, the
  // lowest that still uses RegisterMessageHandler.
  const struct {
    const char *Answer, *Version, *Call;
  } cases[] = {
      {"4.12.1-rc2", "4.12.1", "EngineInit {\"logs\":False} proxy"},
      {"3.16", "3.16", "EngineInit {\"logs\":False} proxy"},
      {"3.15", "3.15", "RegisterMessageHandler proxy"},
      {"3.12.0", "3.12.0", "RegisterMessageHandler proxy"},
  };
  for (const auto& [answer, version, call] : cases) {
    RecordedPlugins plugins(answer);
    LumoDispatcherAndroid::Initialize();
    // The second call must add nothing: the list below holds one question for the version and one
    // registration.
    LumoDispatcherAndroid::Initialize();
    EXPECT_EQ(LumoDispatcherAndroid::ModuleVersion(), version);
    EXPECT_EQ(plugins[AndroidModule::EnginePlugin].Calls,
              (std::vector<std::string>{"GetModuleVersion", call}));
  }
}

TEST(Bridge, WithoutItsFirstClassTheModulesHaveTheVersionOfTheAdverts) {
  LumoNativeAndroid::Clear();
  // Only the adverts plug-in is known, so asking EnginePlugin fails and ModuleVersion falls back
  // to this answer, from which 3.11.9 is cut out.
  RecordedPlugin::Put(AndroidModule::Ads).Answers["GetModuleVersion"] = std::string("beta 3.11.9");
  EXPECT_EQ(LumoDispatcherAndroid::ModuleVersion(), "3.11.9");
  EXPECT_FALSE(LumoDispatcherAndroid::IsModuleAtLeast("3.12"));
  // The fallback has also renamed the class of EnginePlugin, which lasts until Clear.
  EXPECT_EQ(LumoNativeAndroid::GetModuleType(AndroidModule::EnginePlugin),
            "com.orvane.engine.EnginePlugin");
  LumoNativeAndroid::Clear();
}

TEST(Bridge, AReplyReachesEachListenerOnce) {
  // Registering a listener calls Initialize, which needs plug-ins to ask for their version.
  RecordedPlugins plugins;
  BridgeListener first, second;
  LumoDispatcherAndroid::RegisterListener<&BridgeListener::OnMessage>(&first);
  // The repeated registration must not double the reply in what the first listener hears.
  LumoDispatcherAndroid::RegisterListener<&BridgeListener::OnMessage>(&first);
  LumoDispatcherAndroid::RegisterListener<&BridgeListener::OnMessage>(&second);
  LumoDispatcherAndroid::OnMessage("EConsent", "{}");
  LumoDispatcherAndroid::UnregisterListener<&BridgeListener::OnMessage>(&first);
  LumoDispatcherAndroid::OnMessage("EOther", "{}");
  EXPECT_EQ(first.Heard, "EConsent{};");
  EXPECT_EQ(second.Heard, "EConsent{};EOther{};");
}

TEST(Bridge, WhatIsNotThereIsAnErrorWithItsName) {
  struct Local : Plugin {
    Local() {
      On("Twice", [](int number) { return 2 * number; });
    }
  };
  LumoNativeAndroid::Add(AndroidModule::Rate, std::make_unique<Local>());
  EXPECT_EQ(LumoNativeAndroid::CallStatic<int>(AndroidModule::Rate, "Twice", 4), 8);
  // An error comes of too few arguments, an argument of another type, a result of another type, an
  // unknown method and, last, a module without a plug-in.
  EXPECT_THROW(LumoNativeAndroid::CallStatic(AndroidModule::Rate, "Twice"), PluginError);
  EXPECT_THROW(LumoNativeAndroid::CallStatic(AndroidModule::Rate, "Twice", "4"), PluginError);
  // Twice does run here and answers 8, but as an int, which CallClass does not turn into a bool.
  EXPECT_THROW(LumoNativeAndroid::CallStatic<bool>(AndroidModule::Rate, "Twice", 4), PluginError);
  EXPECT_THROW(LumoNativeAndroid::CallStatic(AndroidModule::Rate, "Thrice", 4), PluginError);
  EXPECT_THROW(LumoNativeAndroid::CallStatic(AndroidModule::Ads, "Twice", 4), PluginError);
  LumoNativeAndroid::Clear();
}

TEST(AppInfo, RequestsWaitForThePluginsAfterAnUpdate) {
  auto& preferences = engine::Preferences::Get();
  const std::string version = engine::system_info::AppVersion();
  // Writes the stored form by hand, with the keys as numbers, so that a change of format or of a
  // key fails here instead of making each player's next start look like an update.
  const auto stored = [](const std::string& app, const char* module) {
    return R"({"_entries":[{"Key":3617362,"Value":")" + app + R"("},{"Key":-1148631950,"Value":")" +
           module + "\"}]}";
  };
  const std::string now = stored(version, "4.17");
  const struct {
    std::string Before;
    bool IsAppChanged, IsModuleChanged;
    // Empty or damaged text counts as a first start. A new module version alone does not hold
    // requests back.
    const char* Previous;
  } cases[] = {
      {"", true, true, ""},
      {"{damaged", true, true, ""},
      {stored("0.9", "4.17"), true, false, "0.9"},
      {stored(version, "4.16"), false, true, version.c_str()},
      {now, false, false, version.c_str()},
  };
  for (const auto& [before, isAppChanged, isModuleChanged, previous] : cases) {
    RecordedPlugins plugins;
    // The text must be stored before the first question, because Load reads it once and keeps the
    // result.
    preferences.SetText("InternalAppInfo", before);
    EXPECT_EQ(LumoAppInfo::AllowRequests(), !isAppChanged) << before;
    EXPECT_EQ(LumoAppInfo::IsAppVersionChanged(), isAppChanged) << before;
    EXPECT_EQ(LumoAppInfo::IsModuleVersionChanged(), isModuleChanged) << before;
    EXPECT_EQ(LumoAppInfo::PreviousAppAppVersion(), previous);
    // Whatever was stored before, the current versions stand there afterwards.
    EXPECT_EQ(preferences.GetText("InternalAppInfo"), now);
    LumoAppInfo::SetModuleInitialized();
    EXPECT_TRUE(LumoAppInfo::AllowRequests());
  }
  preferences.Delete("InternalAppInfo");
}

}  // namespace
}  // namespace services

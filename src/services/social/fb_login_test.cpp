/*
 * Checks the login against a recorded plug-in, whose messages are sent by hand, and against the
 * local plug-ins, which answer by themselves in a later frame. What a callback receives is joined
 * into one text, so result, code, message and name are compared together.
 */
#include "services/social/fb_login.h"

#include <gtest/gtest.h>

#include "core/util/main_thread_dispatcher.h"
#include "engine/scene/world.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"
#include "services/local/local_plugins.h"

namespace services {
namespace {

struct LoginTest : testing::Test {
  LoginTest() {
    auto recorded = std::make_unique<RecordedPlugin>();
    // Taken before the ownership is handed over, so that the tests can still reach the plug-in's
    // calls and answers.
    plugin = recorded.get();
    plugin->Answers["Facebook_IsLoggedIn"] = false;
    LumoNativeAndroid::Add("com.orvane.facebook.login.engine.FacebookLoginPlugin",
                           std::move(recorded));
  }
  FbLoginResultDelegate Callback() {
    return [this](FacebookResultType result, const FbLoginError& error, const FbUserData& data) {
      // Code, message and name follow without a gap: code 5 with message x reads "Failed 5x".
      heard =
          engine::EnumName(result) + " " + std::to_string(error.Code) + error.Message + data.name;
    };
  }

  // Members are made before the constructor's body runs, so the recorded plug-ins are in place
  // when the login's own is added.
  RecordedPlugins plugins;
  RecordedPlugin* plugin;
  FbLogin login;
  std::string heard;
};

TEST_F(LoginTest, RefusesThoseWhoAreTooYoung) {
  login.Login(Callback());
  EXPECT_EQ(heard, "Failed -1not initialized");
  login.Initialize(true);
  login.Login(Callback());
  EXPECT_EQ(heard, "Failed -2age gate");
  // Even with the age restriction the plug-in is started, but neither refused login reaches it.
  EXPECT_EQ(plugin->Calls, std::vector<std::string>{"FacebookLoginInit {\"logs\":\"False\"}"});
}

TEST_F(LoginTest, TellsHowItWent) {
  login.Initialize(false);
  login.Login(Callback());
  const struct {
    const char *Name, *Data, *Heard;
  } cases[] = {
      {"Facebook_LoginFailed", R"({"code":5,"error":"x"})", "Failed 5x"},
      {"Facebook_LoginCancelled", "", "Canceled 0"},
      {"Facebook_LoginFinished", R"({"name":"Ada"})", "Success 0Ada"},
  };
  // One Login hears all three answers, since its callback stays stored after a reply.
  for (const auto& [name, data, expected] : cases) {
    LumoDispatcherAndroid::OnMessage(name, data);
    EXPECT_EQ(heard, expected);
  }
  login.Logout();  // nobody is
  // The plug-in said that nobody is logged in, so the question is the last call and no logout
  // follows it.
  EXPECT_EQ(plugin->Calls.back(), "Facebook_IsLoggedIn");
}

// What ships with the game logs nobody in, and says so.
TEST(LocalLogin, EndsAsIfThePlayerHadLeftIt) {
  engine::World world;
  core::MainThreadDispatcher::Initialize();
  LocalPlugins plugins;
  FbLogin login;
  login.Initialize(false);
  // Added to, not replaced, so the order of both answers shows.
  std::string heard;
  const auto callback = [&](FacebookResultType result, const FbLoginError& error, const auto&) {
    heard += engine::EnumName(result) + " " + error.Message;
  };
  login.Login(callback);
  EXPECT_EQ(heard, "") << "never inside the call";
  // Made while the login is still open; its answer must not take the place of the other.
  login.RequestUserData(callback);
  login.Logout();
  world.Update();
  // The cancelled login brings no message, hence "Canceled " and then the failed request with its
  // reason.
  EXPECT_EQ(heard, "Canceled Failed nobody is logged in");
}

}  // namespace
}  // namespace services

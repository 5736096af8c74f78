/*
 * Checks the controller from the game's side, with plug-ins that record their calls and with the
 * local ones that act out a session. Messages are fed in through the dispatcher or by moving the
 * world and a held clock, and the results are read from the recorded calls or from a Listener.
 * There can be one controller at a time, so each test makes its own and lets it go at the end.
 */
#include "services/session/lumo_app_controller.h"

#include <gtest/gtest.h>

#include "core/util/main_thread_dispatcher.h"
#include "engine/base/clock.h"
#include "engine/device/preferences.h"
#include "engine/scene/world.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"
#include "services/local/local_plugins.h"

namespace services {
namespace {

using Calls = std::vector<std::string>;

// Writes what it hears into one text, a word and a blank per event, so that a single comparison
// checks both the events and their order.
struct Listener : engine::Trackable {
  explicit Listener(LumoAppController& app) {
    app.ConsentAccepted.Add(this, [this](bool isAccepted) { Hear(isAccepted ? "consent" : "no"); });
    app.AppStateChanged.Add(this, [this](LumoAppState state) { Hear(engine::EnumName(state)); });
    app.SessionStateChanged.Add(this,
                                [this](LumoSessionState state) { Hear(engine::EnumName(state)); });
    app.EngineFocusChanged.Add(this, [this](bool hasFocus) { Hear(hasFocus ? "focus" : "blur"); });
  }
  void Hear(const std::string& what) { Heard += what + " "; }
  // Empties the text as it returns it, so the next check sees only what came since.
  std::string Take() { return std::exchange(Heard, ""); }
  std::string Heard;
};

TEST(AppController, StartsThePluginsOnce) {
  // The two versions lie on either side of 4.2.2, from which on the plug-in is also asked to tell
  // of data removal.
  const struct {
    const char* Version;
    Calls Consent;
  } cases[] = {
      {"4.2.1", {"ConsentInit", "SubscribeOnConsentChanges", "SubscribeOnEPrivacyChange"}},
      {"4.3",
       {"ConsentInit", "SubscribeOnConsentChanges", "SubscribeOnDeleteUserData",
        "SubscribeOnEPrivacyChange"}},
  };
  for (const auto& [version, consent] : cases) {
    engine::World world;
    RecordedPlugins plugins(version);
    // Destroyed at the end of each round, which makes room for the next controller; a second one
    // alongside it would throw.
    LumoAppController app;
    app.Initialize();
    // The second call must leave no trace in the lists below.
    app.Initialize();
    EXPECT_EQ(plugins[AndroidModule::Consent].Calls, consent);
    EXPECT_EQ(plugins[AndroidModule::Lifecycle].Calls, Calls{"LifecycleInit"});
    EXPECT_FALSE(app.IsEuRegion());  // older modules are not asked
  }
}

TEST(AppController, ThereIsOne) {
  struct SudokuController : LumoAppController {};
  LumoAppController first;
  // The base constructor throws while first is alive, and the failed attempt must leave first
  // registered, as the next line checks.
  EXPECT_THROW(SudokuController(), std::logic_error);
  EXPECT_EQ(LumoAppController::GetInstance(), &first);
  // The one there is was made as a plain LumoAppController, so the cast to the derived type gives
  // null.
  EXPECT_EQ(LumoAppController::GetInstance<SudokuController>(), nullptr);
}

TEST(AppController, TellsThePluginOnceThatThePlayersDataIsGone) {
  engine::World world;
  RecordedPlugins plugins;
  LumoAppController app;
  app.Initialize();
  auto& calls = plugins[AndroidModule::Consent].Calls;
  const auto request = [&] {
    // Forgets earlier calls, so that each check concerns the latest request alone.
    calls.clear();
    LumoDispatcherAndroid::OnMessage("EDeleteUserData", "");
  };
  request();  // nobody has any
  EXPECT_EQ(calls, Calls{"DeleteUserDataFinished"});

  struct Store : engine::Trackable {
    std::vector<UserDataRemoval> Busy;
    // The stored copy is what keeps the removal open.
    void Remove(UserDataRemoval removal) { Busy.push_back(removal); }
  } quick, slow;
  app.RemoveUserData.Add<&Store::Remove>(&quick);
  app.RemoveUserData.Add<&Store::Remove>(&slow);
  request();
  // The slow store still holds its copy, so the plug-in must not hear yet.
  quick.Busy.clear();
  EXPECT_EQ(calls, Calls{});
  request();  // again, while the slow one is still at it
  // Lets go of the last copy of the second request. The third is the latest by now, so its end is
  // not reported.
  slow.Busy.erase(slow.Busy.begin());
  quick.Busy.clear();
  EXPECT_EQ(calls, Calls{});
  // The last copy of the third request goes here, and with it the one reply.
  slow.Busy.clear();
  EXPECT_EQ(calls, Calls{"DeleteUserDataFinished"});
}

TEST(AppController, TheWindowsLifeIsASession) {
  auto& clock = engine::Clock::Get();
  // The shared clock stands still, so time passes only through Advance and the lengths below are
  // exact.
  clock.Hold(engine::DateTime::FromParts(2026, 1, 1));
  engine::World world;
  core::MainThreadDispatcher::Initialize();
  LocalPlugins plugins;
  LumoAppController app;
  Listener listener(app);
  // One turn of the main loop, in which the local plug-ins' queued answers are delivered.
  const auto frame = [&] { world.Update(), world.EndFrame(); };

  app.Initialize();
  EXPECT_EQ(listener.Take(), "");  // never inside the call
  frame();
  EXPECT_EQ(listener.Take(), "foreground started consent ");
  const int session = app.SessionNumber();

  // Leaves the window, stays away for the given time, comes back and returns what was heard on the
  // return.
  const auto leave = [&](double seconds) {
    world.Focus(false);
    world.Pause(true);
    EXPECT_EQ(listener.Take(), "blur background may_stop ");  // at once
    clock.Advance(seconds);
    world.Pause(false);
    world.Focus(true);
    frame();
    return listener.Take();
  };
  // 20 seconds away is short enough to go on with the same session; 40, below, ends it and starts
  // the next, so the number rises by one.
  EXPECT_EQ(leave(20), "focus foreground merged ");
  EXPECT_EQ(app.SessionNumber(), session);
  EXPECT_EQ(leave(40), "focus foreground stopped started ");
  EXPECT_EQ(app.SessionNumber(), session + 1);
  // Quitting ends the session without waiting for a frame or for time to pass.
  world.Quit();
  EXPECT_EQ(listener.Take(), "background may_stop stopped ");

  EXPECT_EQ(app.Kuid(), app.Kuid());
  EXPECT_NE(app.Kuid(), app.Kaid());
  // The clock outlives this test, so it must run again for those that follow.
  clock.Release();
}

}  // namespace
}  // namespace services

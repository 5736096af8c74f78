/*
 * Sends groups as dispatcher messages and checks what the switches make of them. Each message
 * replaces the group of one test and leaves the others, so the checks build on one another and
 * their order matters.
 */
#include "services/ab/app_specific_ab_test_controller.h"

#include <gtest/gtest.h>

#include "core/util/screen_utils.h"
#include "engine/device/device_profile.h"
#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

TEST(AppSwitches, FollowThePlayersGroups) {
  RecordedPlugins plugins;
  plugins[AndroidModule::Ab].Answers["GetAbTestGroup"] = std::string();
  // Comes before Initialize, which otherwise puts off its start until the module is ready.
  LumoAppInfo::SetModuleInitialized();
  SudokuAbController tests;
  tests.Initialize();
  // Groups can't be read before a first message; an empty object is enough.
  LumoDispatcherAndroid::OnMessage("EABTestUpdated", "{}");
  AppSpecificAbTestController switches(tests);
  const auto set = [](const std::string& test, const std::string& group) {
    LumoDispatcherAndroid::OnMessage("EABTestUpdated", "{\"" + test + "\":\"" + group + "\"}");
  };

  EXPECT_TRUE(switches.IsNewUser());
  EXPECT_EQ(switches.DiffProgressType(), 0);
  set("ab_native_engine", "ab_native_engine_off");
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("phone"));
  // A single test that is off instead of out ends IsOldTestsOut, and on a phone the new user with
  // it.
  EXPECT_FALSE(switches.IsOldTestsOut());
  EXPECT_FALSE(switches.IsNewUser());
  set("ab_native_engine_v4_new", "ab_native_engine_v4_new_as1");
  // The false from above was cached, so this also shows that a message empties the cache.
  EXPECT_TRUE(switches.IsNewUser());
  engine::DeviceProfile::Choose(*engine::DeviceProfile::Named("tablet"));
  set("ab_engine_old", "ab_engine_old_on");
  // The v4 group still stands, but a tablet asks only about ab_engine_old.
  EXPECT_FALSE(switches.IsNewUser());

  set("ab_tdgoals_new", "ab_tdgoals_new");
  EXPECT_TRUE(switches.IsTodayGoalsOn());
  // "x" makes a name that is no member, so it falls back on the first one and gives 0.
  for (const auto& [group, type] : {std::pair{"off", 0}, {"stars1", 1}, {"games", 3}, {"x", 0}}) {
    set("ab_diffprogress_new", std::string("ab_diffprogress_new_") + group);
    EXPECT_EQ(switches.DiffProgressType(), type) << group;
  }
  set("ab_math_new", "ab_math_new_nolist");
  EXPECT_TRUE(switches.IsMathPuzzleEnabled());
  EXPECT_FALSE(switches.IsMathPuzzleActionListEnabled());
}

}  // namespace
}  // namespace services

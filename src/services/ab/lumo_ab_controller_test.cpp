/*
 * Plays the plug-in's part against LumoAbController. The fixture registers three tests, one by its
 * enum type and two by name, and initializes the controller; Deliver then sends a message through
 * the dispatcher and returns what the events told during it. Groups can be read only after the
 * first message.
 */
#include "services/ab/lumo_ab_controller.h"

#include <gtest/gtest.h>

#include "services/bridge/lumo_app_info.h"
#include "services/bridge/lumo_dispatcher_android.h"
#include "services/bridge/recorded_plugin.h"

namespace services {
namespace {

enum class ab_touch_new { ab_touch_new_out, ab_touch_new_off, ab_touch_new_on };

struct AbTest : testing::Test, engine::Trackable {
  AbTest() {
    LumoAppInfo::SetModuleInitialized();
    // Set before any test asks for its group: a group that the plug-in does not know comes back
    // empty.
    plugins[AndroidModule::Ab].Answers["GetAbTestGroup"] = std::string();
    tests.AddTest<ab_touch_new>();
    tests.AddTest("first");
    tests.AddTests({"second"});
    tests.GroupUpdated.Add(this, [this](const std::string& test, const std::string& group) {
      heard += test + "=" + group + " ";
    });
    tests.AllTestsStarted.Add(this, [this] { heard += "started"; });
    tests.Initialize();
    // The second call must not reach the plug-in; the recorded calls hold a single AbTestInit.
    tests.Initialize();
  }
  std::string Deliver(const std::string& groups) {
    heard.clear();
    LumoDispatcherAndroid::OnMessage("EABTestUpdated", groups);
    return heard;
  }

  RecordedPlugins plugins;
  LumoAbController tests;
  std::string heard;
};

TEST_F(AbTest, TheFirstMessageGivesEveryTestAGroup) {
  EXPECT_EQ(plugins[AndroidModule::Ab].Calls, std::vector<std::string>{"AbTestInit"});
  EXPECT_THROW(tests.GetGroup("first"), LumoAbInitializationException);
  // Tests named in the message come first, the others follow with an empty group, the last
  // registered before the first. "started" comes after them all.
  EXPECT_EQ(Deliver(R"({"ab_touch_new":"ab_touch_new_on"})"),
            "ab_touch_new=ab_touch_new_on second= first= started");
  ab_touch_new touch{};
  EXPECT_TRUE(tests.TryGetGroup(touch));
  EXPECT_EQ(touch, ab_touch_new::ab_touch_new_on);
  std::string group;
  EXPECT_TRUE(tests.TryGetGroup("ab_touch_new", group));
  EXPECT_EQ(group, "ab_touch_new_on");
  EXPECT_FALSE(tests.TryGetGroup("first", group));
  EXPECT_EQ(tests.TestsAndGroups().At("first"), "");
  EXPECT_FALSE(tests.IsGroup("first"));
  EXPECT_EQ(tests.ActualGroups(), std::vector<std::string>{"ab_touch_new_on"});

  EXPECT_EQ(Deliver(R"({"ab_touch_new":"ab_touch_new_gone"})"), "ab_touch_new=ab_touch_new_gone ");
  // The group has no matching enum value, so the typed getter falls back to the first one, while
  // the event still gave the text as it came.
  EXPECT_EQ(tests.GetGroup<ab_touch_new>(), ab_touch_new::ab_touch_new_out);
  // Once the tests have started, a damaged message changes nothing and "started" is not told
  // again.
  EXPECT_EQ(Deliver("[damaged"), "");
}

TEST_F(AbTest, ADamagedFirstMessageStartsTheTestsToo) {
  EXPECT_EQ(Deliver("[damaged"), "second= first= ab_touch_new= started");
}

TEST_F(AbTest, AGroupThatNobodyRegisteredIsAskedForUntilThereIsOne) {
  Deliver("{}");
  auto& plugin = plugins[AndroidModule::Ab];
  plugin.Calls.clear();
  EXPECT_EQ(tests.GetGroup("late"), "");
  plugin.Answers["GetAbTestGroup"] = std::string("late_on");
  EXPECT_EQ(tests.GetGroup("late"), "late_on");
  EXPECT_EQ(tests.GetGroup("late"), "late_on");
  // Three questions make two calls: the empty answer was not kept, "late_on" was.
  EXPECT_EQ(plugin.Calls, (std::vector<std::string>{"GetAbTestGroup late", "GetAbTestGroup late"}));
}

}  // namespace
}  // namespace services

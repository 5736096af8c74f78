/*
 * Runs delayed calls, the main thread dispatcher, the routine host and the component pools in a
 * world whose clock is moved by hand, and checks the colour and box helpers without one. The
 * fixture's Frame() advances the clock, updates the world and ends the frame, while callbacks from
 * Say() append words to a shared diary. Comparing that text checks both the order of the calls and
 * the frame they came in.
 */
#include <gtest/gtest.h>

#include <thread>

#include "core/util/color_extensions.h"
#include "core/util/component_pool.h"
#include "core/util/delayed_calls.h"
#include "core/util/geometry_extensions.h"
#include "core/util/main_thread_dispatcher.h"
#include "core/util/routine_manager.h"
#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/scene/template.h"
#include "engine/scene/world.h"

namespace {

using namespace core;
using engine::Node;

struct Item : engine::Component {
  using Described = engine::Fields<>;
};
const bool ItemKnown = engine::RegisterComponent<Item>();

class SceneHelpersTest : public testing::Test {
 protected:
  SceneHelpersTest() {
    engine::Clock::Get().Hold(engine::DateTime::FromParts(2026, 1, 1));
    engine::Clock::Get().NextFrame();
  }
  ~SceneHelpersTest() override { engine::Clock::Get().Release(); }
  void Frame(double seconds = 0.1) {
    engine::Clock::Get().Advance(seconds);
    engine::Clock::Get().NextFrame();
    world.Update();
    // The bar stands between the two halves of a frame: words before it came in Update(), words
    // after it in EndFrame().
    diary += "|";
    world.EndFrame();
  }
  std::function<void()> Say(const char* word) {
    return [this, word] { diary += word; };
  }
  // Declared before the world and so destroyed after it, because callbacks held there may still
  // refer to it.
  std::string diary;
  engine::World world;
  Item& host = Node::MakeRoot().Add<Item>();
};

TEST_F(SceneHelpersTest, DelayedCallsComeInTheirFrame) {
  DelayFrames(host, Say("now "), 0);
  DelayFrames(host, Say("end "), 1);
  DelayFrames(host, Say("end2 "), 2);
  InvokeAction(host, Say("next "), 0);
  InvokeAction(host, [&](const char* word) { diary += word; }, 0, false, "endArgument ");
  InvokeAction(host, Say("negative "), -1);
  InvokeAction(host, Say("timed "), 0.25f);
  EXPECT_EQ(diary, "now negative ");
  diary.clear();
  Frame();
  Frame();
  Frame();
  // The first frame gives "next " in its update and both "end" words after its bar, the second
  // gives "end2 " after its own. "timed " waits for the third, when 0.3 seconds have passed and
  // 0.25 are reached.
  EXPECT_EQ(diary, "next |end endArgument |end2 timed |");
}

TEST_F(SceneHelpersTest, WorkFromOtherThreadsRunsInOrderInOneFrame) {
  MainThreadDispatcher::Initialize();
  std::thread([&] {
    MainThreadDispatcher::EnqueueStatic([&] {
      diary += "a";
      // Another thread can queue while an action runs, and this one waits for it.
      std::thread([&] { MainThreadDispatcher::EnqueueStatic(Say("c")); }).join();
    });
    MainThreadDispatcher::EnqueueStatic(Say("b"));
  }).join();
  Frame();
  // "c" is queued while "a" runs, so it lands behind "b" but still runs in the same frame. If the
  // queue were locked during an action, the join inside "a" would never end.
  EXPECT_EQ(diary, "abc|");

  // A second host takes itself away and leaves the first one at work.
  Node::MakeRoot().Add<MainThreadDispatcher>();
  Frame();
  std::string log;
  const int listener =
      engine::AddLogListener([&](engine::LogLevel, std::string_view line) { log += line; });
  MainThreadDispatcher::EnqueueStatic(Say("d"));
  engine::RemoveLogListener(listener);
  // Queueing without a host logs a warning, so an empty log shows that the second one's end did
  // not unmark the first.
  EXPECT_EQ(log, "");
  Frame();
  EXPECT_EQ(diary, "abc||d|");
  diary.clear();

  MainThreadDispatcher::EnqueueStatic([] { throw std::runtime_error("on purpose"); });
  MainThreadDispatcher::EnqueueStatic(Say("later"));
  Frame();
  Frame();
  // The exception ends the first frame's work before its bar; "later" stays queued and runs in the
  // second.
  EXPECT_EQ(diary, "|later|");
}

TEST_F(SceneHelpersTest, TheRoutineHostSurvivesScenes) {
  world.BuildScene = [](const std::string&, Node&) { return true; };
  RoutineManager& manager = RoutineManager::Instance();
  // Due in the second frame, at 0.2 seconds, which is after the scene change; it would be lost if
  // the host went with the old scene.
  InvokeAction(manager, Say("done"), 0.15f);
  world.Load("Next");
  Frame();
  Frame();
  EXPECT_EQ(&RoutineManager::Instance(), &manager);
  EXPECT_EQ(diary, "|done|");
}

TEST_F(SceneHelpersTest, PoolsUseTheirItemsAgain) {
  Node& parent = Node::MakeRoot();
  for (const char* id : {"first", "second"}) Node::Make(id, &parent).Add<Item>();
  ComponentPool<Item> pool(&host, &parent, true);
  Item& first = pool.GetObject(true);
  EXPECT_EQ(first.Owner().Id, "first");
  pool.ReturnToPool(&first);
  // Returning an item twice must not list it twice, or the pool would hand it out to two users and
  // the third request below would add no child.
  pool.ReturnToPool(&first);
  EXPECT_EQ(&pool.GetObject("renamed", true), &first);
  EXPECT_EQ(first.Owner().Id, "renamed");
  pool.GetObject(true);
  EXPECT_EQ(parent.Children().size(), 2u);
  pool.GetObject(true);
  EXPECT_EQ(parent.Children().size(), 3u) << "a new one when none is free";

  ComponentPoolExtended<Item> extended(&host, &parent, true, true);
  EXPECT_EQ(extended.Active().size(), 3u);
  extended.ReturnToPool(1);
  EXPECT_FALSE(parent.Children()[2]->IsActiveSelf());
  EXPECT_EQ(extended.Active()[0], &extended.GetObjectAt(0, true));
  EXPECT_EQ(&extended.GetObjectAt(7, true).Owner(), parent.Children()[1]);
}

TEST_F(SceneHelpersTest, PoolsWorkWithoutAParentAndForgetWhatWasDestroyed) {
  ComponentPool<Item> pool(&host, nullptr);
  Item& item = pool.GetObject(true);
  EXPECT_EQ(item.Owner().Parent(), host.Owner().Parent());
  pool.ReturnToPool(&item);
  EXPECT_EQ(&pool.GetObject(true), &item);
  EXPECT_TRUE(item.IsActive());

  pool.ReturnToPool(&item);
  // Destroyed while it waits in the pool, which must then give out a live item instead of this
  // one.
  item.Owner().Destroy();
  Frame();
  EXPECT_TRUE(pool.GetObject(true).IsActive());
}

TEST(SceneExtensions, WriteColorsAsTheyAre) {
  EXPECT_EQ(ToStringHexRGB({1, 0.5f, 0, 1}), "#FF8000");
  EXPECT_EQ(ToStringHexRGBA({0, 0, 0, 0.5f}), "#00000080");
  // Channels are not clamped: 1.2 becomes 306, which is 132 in hex, and -0.5 becomes -128, written
  // as the eight digits FFFFFF80.
  EXPECT_EQ(ToStringHexRGB({1.2f, -0.5f, 0, 1}), "#132FFFFFF8000");
}

TEST(SceneExtensions, BoxesStopBeforeEachOther) {
  const engine::Rect wall{10, 0, 5, 5}, box{0, 0, 4, 5};
  // The wall begins at 10 and the box is 4 wide, so it may move 6 less a small margin. By 2 its
  // right edge only gets to 6, hence the zero below.
  EXPECT_FLOAT_EQ(AllowableDistanceXY(wall, box, {8, 0}, {1, 0}).X, 10 - 0.0085f - 4);
  EXPECT_EQ(AllowableDistanceXY(wall, box, {2, 0}, {1, 0}), engine::Vec2()) << "does not reach it";
  EXPECT_EQ(AllowableDistanceXY(wall, box, {8, 0}, {1, 1}), engine::Vec2());
  EXPECT_TRUE(IntersectsXY(wall, box, {6, 0})) << "touching counts";
}

}  // namespace

/*
 * Plays a World by hand, one frame at a time, and compares what its callbacks, routines and tweens
 * did with what was expected. Time stands still except where Frame moves it, so every wait and
 * movement can be worked out in numbers. Witnesses, routines and tween callbacks append words to
 * one shared diary, and the order of the words is the order of the calls. TakeDiary empties it, so
 * each check sees only what came since the last one.
 */
#include "engine/scene/world.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <array>

#include "engine/base/clock.h"
#include "engine/scene/tween.h"

namespace {

using namespace engine;

// Writes down its callbacks.
struct Witness : Component {
  // Must be set before the first callback, since Say follows it without a check; AddWitness does
  // so before the component joins a node.
  std::string* Diary = nullptr;
  std::string Name;
  // Runs after "off" is written, so whatever it sets off in others stands behind this witness's
  // own entry.
  std::function<void()> AtDisable;
  void Say(const char* what) { *Diary += Name + what + " "; }
  void OnCreate() override { Say("+"); }
  void OnEnable() override { Say("on"); }
  void OnStart() override { Say("start"); }
  void OnUpdate() override { Say("."); }
  void OnDisable() override {
    Say("off");
    if (AtDisable) AtDisable();
  }
  void OnDestroy() override { Say("-"); }
};

// Counts notices of a new size; the routine tests also use it as a plain host that writes nothing
// in the diary.
struct SizeWitness : Component {
  int Told = 0;
  void OnSizeChanged() override { ++Told; }
};

class WorldTest : public testing::Test {
 protected:
  WorldTest() {
    // The clock is shared by the whole process, so the destructor has to release it again for
    // whoever comes next.
    Clock::Get().Hold(DateTime::FromParts(2026, 1, 1));
    Clock::Get().NextFrame();
  }
  ~WorldTest() override { Clock::Get().Release(); }

  // The order matters: the clock's frame must have begun before Update, and EndFrame frees the
  // destroyed and carries out loads, so their effects show only after it.
  void Frame(double seconds = 1.0 / 60) {
    Clock::Get().Advance(seconds);
    Clock::Get().NextFrame();
    world.Update();
    world.EndFrame();
  }
  Witness& AddWitness(Node& node, std::string name) {
    auto witness = MakeComponent<Witness>();
    witness->Diary = &diary;
    witness->Name = std::move(name);
    return static_cast<Witness&>(node.Add(std::move(witness)));
  }
  std::string TakeDiary() { return std::exchange(diary, {}); }

  std::string diary;  // outlives the world, whose end is written down too
  World world;
};

TEST_F(WorldTest, CallbacksFollowTheLifeOfANode) {
  Node& outer = Node::MakeRoot();
  // Switched off before the child exists, so that the witness joins a node that is not active and
  // has to wait for its OnCreate.
  outer.SetActive(false);
  Node& inner = Node::Make("inner", &outer);
  AddWitness(inner, "a");
  EXPECT_EQ(TakeDiary(), "") << "created only when first active";
  outer.SetActive(true);
  EXPECT_EQ(TakeDiary(), "a+ aon ");
  Frame();
  Frame();
  EXPECT_EQ(TakeDiary(), "astart a. a. ");
  // Off and on again between two frames gives OnDisable and OnEnable but no second OnCreate or
  // OnStart.
  inner.SetActive(false);
  inner.SetActive(true);
  Frame();
  EXPECT_EQ(TakeDiary(), "aoff aon a. ");

  const Ref<Node> held = &inner;
  outer.Destroy();
  EXPECT_FALSE(held) << "gone at once";
  EXPECT_EQ(TakeDiary(), "aoff ");
  Frame();
  EXPECT_EQ(TakeDiary(), "a- ") << "freed at the end of the frame";
}

TEST_F(WorldTest, CallbacksMayDestroyTheirNeighbours) {
  Node& parent = Node::MakeRoot();
  Node& first = Node::Make("first", &parent);
  Node& second = Node::Make("second", &parent);
  AddWitness(second, "b");
  // The parent is still switching off its children when this destroys the next one. That one must
  // hear OnDisable just once, and OnDestroy at the end of the frame; "a-" is missing because the
  // first node is only inactive.
  AddWitness(first, "a").AtDisable = [&] { second.Destroy(); };
  Frame();
  TakeDiary();
  parent.SetActive(false);
  Frame();
  EXPECT_EQ(TakeDiary(), "aoff boff b- ");
}

TEST_F(WorldTest, ADyingNodeCanHandOverWhatIsBelowIt) {
  Node& pool = Node::MakeRoot();
  Node& window = Node::MakeRoot();
  const Ref<Node> row = &Node::Make("row", &window);
  // The row leaves while its parent is already being destroyed. Being under the pool by then, it
  // must neither die nor stay inactive.
  AddWitness(window, "a").AtDisable = [&] { row->SetParent(&pool); };
  window.Destroy();
  Frame();
  ASSERT_TRUE(row);
  EXPECT_EQ(row->Parent(), &pool);
  EXPECT_TRUE(row->IsActive());
}

TEST_F(WorldTest, ASingleSceneReplacesAllButWhatSurvives) {
  world.BuildScene = [&](const std::string& name, Node& root) {
    // A builder that returns false makes the load fail: the operation still becomes done, but its
    // Result stays null.
    if (name == "Broken") return false;
    AddWitness(Node::Make("root", &root), name);
    return true;
  };
  world.SceneLoaded.Add(&world, [&](Scene* scene, LoadMode mode) {
    diary += "loaded:" + scene->Name() + (mode == LoadMode::Single ? "! " : "+ ");
  });
  world.BeforeUnload.Add(&world, [&](Scene* scene) { diary += "leaving:" + scene->Name() + " "; });

  world.Load("Menu");
  Frame();
  EXPECT_EQ(TakeDiary(), "Menu+ Menuon loaded:Menu! ");
  AddWitness(Node::MakeRoot(), "keeper").Owner().SurviveSceneLoads();
  const auto board = world.Load("Board", LoadMode::Additive);
  // Load only queues the work for the end of a frame, so a Frame has to pass before the result can
  // be looked at.
  Frame();
  ASSERT_TRUE(board->Result);
  EXPECT_EQ(board->Result->Name(), "Board");
  // The active scene is the first in the list, and an additive load leaves Menu there.
  EXPECT_EQ(world.ActiveScene()->Name(), "Menu");
  TakeDiary();

  world.Load("Game");
  Frame();
  const std::string told = TakeDiary();
  // Searched for rather than compared whole, because the same frame also writes starts and
  // updates. Each old scene is left completely before the next, and both before Game is built.
  EXPECT_NE(told.find("leaving:Menu Menuoff Menu- leaving:Board Boardoff Board- Game+"), told.npos)
      << told;
  EXPECT_EQ(told.find("keeperoff"), told.npos);

  const auto broken = world.Load("Broken", LoadMode::Additive);
  Frame();
  EXPECT_TRUE(broken->IsDone);
  EXPECT_FALSE(broken->Result);
}

TEST_F(WorldTest, PlacesFollowAnchorsPivotsAndMirrors) {
  world.SetScreen({800, 600}, 2);  // 400 by 300 units
  Node& node = Node::MakeRoot();
  // The anchors span 400 by 150 units. With the offsets the node runs from 10 to 400 - 30 = 370
  // across and from 20 to 150 - 5 = 145 upwards, which makes 360 by 125.
  node.SetAnchors({0, 0}, {1, 0.5f});
  node.SetOffsets({10, 20}, {-30, -5});
  EXPECT_EQ(node.Size(), (Vec2{360, 125}));
  EXPECT_EQ(node.WorldBounds(), (Rect{10, 20, 360, 125}));
  EXPECT_EQ(node.OffsetMax(), (Vec2{-30, -5}));

  Node& child = Node::Make("", &node);
  // The parent's right edge is at 370, so the child spans 322 to 362. Mirrored about the parent's
  // middle at 190, that becomes 18 to 58.
  child.SetInset(Node::Edge::Right, 8, 40);
  EXPECT_FLOAT_EQ(child.WorldBounds().Right(), 362);
  node.SetScale({-1, 1});
  EXPECT_FLOAT_EQ(child.WorldBounds().X, 18) << "mirrored about the middle of the parent";
  EXPECT_TRUE(child.IsMirrored());
  EXPECT_TRUE(child.ContainsWorldPoint({20, 82}));

  const Vec2 place = child.WorldPosition();
  // The new parent is not mirrored, so the child itself has to take on the -1 to look the same as
  // before.
  child.SetParent(&world.Persistent().Root(), Node::Keep::WorldPlace);
  EXPECT_NEAR(child.WorldPosition().X, place.X, 1e-3);
  EXPECT_EQ(child.WorldScale(), (Vec2{-1, 1}));
}

TEST_F(WorldTest, TellsNewSizesOnceAFrame) {
  Node& node = Node::MakeRoot();
  node.Fill();
  auto& witness = node.Add<SizeWitness>();
  Frame();
  world.SetScreen({1000, 1000}, 2);
  world.SetScreen({1200, 1000}, 2);
  Frame();
  Frame();
  // Two changes before one frame count as one. The first frame and the last, in which the size
  // stays as it was, add nothing.
  EXPECT_EQ(witness.Told, 1);
}

TEST_F(WorldTest, NothingIsDrawnAgainWhenNothingChanged) {
  Node& node = Node::MakeRoot();
  Frame();
  // Throws away what making the node and its first frame left behind, so that the next answer is
  // about the quiet frame alone.
  world.TakeRedraw();
  Frame();
  EXPECT_FALSE(world.TakeRedraw());
  node.SetX(3);
  EXPECT_TRUE(world.TakeRedraw());
}

// Routines --------------------------------------------------------------------------------------

Routine Steps(std::string& diary) {
  diary += "first ";
  co_await NextFrame();
  diary += "next ";
  co_await EndOfFrame();
  diary += "end ";
  // This wait begins while the end of a frame is being handled, so it has to last until the end of
  // the next one and not go on at once.
  co_await EndOfFrame();
  diary += "end2 ";
  co_await Seconds(0.1);
  diary += "later";
}

TEST_F(WorldTest, RoutinesWaitForTheirMoment) {
  auto& host = Node::MakeRoot().Add<SizeWitness>();
  const RoutineHandle handle = host.Start(Steps(diary));
  EXPECT_EQ(TakeDiary(), "first ") << "the first step runs inside the call";
  Frame();
  EXPECT_EQ(TakeDiary(), "next end ") << "the end of the same frame";
  Frame();
  EXPECT_EQ(TakeDiary(), "end2 ");
  // Five times 0.0199 is 0.0995, just short of the 0.1 waited for. The 0.3 at time scale 0 adds
  // nothing, and the last 0.001 brings it to 0.1005.
  for (int i = 0; i < 5; ++i) Frame(0.0199);
  EXPECT_EQ(TakeDiary(), "");
  Clock::Get().TimeScale = 0;
  Frame(0.3);
  EXPECT_EQ(TakeDiary(), "") << "game time stands still";
  Clock::Get().TimeScale = 1;
  EXPECT_TRUE(handle.IsRunning());
  Frame(0.001);
  EXPECT_EQ(TakeDiary(), "later");
  EXPECT_FALSE(handle.IsRunning());
}

Routine Inner(std::string& diary, bool fails) {
  co_await NextFrame();
  diary += "inner ";
  // Thrown after a wait, so it has to travel through the co_await of the outer routine and not
  // through an ordinary call.
  if (fails) throw std::runtime_error("on purpose");
}
Routine Outer(std::string& diary) {
  co_await Inner(diary, false);
  diary += "between ";
  try {
    // Starts in the frame in which the first Inner ended and waits for one more, so two frames see
    // both through.
    co_await Inner(diary, true);
  } catch (const std::runtime_error&) {
    diary += "caught ";
  }
  co_await Seconds(100);
  diary += "never";
}

TEST_F(WorldTest, RoutinesNestAndEndWithTheirHost) {
  auto& host = Node::MakeRoot().Add<SizeWitness>();
  const RoutineHandle handle = host.Start(Outer(diary));
  Frame();
  Frame();
  EXPECT_EQ(TakeDiary(), "inner between inner caught ");
  host.Owner().SetActive(false);
  EXPECT_FALSE(handle.IsRunning());
  // 400 frames of 0.3 make 120 seconds, more than the 100 the routine was waiting for; had it
  // survived, "never" would be written.
  for (int i = 0; i < 400; ++i) Frame(0.3);
  EXPECT_EQ(TakeDiary(), "");
}

Routine DestroyOwner(Component& host, std::string& diary) {
  co_await NextFrame();
  // The step that is running goes on to its next wait, and there the routine ends with its host.
  // The host must not be touched after that wait, as it is freed at the end of the frame.
  host.Owner().Destroy();
  diary += "still here ";
  co_await NextFrame();
  diary += "never";
}

TEST_F(WorldTest, ARoutineMayDestroyItsOwnHost) {
  auto& host = Node::MakeRoot().Add<SizeWitness>();
  host.Start(DestroyOwner(host, diary));
  Frame();
  Frame();
  Frame();
  EXPECT_EQ(TakeDiary(), "still here ");
}

// Tweens ----------------------------------------------------------------------------------------

TEST_F(WorldTest, TweensMoveEaseAndEnd) {
  Node& node = Node::MakeRoot();
  MoveXTo(node, 100, 1).Ease(Ease::Linear).Delay(0.5f).Then([&] { diary += "done"; });
  Frame(0.3);
  EXPECT_EQ(node.Position().X, 0);
  // 0.6 seconds have passed, 0.5 of them delay, so the movement is 0.1 seconds in and stands at 10
  // of 100.
  Frame(0.3);
  EXPECT_NEAR(node.Position().X, 10, 1e-3) << "what the delay left over counts";
  for (int i = 0; i < 3; ++i) Frame(0.3);
  EXPECT_EQ(node.Position().X, 100);
  EXPECT_EQ(TakeDiary(), "done");

  MoveXTo(node, 0, 1).FromNow();
  EXPECT_EQ(node.Position().X, 0) << "jumps there at once, to come back";
  Frame(0.25);
  // A quarter of the way in time, out-quad gives 1 - 0.75 * 0.75 = 0.4375 of the distance from 0
  // back to 100.
  EXPECT_NEAR(node.Position().X, 43.75, 1e-3) << "out-quad unless told otherwise";
}

TEST_F(WorldTest, KillStopsAndCompleteRunsWhatIsLeft) {
  Node& node = Node::MakeRoot();
  const auto make = [&] {
    return Sequence(&node)
        .Append(MoveXTo(node, 100, 1).Ease(Ease::Linear).Then([&] { diary += "moved "; }))
        .Wait(0.5f)
        .Call([&] { diary += "called "; })
        .Join(ScaleTo(node, 2, 1))
        .Then([&] { diary += "done "; })
        .OnKill([&] { diary += "over "; });
  };
  Tween killed = make();
  Frame(0.25);
  killed.Kill();
  // A second Kill does nothing: "over" is written once. The node stays at 25, where a quarter of a
  // second had brought it.
  killed.Kill();
  Frame(0.25);
  EXPECT_NEAR(node.Position().X, 25, 1e-3);
  EXPECT_EQ(TakeDiary(), "over ");

  Tween completed = make();
  Frame(0.1);
  // Unlike Kill, this jumps to the end values and runs every callback still to come in its order,
  // OnKill last.
  completed.Complete();
  EXPECT_EQ(node.Position().X, 100);
  EXPECT_EQ(node.Scale(), (Vec2{2, 2}));
  EXPECT_EQ(TakeDiary(), "moved called done over ");
}

TEST_F(WorldTest, TweensEndWithWhatTheyMove) {
  Node& window = Node::MakeRoot();
  Node& row = Node::Make("row", &window);
  Tween kept = MoveXTo(row, 100, 1).OnKill([&] { diary += "kept:" + row.Id + " "; });
  Tween paused = MoveXTo(row, 100, 1).OnKill([&] { diary += "paused:" + row.Id + " "; });
  paused.Pause();
  Sequence(&window)
      .Append(MoveXTo(row, 100, 1).OnKill([&] { diary += "moved:" + row.Id + " "; }))
      .Join(MoveYTo(window, 100, 1))
      .Then([&] { diary += "done "; });
  Frame(0.25);
  // The tweens of the row end with it, even the paused one and the one inside the sequence; the
  // sequence belongs to the window and goes on to its "done".
  row.Destroy();
  Frame(0.25);
  EXPECT_EQ(TakeDiary(), "kept:row paused:row moved:row ") << "while it is still there";
  // Handles of tweens that have ended can still be used; these two calls change nothing.
  kept.Complete();
  kept.ChangeEnd(200, 1);
  for (int i = 0; i < 3; ++i) Frame(0.25);
  EXPECT_EQ(TakeDiary(), "done ");
  EXPECT_EQ(window.Position().Y, 100);

  MoveXTo(window, 5, 1).OnKill([&] { diary += "late "; });
  window.Destroy();
  // The window is destroyed but not freed before the frame ends, so the reference still holds. A
  // tween made this late ends as well, and its OnKill runs.
  MoveXTo(window, 5, 1).OnKill([&] { diary += "too late "; });
  Frame(0.25);
  EXPECT_EQ(TakeDiary(), "late too late ");
}

TEST_F(WorldTest, ATweenGoesOnWithoutWhatFails) {
  Node& window = Node::MakeRoot();
  const Ref<Node> row = &Node::Make("row", &window);
  int tries = 0;
  const auto move = [&] {
    return Tween::Value(
        &window, [&] { return row->Position().X; }, 100, 1,
        [&](float x) {
          // Counted before the row is touched, so a failing try counts too: one good step, then
          // one failure after which the setter is left alone. The second tween already fails to
          // read its start and never gets here.
          ++tries;
          row->SetX(x);
        });
  };
  move().Then([&] { diary += "one "; });
  Frame(0.25);
  row->Destroy();
  move().Then([&] { diary += "two "; });
  for (int i = 0; i < 4; ++i) Frame(0.25);
  EXPECT_EQ(TakeDiary(), "one two ");
  EXPECT_EQ(tries, 2);
}

TEST_F(WorldTest, CompletedByItsOwnCallbackATweenRunsTheRestOnce) {
  Node& node = Node::MakeRoot();
  Tween tween;
  const auto say = [&](const char* word) {
    // The word is copied because say has returned long before the callback runs; the tween is
    // taken by reference because it is assigned only afterwards.
    return [&, word] {
      diary += word;
      tween.Complete();
    };
  };
  tween = Sequence(&node)
              .Call(say("start "))
              .Append(MoveXTo(node, 100, 1).OnStep(say("step ")).Then(say("moved ")))
              .Wait(1)
              .Call(say("call "))
              .OnStep(say("after "))
              .Then(say("then "))
              .OnKill(say("over "));
  Frame(0.25);
  // Every callback asks for completion again, from inside the tween's own run, yet the calls and
  // endings that were left run just once.
  EXPECT_EQ(TakeDiary(), "start step after step moved call after then over ");
  EXPECT_EQ(node.Position().X, 100);
}

// Times are rounded: where they are added up, the end of a movement may come before its last step.
TEST_F(WorldTest, WhatASequenceCallsFollowsTheWholeMovementBeforeIt) {
  Node& node = Node::MakeRoot();
  std::array<bool, 60> isCalled{};
  int late = 0;
  // Sixty sequences start 0.1 seconds apart, so their ends fall differently between the frames. A
  // step that comes after its sequence's call adds to late; the closing wait keeps the sequence
  // alive long enough for one to show.
  for (std::size_t i = 0; i < isCalled.size(); ++i)
    Sequence(&node)
        .Wait(0.1f * static_cast<float>(i))
        .Append(Tween::Value(&node, 0, 1, 0.6f, [&, i](float) { late += isCalled[i]; }))
        .Call([&, i] { isCalled[i] = true; })
        .Wait(0.7f);
  // 480 frames are 8 seconds; the last sequence needs 5.9 + 0.6 + 0.7 = 7.2.
  for (int i = 0; i < 480; ++i) Frame(1.0 / 60);
  EXPECT_EQ(late, 0);
  EXPECT_EQ(std::ranges::count(isCalled, true), 60);
}

TEST_F(WorldTest, ALoopingSequenceLosesNoCallInALongFrame) {
  Node& node = Node::MakeRoot();
  int ticks = 0;
  Tween timer = Sequence(&node).Wait(0.125f).Call([&] { ++ticks; }).Loops(-1);
  // Each frame of 0.25 holds two rounds of 0.125, so ten frames must give 20 calls and not 10.
  for (int i = 0; i < 10; ++i) Frame(0.25);
  EXPECT_EQ(ticks, 20);
  timer.Pause();
  Frame(0.25);
  EXPECT_EQ(ticks, 20);
  timer.Play();
  node.Destroy();
  Frame(0.25);
  EXPECT_EQ(ticks, 20) << "ends with its owner";
  EXPECT_FALSE(timer.IsActive());
}

TEST_F(WorldTest, YoYoComesBack) {
  Node& node = Node::MakeRoot();
  ScaleTo(node, 3, 1).Ease(Ease::Linear).Loops(2, Tween::Loop::YoYo);
  for (int i = 0; i < 4; ++i) Frame(0.25);
  EXPECT_NEAR(node.Scale().X, 3, 1e-3);
  // At 1.25 seconds the way back from 3 to 1 is a quarter done: 3 - 0.5 = 2.5. It is over at 2
  // seconds, and the scale then stays at 1.
  Frame(0.25);
  EXPECT_NEAR(node.Scale().X, 2.5, 1e-3);
  for (int i = 0; i < 4; ++i) Frame(0.25);
  EXPECT_NEAR(node.Scale().X, 1, 1e-3);
}

}  // namespace

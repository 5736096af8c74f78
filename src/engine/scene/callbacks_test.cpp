/*
 * Runs one small tree through each combination of hero, callback, deed and end, which makes 2 * 8
 * * 15 * 6 = 1440 rounds. A Stage builds the tree, gives the hero its deed and drives the frames;
 * the hero's Reach does the deed when the chosen callback comes. Each Actor counts in a Story that
 * it shares with the Stage, so the counts can still be read when the actors are gone. A round
 * therefore ends the world first and compares the stories afterwards.
 */
#include <gtest/gtest.h>

#include <map>

#include "engine/base/clock.h"
#include "engine/scene/tween.h"
#include "engine/scene/world.h"

// What callbacks may do to the tree: anything. Each deed below is done in each callback, whatever
// made that run. Afterwards the tree must be whole, and everybody must have been told all that
// became of it.

namespace {

using namespace engine;

// What a component was told; outlives it.
struct Story {
  std::string Name;
  int Created = 0, Enabled = 0, Disabled = 0, Destroyed = 0, Freed = 0;
};

// Callbacks count before they call Reach, which expects OnCreate to be counted already. So a
// callback ahead of OnCreate fails at once, and so does a second OnCreate.
struct Actor : Component {
  std::shared_ptr<Story> Told;
  std::string_view When;
  std::function<void(Actor&)> Deed;  // done once

  ~Actor() override { ++Told->Freed; }
  void OnCreate() override { ++Told->Created, Reach("OnCreate"); }
  void OnEnable() override { ++Told->Enabled, Reach("OnEnable"); }
  void OnStart() override { Reach("OnStart"); }
  void OnUpdate() override { Reach("OnUpdate"); }
  void OnLateUpdate() override { Reach("OnLateUpdate"); }
  void OnSizeChanged() override { Reach("OnSizeChanged"); }
  void OnDisable() override { ++Told->Disabled, Reach("OnDisable"); }
  void OnDestroy() override { ++Told->Destroyed, Reach("OnDestroy"); }

  void Reach(std::string_view callback) {
    EXPECT_EQ(Told->Created, 1) << Told->Name << " " << callback;
    EXPECT_LE(Told->Destroyed, 1) << Told->Name << " " << callback;
    // Taken out before it runs: the deed may set off the same callback again, as switching off and
    // on can, and might otherwise repeat without end. The function also lives on as a temporary if
    // the deed frees the actor.
    if (callback == When && Deed) std::exchange(Deed, {})(*this);
  }
};

// A window with two rows in a scene, a pool, and somebody who survives scenes.
struct Stage {
  std::vector<std::shared_ptr<Story>> Stories;
  std::map<std::string, Ref<Node>> Nodes;
  // Optional, so that the test can end the world and still read the stories.
  std::optional<World> TheWorld{std::in_place};
  bool IsDone = false;

  Stage() { Clock::Get().Hold(DateTime::FromParts(2026, 1, 1)); }
  ~Stage() { Clock::Get().Release(); }

  void Begin(const std::string& hero, std::string_view when, std::function<void(Actor&)> deed) {
    // All are there before anything of them runs.
    Node& scene = Node::Make();
    Make("pool", Node::Make("", &scene)).SetActive(false);
    Node& window = Make("window", scene);
    Node& row = Make("row", window);
    Make("part", row);
    Make("lastPart", row);
    Make("nextPart", Make("nextRow", window));
    Node& survivors = Node::Make();
    Make("keeper", survivors);

    // The middle one of three, so the hero has a neighbour before and behind it in its node. The
    // cast holds because Make adds nothing but Actors.
    auto& actor = static_cast<Actor&>(*Nodes.at(hero)->Components()[1]);
    actor.When = when;
    // Holds a copy of the deed, as the callback may come long after Begin. IsDone is set first, so
    // it also counts when the deed finds nothing to do.
    actor.Deed = [this, deed](Actor& self) {
      IsDone = true;
      deed(self);
    };
    TheWorld->BuildScene = [&](const std::string& name, Node& root) {
      // Later loads come here too; "Other" and "Next" get nothing put into their root.
      if (name == "Stage") scene.SetParent(&root);
      return true;
    };
    TheWorld->Load("Stage");
    Frame();
    survivors.SurviveSceneLoads();
  }

  Node& Make(const std::string& id, Node& parent) {
    Node& node = Node::Make(id, &parent);
    Nodes[id] = &node;
    for (int i = 0; i < 3; ++i) AddActor(node);
    return node;
  }
  Actor& AddActor(Node& node) {
    auto actor = MakeComponent<Actor>();
    // Told is set before Add, so that any callback, and the destructor, finds it.
    actor->Told = Stories.emplace_back(std::make_shared<Story>());
    actor->Told->Name = node.Id;
    return static_cast<Actor&>(node.Add(std::move(actor)));
  }
  void Frame() {
    Clock::Get().Advance(1.0 / 60);
    Clock::Get().NextFrame();
    // A new width in each frame gives OnSizeChanged its cause. Deeds make nodes by Node::Make and
    // not by the Stage's Make, so the map stays as it is during this walk.
    for (const auto& [id, node] : Nodes)
      if (node) node->SetWidth(node->Size().X + 1);
    TheWorld->Update();
    TheWorld->EndFrame();
  }
  static void ExpectLiving(const Node& node) {
    EXPECT_FALSE(node.IsGone()) << node.Id;
    for (const auto& component : node.Components()) EXPECT_FALSE(component->IsGone()) << node.Id;
    for (const Node* child : node.Children()) ExpectLiving(*child);
  }
};

TEST(Callbacks, MayDoAnythingToTheTree) {
  // The deeds are made once, before there is a Stage, so they reach the current one through this
  // pointer, which each round sets anew.
  Stage* stage = nullptr;
  const auto at = [&](const char* id) { return stage->Nodes.at(id).Get(); };
  const struct {
    const char* Name;
    std::function<void(Actor&)> Do;
  } deeds[] = {
      {"nothing", [](Actor&) {}},
      {"destroys its node", [](Actor& self) { self.Owner().Destroy(); }},
      {"destroys its children", [](Actor& self) { self.Owner().DestroyChildren(); }},
      {"destroys all around it",
       [&](Actor&) {
         for (const char* id : {"lastPart", "nextRow", "window", "keeper"})
           if (at(id)) at(id)->Destroy();
       }},
      {"destroys itself", [](Actor& self) { self.Destroy(); }},
      {"destroys the others below its node",
       [](Actor& self) {
         for (Actor* other : self.Owner().GetAllInChildren<Actor>())
           if (other != &self) other->Destroy();
       }},
      {"destroys others elsewhere",
       [&](Actor&) {
         for (const char* id : {"part", "nextRow", "window", "keeper"})
           if (at(id)) at(id)->Components()[0]->Destroy();
       }},
      {"moves a child into the pool",
       [&](Actor& self) {
         if (at("pool") && !self.Owner().Children().empty())
           self.Owner().Children()[0]->SetParent(at("pool"));
       }},
      {"moves its node to the keeper", [&](Actor& self) { self.Owner().SetParent(at("keeper")); }},
      {"takes others in",
       [&](Actor& self) {
         // A node can't go below itself, hence the question. nextPart is moved before nextRow, so
         // it comes on its own and not along with its row.
         for (const char* id : {"lastPart", "nextPart", "nextRow"})
           if (at(id) && !self.Owner().IsBelow(*at(id))) at(id)->SetParent(&self.Owner());
       }},
      {"adds components",
       [&](Actor& self) {
         for (int i = 0; i < 20; ++i) stage->AddActor(self.Owner());
         // Destroyed right after it was added, perhaps before its OnCreate.
         stage->AddActor(self.Owner()).Destroy();
       }},
      {"adds children",
       [&](Actor& self) {
         for (int i = 0; i < 20; ++i) stage->AddActor(Node::Make("new", &self.Owner()));
       }},
      {"switches its node off and on",
       [](Actor& self) {
         self.Owner().SetActive(false);
         self.Owner().SetActive(true);
       }},
      {"switches itself off and on",
       [](Actor& self) {
         self.SetEnabled(false);
         self.SetEnabled(true);
       }},
      {"asks the world",
       [&](Actor& self) {
         World& world = World::Get();
         stage->AddActor(Node::MakeRoot("new"));
         stage->AddActor(Node::Make("new", &world.Persistent().Root()));
         if (Actor* found = world.FindAny<Actor>()) found->Owner().SetX(1);
         MoveXTo(self.Owner(), 5, 1);
         world.Load("Other", LoadMode::Additive);
       }},
  };
  const struct {
    const char* Name;
    const char* Whom;
    void (*Do)(Node&);
  } ends[] = {
      {"is left alone", "row", [](Node&) {}},
      {"is destroyed", "row", [](Node& row) { row.Destroy(); }},
      {"is destroyed with its window", "window", [](Node& window) { window.Destroy(); }},
      {"is switched off with its window", "window", [](Node& window) { window.SetActive(false); }},
      {"loses its components", "row",
       [](Node& row) {
         for (Actor* actor : row.GetAllInChildren<Actor>()) actor->Destroy();
       }},
      {"loses its scene", "row", [](Node&) { World::Get().Load("Next"); }},
  };

  for (const std::string hero : {"row", "keeper"})
    for (const char* when : {"OnCreate", "OnEnable", "OnStart", "OnUpdate", "OnLateUpdate",
                             "OnSizeChanged", "OnDisable", "OnDestroy"})
      for (const auto& deed : deeds)
        for (const auto& end : ends) {
          SCOPED_TRACE(std::string("In ") + when + " the " + hero + " " + deed.Name + "; it " +
                       end.Name);
          Stage made;
          stage = &made;
          made.Begin(hero, when, deed.Do);
          made.Frame();
          if (Node* node = at(end.Whom)) end.Do(*node);
          made.Frame();
          made.Frame();
          made.ExpectLiving(made.TheWorld->Persistent().Root());
          for (const auto& scene : made.TheWorld->Scenes()) made.ExpectLiving(scene->Root());
          // Ends all that still lives. A hero that nothing has disabled or destroyed so far gets
          // its OnDisable and OnDestroy only now, so IsDone can't be asked earlier.
          made.TheWorld.reset();
          EXPECT_TRUE(made.IsDone);
          for (const auto& story : made.Stories) {
            // An actor may go before it was ever created: then 0 created, enabled, disabled and
            // destroyed but 1 freed is right. One that was switched off and on passes with 1
            // created, 2 enabled, 2 disabled, 1 destroyed and 1 freed.
            EXPECT_LE(story->Created, 1) << story->Name;
            EXPECT_EQ(story->Disabled, story->Enabled) << story->Name;
            EXPECT_EQ(story->Destroyed, story->Created) << story->Name;
            EXPECT_EQ(story->Freed, 1) << story->Name;
          }
          // Stops at the first combination that fails; the trace above names it.
          if (HasFailure()) return;
        }
}

}  // namespace

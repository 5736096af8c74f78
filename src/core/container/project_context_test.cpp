/*
 * Checks how services are looked up across project and scene, and when a project is made or
 * refused. A static Make hook creates a TestProject on the first look-up, and the world's
 * BuildScene puts a TestScene container into every scene not called "Plain". Both containers bind
 * a Greeter with a different text, so the greeting tells which of them answered. The count in
 * Inits shows whether a second project was ever set up.
 */
#include "core/container/project_context.h"

#include <gtest/gtest.h>

#include <thread>

#include "core/util/main_thread_dispatcher.h"

namespace {

using core::ProjectContext;

struct Greeter {
  virtual ~Greeter() = default;
  virtual std::string Greet() const = 0;
};
struct Polite : Greeter {
  explicit Polite(std::string name) : Name(std::move(name)) {}
  std::string Greet() const override { return Name; }
  std::string Name;
};
struct Unbound {};

class TestProject : public ProjectContext {
 public:
  // Static, so it counts over all projects; tests that check it start again from 0.
  static inline int Inits = 0;
  void InitContainer() override {
    ++Inits;
    // The inner Bind owns the object and returns it as a Polite; the outer one adds a second type
    // for the same object without owning it.
    Bind<Polite>(&Bind<Greeter>(std::make_unique<Polite>("project")));
  }
  void BindAgain() { Bind<Greeter>(std::make_unique<Polite>("twice")); }
};

class TestScene : public core::SceneContext {
  void InitContainer() override {
    Bind<Greeter>(std::make_unique<Polite>("scene"));
    // A type bound to null counts as not found, so the look-up goes on to the project.
    Bind<Polite>(static_cast<Polite*>(nullptr));
  }
};

class ProjectContextTest : public testing::Test {
 protected:
  ProjectContextTest() {
    TestProject::Inits = 0;
    ProjectContext::Make = [] { engine::Node::MakeRoot().Add<TestProject>(); };
    world.BuildScene = [](const std::string& name, engine::Node& root) {
      if (name != "Plain") engine::Node::Make("context", &root).Add<TestScene>();
      return true;
    };
  }
  // Make is static and would otherwise reach into later tests.
  ~ProjectContextTest() override { ProjectContext::Make = {}; }
  void Load(const char* name, engine::LoadMode mode = engine::LoadMode::Single) {
    world.Load(name, mode);
    world.Update();
    world.EndFrame();
  }
  std::string Greeting() { return ProjectContext::GetInstance<Greeter>()->Greet(); }

  engine::World world;
};

TEST_F(ProjectContextTest, TheFirstLookUpMakesTheProjectAndTheSceneAnswersFirst) {
  EXPECT_FALSE(ProjectContext::IsProjectContext());
  EXPECT_EQ(Greeting(), "project");
  EXPECT_EQ(TestProject::Inits, 1);
  EXPECT_EQ(ProjectContext::GetInstance<Unbound>(), nullptr);

  Load("Game");
  EXPECT_EQ(Greeting(), "scene");
  EXPECT_EQ(ProjectContext::GetInstance<Polite>()->Name, "project") << "the scene has only a null";
  Load("Plain", engine::LoadMode::Additive);
  EXPECT_EQ(Greeting(), "scene") << "an additive load leaves the container alone";
  // This scene replaces the one before and has no container, so only the project is left to
  // answer.
  Load("Plain");
  EXPECT_EQ(Greeting(), "project");
}

TEST_F(ProjectContextTest, WorkersCanHandOverOnceThereIsAProject) {
  ProjectContext::Instance();
  bool isDone = false;
  // Joined before the update, so the action is queued by then and the flag is read without a race.
  std::thread([&] { core::MainThreadDispatcher::EnqueueStatic([&] { isDone = true; }); }).join();
  world.Update();
  EXPECT_TRUE(isDone);
}

TEST(ProjectContextEndTest, NobodyMakesAnotherOneWhileTheProgramEnds) {
  struct LateAsker : engine::Component {
    void OnDestroy() override { ProjectContext::GetInstance<Greeter>(); }
  };
  TestProject::Inits = 0;
  ProjectContext::Make = [] { engine::Node::MakeRoot().Add<TestProject>(); };
  {
    // The inner scope ends the world before the count is read; a project made by the late look-up
    // would raise it to 2.
    const engine::World world;
    ProjectContext::Instance();
    engine::Node::Make("", &world.Persistent().Root()).Add<LateAsker>();
  }
  ProjectContext::Make = {};
  EXPECT_EQ(TestProject::Inits, 1);
}

TEST_F(ProjectContextTest, ASecondProjectRemovesItself) {
  ProjectContext& first = ProjectContext::Instance();
  engine::Node::MakeRoot().Add<TestProject>();
  world.EndFrame();
  EXPECT_EQ(&ProjectContext::Instance(), &first);
  EXPECT_EQ(TestProject::Inits, 1);
  // Greeter has its service from InitContainer, and a second binding for the same type throws
  // instead of replacing it.
  EXPECT_THROW(static_cast<TestProject&>(first).BindAgain(), std::logic_error);
}

}  // namespace

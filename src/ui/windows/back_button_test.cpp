/*
 * Checks which manager hears the back key when several have windows open. AddCanvas builds a
 * canvas with its own manager and handler, and the windows write their names to Diary when they
 * hear the key. Pressed gives what one press has written, so an empty text means that no action
 * spoke.
 */
#include "ui/windows/back_button.h"

#include "engine/ui/canvas.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace ui;

struct Closable : AbstractWindowViewController, IOpen<std::string> {
  std::string Name;
  std::string ScreenId() const override { return Name; }
  void Open(std::string name) override { Name = std::move(name); }
  void OnSubscribe() override {
    // A window named "plain" gets no OnEscape, for the cases where what stands beside the manager
    // decides.
    if (Name != "plain") _manager->OnEscape = [this] { Diary::Say(Name); };
  }
};
const bool closableKnown = engine::RegisterComponent<Closable>();

class BackButtonTest : public WindowsTest {
 protected:
  WindowsManager& AddCanvas(int order) {
    engine::Node& node = engine::Node::MakeRoot();
    node.Add<engine::Canvas>().SetOrder(order);
    auto& made = node.Add<WindowsManager>();
    // Added after the manager, since the handler looks for it in OnCreate.
    node.Add<BackButtonHandler>();
    made.Initialize({std::make_shared<UiSceneSettings>(DeviceTemplates{{}, {Entry("Closable")}, {}},
                                                       DeviceTemplates{})},
                    nullptr);
    return made;
  }
  std::string Pressed() {
    PressBack();
    return Diary::Take();
  }
};

TEST_F(BackButtonTest, TheForemostManagerWithAWindowHearsTheKey) {
  world.BuildScene = [](const std::string&, engine::Node&) { return true; };
  world.Load("Menu");
  Frame();
  BlanketBackButtonHandler blanket;
  blanket.OnHandle.Add(&world, [] { Diary::Say("nobody"); });
  BackButtonListener::Instance().RegisterHandler(&blanket);
  WindowsManager& low = AddCanvas(0);
  WindowsManager& high = AddCanvas(10);
  EXPECT_EQ(Pressed(), "nobody");
  // The blanket and this handler both have order 0; the manager's was registered later, so it is
  // in front.
  low.Open<Closable>(std::string("low"));
  EXPECT_EQ(Pressed(), "low");
  high.Open<Closable>(std::string("high"));
  EXPECT_EQ(Pressed(), "high");
  AddCanvas(10).Open<Closable>(std::string("latest"));
  EXPECT_EQ(Pressed(), "latest");
  AddCanvas(20).Open<Closable>(std::string("plain"));
  EXPECT_EQ(Pressed(), "") << "a window without an action of its own keeps the key from others";

  // The canvases go with the scene, and their handlers unregister as they are destroyed. The
  // blanket is a local of the test and stays.
  world.Load("Game");
  Frame();
  EXPECT_EQ(Pressed(), "nobody") << "they have gone with their scene";
}

TEST_F(BackButtonTest, APressBelongsToOneManagerWhateverStandsBesideIt) {
  AddCanvas(0).Open<Closable>("game");
  WindowsManager& module = AddCanvas(5);
  // Now two handlers of order 5 stand on one node. The listener was registered last, so it alone
  // gets the press, and the BackButtonHandler beside it does not handle it a second time.
  module.Owner().Add<DefaultBackButtonListener>();
  module.Initialize({std::make_shared<UiSceneSettings>(DeviceTemplates{{}, {Entry("Closable")}, {}},
                                                       DeviceTemplates{})},
                    nullptr);
  module.Open<Closable>("module");
  EXPECT_EQ(Pressed(), "module");
  module.Back();
  module.Open<Closable>("plain");
  EXPECT_EQ(Pressed(), "") << "it goes back";
  EXPECT_EQ(module.GetTop(), nullptr);
  EXPECT_EQ(Pressed(), "game");
}

TEST_F(BackButtonTest, AManagerByItselfGoesBack) {
  manager->Owner().Add<DefaultBackButtonListener>();
  Initialize({{}, {Entry("Closable")}, {}});
  manager->Open<Closable>(std::string("one"));
  EXPECT_EQ(Pressed(), "one");
  manager->Back();
  manager->Open<Closable>(std::string("plain"));
  Pressed();
  EXPECT_EQ(manager->GetTop(), nullptr);
  // With no window open the handler is not active, so this press changes nothing.
  Pressed();
  EXPECT_EQ(manager->GetTop(), nullptr);
}

}  // namespace

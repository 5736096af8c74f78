/*
 * Runs alerts and the loading screen through a windows manager, with a menu window underneath.
 * Clicks and callbacks write words into the Diary, and Take returns what was said since the last
 * call, so the tests can compare both the order and the number of calls.
 */
#include "ui/kit/lumo_popup_controller.h"

#include "engine/ui/canvas.h"
#include "engine/ui/components.h"
#include "ui/kit/loading_screen.h"
#include "ui/localization/localized_scene_object.h"
#include "ui/windows/back_button.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace ui;

struct MenuWindow : AbstractWindowViewController {
  std::string ScreenId() const override { return "menu"; }
};
const bool MenuWindowKnown = engine::RegisterComponent<MenuWindow>();

class KitWindowsTest : public WindowsTest {
 protected:
  KitWindowsTest() {
    manager->Owner().Add<BackButtonHandler>();
    Initialize({{},
                {Entry("MenuWindow"), ViewData("LumoPopupController", "kit/lumo_popup"),
                 ViewData("LoadingScreen", "kit/loading_screen")},
                {}});
    manager->Open<MenuWindow>();
  }
  // The click says the button's name, and closes the top window only if isClosing is set.
  LumoPopupButtonData Button(const std::string& name, bool isClosing = false) {
    return {name, [=, this] {
              Diary::Say(name);
              if (isClosing) manager->Back();
            }};
  }
  LumoPopupController& Show(LumoPopupData data) {
    auto& popup = *static_cast<LumoPopupController*>(
        manager->Open<LumoPopupController>(std::move(data), true));
    // Lets the opening animation finish, so that taps and color checks meet a popup at rest.
    Frames(30);
    return popup;
  }
  void Tap(const char* id) {
    TestScreen::Tap(manager->GetTop()->GetView()->Find(id)->WorldBounds().Center());
  }
};

TEST_F(KitWindowsTest, AnAlertDoesWhatItsButtonsSay) {
  auto& popup = Show({"title", "text", "offline", Button("ok"), Button("cancel")});
  EXPECT_EQ(popup.ScreenId(), "offline");
  // Return, pressed and released, counts as a click on the first button and gives the first "ok"
  // below.
  for (const bool isDown : {true, false}) engine::Input::Get().Key("Return", isDown);
  Tap("_button1");
  Tap("_button2");
  PressBack();
  // In order: Return, the first button, the second button, and back, which falls back to the first
  // button's click.
  EXPECT_EQ(Diary::Take(), "ok ok cancel ok");
  EXPECT_TRUE(popup.IsSubscribed()) << "it does not close by itself";
  manager->Back();
  Frames(15);
  // The id is given only while the popup is shown.
  EXPECT_EQ(popup.ScreenId(), "");

  LumoPopupData one{"title", "text", "wrong_time", Button("ok", true)};
  one.SortingOrder = 7;
  one.BackButtonClick = [] { Diary::Say("back"); };
  Show(one);
  // The same popup object is checked after the second opening, so this also proves that the
  // earlier alert's second button is gone.
  EXPECT_FALSE(popup.Owner().Find("_button2")->IsActive());
  EXPECT_EQ(popup.Owner().Get<engine::Canvas>()->Order(), 7);
  // This alert has its own back action, which only speaks; the popup stays open until the button
  // is tapped.
  PressBack();
  Tap("_button1");
  EXPECT_EQ(Diary::Take(), "back ok");
  EXPECT_FALSE(popup.IsShown());
}

TEST_F(KitWindowsTest, AnAlertThatReturnsWhileItLeavesIsAllThere) {
  const LumoPopupData data{"title", "text", "offline", Button("ok", true)};
  auto& popup = Show(data);
  auto& back = *popup.Owner().Find("_back")->Get<engine::Graphic>();
  const float dark = back.CurrentColor().A;
  for (int i = 0; i < 3; ++i) {
    Tap("_button1");
    // Stops in the middle of the exit: the ground is already lighter, but the popup has not gone
    // yet.
    Frames(4);
    EXPECT_LT(back.CurrentColor().A, dark);
    Show(data);
    EXPECT_TRUE(popup.IsSubscribed() && popup.Owner().IsActive());
    // The interrupted exit must leave no trace in alpha or scale, however often this is repeated.
    EXPECT_FLOAT_EQ(back.CurrentColor().A, dark);
    EXPECT_EQ(popup.Owner().Find("_content")->Scale().X, 1);
    EXPECT_EQ(popup.Owner().Find("_content")->Get<engine::CanvasGroup>()->Alpha(), 1);
  }
}

TEST_F(KitWindowsTest, WhoeverOpensTheLoadingScreenHearsOfItsEndOnce) {
  // Three ways out: the back key, the button on the screen, and closing by type from code.
  const std::function<void()> ways[] = {[&] { PressBack(); }, [&] { Tap("_backButton"); },
                                        [&] { manager->Close<LoadingScreen>(); }};
  for (const auto& leave : ways) {
    manager->Open<LoadingScreen>(Action([] { Diary::Say("closed"); }));
    Frame();
    EXPECT_EQ(Diary::Take(), "");
    leave();
    Frame();
    EXPECT_EQ(Diary::Take(), "closed");
    EXPECT_EQ(manager->GetTop()->ScreenId(), "menu");
  }
  // Opened without an action, the screen must close without calling an empty one.
  manager->Open<LoadingScreen>();
  manager->Back();
  EXPECT_EQ(Diary::Take(), "");
}

}  // namespace

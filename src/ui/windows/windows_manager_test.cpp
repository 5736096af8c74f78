/*
 * Drives a WindowsManager through opening, going back, turning, changing language and unloading,
 * and checks what its windows went through. Most of the windows write a word to Diary from their
 * hooks, and a test compares the words since the last Diary::Take with an expected string, which
 * pins both the hooks and their order. MenuWindow has a separate view and writes in lower case;
 * StatsWindow is controller and view in one and capitalises its hooks, so both can be told apart
 * in one string. Faulty and ViewedFaulty throw from the hook named in faultyHook instead.
 */
#include "ui/windows/windows_manager.h"

#include "engine/ui/canvas_group.h"
#include "engine/ui/controls/button.h"
#include "ui/windows/back_button.h"
#include "ui/windows/test_windows.h"

namespace {

using namespace ui;
using enum LumoScreenOrientation;

// Fades in and out over 0.2 seconds.
struct Fading : engine::Component, IShowAnimation, IHideAnimation {
  engine::Tween PlayShow(Action showLogic, Action onComplete) override {
    // The show logic runs at once and only completion waits for the fade, so an Alert writes Shown
    // immediately and On later. Hiding is the other way round: the window must stay visible while
    // it fades, so its hide logic waits for the end.
    showLogic();
    return engine::Tween::Call(this, 0.2f, std::move(onComplete));
  }
  engine::Tween PlayHide(Action hideLogic, Action onComplete) override {
    return engine::Tween::Call(this, 0.2f, std::move(hideLogic)).Then(std::move(onComplete));
  }
};

struct MenuView : AbstractWindowView {
  void OnUnsubscribe() override { Diary::Say("view-off"); }
  void OnOrientationChanged(LumoScreenOrientation orientation) override {
    AbstractWindowView::OnOrientationChanged(orientation);
    Diary::Say("view-turned");
  }
};
// Writes down every hook.
struct MenuWindow : AbstractWindowController<MenuView> {
  std::string ScreenId() const override { return "menu"; }
  void OnInit() override { Diary::Say("init"); }
  void OnLanguageChanged(const std::string& code) override { Diary::Say(code); }
  void OnShow(bool playAnimation, Action onComplete) override {
    Diary::Say("show");
    ViewedWindowController::OnShow(playAnimation, std::move(onComplete));
  }
  void AfterShow() override { Diary::Say("shown"); }
  void OnSubscribe() override {
    Diary::Say("on");
    // Serves the tests as a mark that this window is subscribed: OnEscape is empty again once an
    // Alert covers it.
    _manager->OnEscape = [] { Diary::Say("escape"); };
  }
  void OnUnsubscribe() override { Diary::Say("off"); }
  void OnHide(bool playAnimation, Action onComplete) override {
    Diary::Say("hide");
    ViewedWindowController::OnHide(playAnimation, std::move(onComplete));
  }
  void AfterHide() override { Diary::Say("hidden"); }
  void OnOrientationChanged(LumoScreenOrientation orientation) override {
    Diary::Say(engine::EnumName(orientation));
  }
  void OnViewChange(MenuView&, MenuView&) override { Diary::Say("other-view"); }
  // The view must still be there at this point; a question mark in the diary would mean that it
  // went before its controller.
  void OnUnload() override { Diary::Say(_view ? "unload" : "unload?"); }
  void OnFinalize() override { Diary::Say("finalize"); }
};

// The same in one piece.
struct StatsWindow : AbstractWindowViewController, IOpen<std::string> {
  engine::OptionalRef<engine::Button> _button;
  std::string ScreenId() const override { return "stats"; }
  void OnInit() override {
    Diary::Say("Init");
    // Bound to the window itself, so it lasts while the window is hidden and shown again, unlike
    // the listener in OnSubscribe.
    if (_button) _button->Clicked.Add(this, [] { Diary::Say("click"); });
  }
  void Open(std::string value) override { Diary::Say(value); }
  void ApplyLocalization(const std::string& code) override {
    AbstractWindowViewController::ApplyLocalization(code);
    Diary::Say(code);
  }
  void AfterShow() override { Diary::Say("Shown"); }
  void OnSubscribe() override {
    Diary::Say("On");
    // WhileSubscribed ends this listener together with the subscription. OnSubscribe runs again
    // after each return, and without that end the listeners would pile up.
    if (_button) _button->Clicked.Add(WhileSubscribed(), [] { Diary::Say("Click"); });
  }
  void OnUnsubscribe() override { Diary::Say("Off"); }
  void AfterHide() override { Diary::Say("Hidden"); }
  void OnUnload() override { Diary::Say("Unload"); }
  using Described = engine::Extends<AbstractWindowViewController, &StatsWindow::_button>;
};
struct Alert : StatsWindow {
  std::string ScreenId() const override { return "alert"; }
  // A one-off is unloaded once it is hidden, so a later Open makes a new Alert. Multi-touch is off
  // while it is in front and returns when it starts to leave.
  Alert() {
    _isOneOff = true;
    _multiTouch = LumoUiMultiTouch::Disabled;
  }
};

// Windows that fail in one of their hooks.
std::string faultyHook;
// Hooks pass their own name, so one string picks the place of failure in all the faulty classes.
void Reach(const std::string& hook) {
  if (hook == faultyHook) throw std::runtime_error("in " + hook);
}
struct Faulty : AbstractWindowViewController, IOpen<std::string> {
  std::string ScreenId() const override { return "faulty"; }
  void OnInit() override { Reach("OnInit"); }
  void Open(std::string) override { Reach("Open"); }
  // The base shows the window with an empty completion, and a throw then keeps onComplete from
  // being called. The manager has a visible window that never reported that it is done.
  void ShowLogic(Action onComplete) override {
    AbstractWindowViewController::ShowLogic({});
    Reach("ShowLogic");
    onComplete();
  }
  void ApplyLocalization(const std::string&) override { Reach("ApplyLocalization"); }
  void AfterShow() override { Reach("AfterShow"); }
  void OnSubscribe() override {
    // A failure here skips BackBy, so the window sets no way back of its own; the test still
    // expects the back key to leave it.
    Reach("OnSubscribe");
    BackBy();
  }
  void OnOrientationChanged(LumoScreenOrientation) override { Reach("OnOrientationChanged"); }
  void OnUnsubscribe() override { Reach("OnUnsubscribe"); }
  void HideLogic(Action onComplete) override {
    AbstractWindowViewController::HideLogic({});
    Reach("HideLogic");
    onComplete();
  }
  void AfterHide() override { Reach("AfterHide"); }
  void OnUnload() override { Reach("OnUnload"); }
};
struct FaultyView : AbstractWindowView, IShowAnimation {
  engine::Tween PlayShow(Action showLogic, Action onComplete) override {
    // Throws before showLogic, so the animation has shown nothing yet, and still the test expects
    // an active view.
    Reach("PlayShow");
    showLogic();
    return engine::Tween::Call(this, 0, std::move(onComplete));
  }
};
// Reports the same hook names as Faulty even where its methods are called otherwise, such as
// ShowLogic from OnShow, so that one list of names runs both.
struct ViewedFaulty : AbstractWindowController<FaultyView>, IOpen<std::string> {
  std::string ScreenId() const override { return "faulty"; }
  void OnInit() override { Reach("OnInit"); }
  void Open(std::string) override { Reach("Open"); }
  void OnLanguageChanged(const std::string&) override { Reach("ApplyLocalization"); }
  void OnShow(bool playAnimation, Action onComplete) override {
    ViewedWindowController::OnShow(playAnimation, std::move(onComplete));
    Reach("ShowLogic");
  }
  void AfterShow() override { Reach("AfterShow"); }
  void OnSubscribe() override {
    Reach("OnSubscribe");
    BackBy();
  }
  void OnOrientationChanged(LumoScreenOrientation) override { Reach("OnOrientationChanged"); }
  void OnUnsubscribe() override { Reach("OnUnsubscribe"); }
  void OnHide(bool playAnimation, Action onComplete) override {
    ViewedWindowController::OnHide(playAnimation, {});
    Reach("HideLogic");
    onComplete();
  }
  void AfterHide() override { Reach("AfterHide"); }
  void OnUnload() override { Reach("OnUnload"); }
};

struct Margins : SafeAreaBase {
  void Apply() override {
    IsApplied = true;
    Diary::Say("apply");
  }
  void OnRotate(LumoScreenOrientation) override { Diary::Say("rotate"); }
};

// Entries name components by text, so these have to be registered before a test initialises the
// manager. MenuWindow and ViewedFaulty are not here because entries name only their views.
const bool marginsKnown =
    engine::RegisterComponent<Margins>() && engine::RegisterComponent<Fading>() &&
    engine::RegisterComponent<MenuView>() && engine::RegisterComponent<StatsWindow>() &&
    engine::RegisterComponent<Alert>() && engine::RegisterComponent<Faulty>() &&
    engine::RegisterComponent<FaultyView>();

// Values of a wrong type do not compile, nor does what only looks like the switch for pop-ups.
template <class Window, class... Values>
concept OpensWith = requires(WindowsManager& manager, Values... values) {
  manager.Open<Window>(values...);
};
static_assert(OpensWith<StatsWindow> && OpensWith<StatsWindow, std::string> &&
              OpensWith<StatsWindow, const char*, bool> && OpensWith<MenuWindow, bool> &&
              OpensWith<MenuWindow, WindowTransition, bool>);
// A string literal is a pointer and would turn into bool by itself, as would an int, so a value
// could pass for the pop-up switch. MenuWindow has no IOpen and therefore takes no value.
static_assert(!OpensWith<StatsWindow, int> && !OpensWith<MenuWindow, int> &&
              !OpensWith<MenuWindow, std::string> && !OpensWith<MenuWindow, const char*>);

constexpr const char* fullButton = "<node id='_button' fill=''><Button/></node>";

class WindowsManagerTest : public WindowsTest {
 protected:
  // Two-piece windows are entered by their view in the first list, one-piece windows in the
  // second. Only Alert has Fading, so the others come and go within the call and need no frames.
  // Tests with other templates call Initialize again.
  WindowsManagerTest() {
    Initialize(
        {{Entry("MenuView")},
         {Entry("StatsWindow", fullButton), Entry("Alert", std::string("<Fading/>") + fullButton)},
         {}});
  }
};

// The steps are one story: each starts with the windows the last one left, so they can't be
// reordered. A new window runs Init before the old one hears view-off, so the old one is still
// untouched if that fails.
TEST_F(WindowsManagerTest, HooksComeInTheirOrder) {
  // Under a pop-up the menu gets off and hidden but no hide, since it stays in sight, and going
  // back gives shown and on without show. Opening the window that is already on top hands it no
  // value, so "other" is not written. A language change reaches a covered window at once, but a
  // hidden one hears the current code only when it is shown again. CloseTopmost returns false here
  // because no window is left.
  const struct {
    const char* What;
    std::function<void()> Do;
    const char* Expected;
  } steps[] = {
      {"the first time", [&] { manager->Open<MenuWindow>(); }, "init en show shown on"},
      {"another in its place", [&] { manager->Open<StatsWindow>(); },
       "Init view-off off hide hidden en Shown On"},
      {"and back", [&] { manager->Back(); }, "Off Hidden en show shown on"},
      {"a pop-up over it", [&] { manager->Open<StatsWindow>(std::string("value"), true); },
       "value view-off off hidden en Shown On"},
      {"that is opened once more", [&] { manager->Open<StatsWindow>(std::string("other")); }, ""},
      {"another language for both", [&] { language.Change("ar"); }, "ar ar"},
      {"back from the pop-up", [&] { manager->Back(); }, "shown Off Hidden on"},
      {"closed", [&] { EXPECT_FALSE(manager->CloseTopmost()); }, "view-off off hide hidden"},
      {"a language while it is hidden", [&] { language.Change("en"); }, ""},
      {"opened again", [&] { manager->Open<MenuWindow>(); }, "en show shown on"},
      {"all end", [&] { manager->Unload(); }, "view-off off hide hidden unload Unload"},
      {"in the end", [&] { Frame(); }, "finalize"},
  };
  // Take empties the diary after each step, so an expected string holds the words of that step
  // alone.
  for (const auto& [what, act, expected] : steps) {
    act();
    EXPECT_EQ(Diary::Take(), expected) << what;
  }
}

// Whatever fails in a window's own code, it can be left, and the others go on.
TEST_F(WindowsManagerTest, AFaultyWindowBlocksNoOther) {
  manager->Owner().Add<BackButtonHandler>();
  Initialize({{Entry("MenuView"), Entry("FaultyView")}, {Entry("Faulty"), Entry("Alert")}, {}});
  // One round shows the window, changes the language, turns the screen and turns it back, covers
  // the window with an Alert, uncovers it and leaves it by the back key. It runs for a window that
  // replaces the menu and for a pop-up over it.
  const auto play = [&](const auto& open) {
    manager->Open<MenuWindow>();
    IWindowController* faulty = open();
    Frames(2);
    language.Change("ar");
    Turn({1334, 750});
    Turn({750, 1334});
    manager->Open<Alert>(true);
    // These entries give Alert no Fading, so it is gone when Back returns and the checks need no
    // frames.
    manager->Back();
    EXPECT_TRUE(faulty->IsSubscribed());
    EXPECT_TRUE(faulty->GetView()->IsActive());
    PressBack();
    EXPECT_TRUE(manager->GetTop()->IsSubscribed());
    EXPECT_EQ(manager->GetTop()->ScreenId(), "menu") << "the back key works";
    manager->CloseAll();
  };
  testing::internal::CaptureStderr();
  // OnInit and Open are not in this list because they make the opening itself fail, which has a
  // test of its own.
  for (const char* hook :
       {"", "ShowLogic", "ApplyLocalization", "AfterShow", "PlayShow", "OnSubscribe",
        "OnOrientationChanged", "OnUnsubscribe", "HideLogic", "AfterHide", "OnUnload"}) {
    // The assignment inside the trace is what chooses the failing hook, so the trace can't be
    // dropped by itself.
    SCOPED_TRACE(faultyHook = hook);
    play([&] { return manager->Open<Faulty>(); });
    play([&] { return manager->Open<ViewedFaulty>(true); });
    // Brings OnUnload about and lets the next hook start with new windows.
    manager->Unload();
  }
  EXPECT_NE(testing::internal::GetCapturedStderr().find("Faulty::AfterShow"), std::string::npos);
}

TEST_F(WindowsManagerTest, AWindowThatDoesNotOpenLeavesNothing) {
  Initialize({{Entry("MenuView"), Entry("FaultyView")}, {Entry("Faulty")}, {}});
  manager->Open<MenuWindow>();
  // Both hooks throw through to the caller before the menu is told to leave. The one child that
  // remains is the menu's view, and the menu keeps its subscription and its OnEscape.
  for (const char* hook : {"OnInit", "Open"}) {
    faultyHook = hook;
    EXPECT_THROW(manager->Open<Faulty>("value"), std::runtime_error);
    EXPECT_THROW(manager->Open<ViewedFaulty>("value", true), std::runtime_error);
    EXPECT_EQ(manager->Owner().Children().size(), 1u) << hook;
    EXPECT_TRUE(manager->GetTop()->IsSubscribed() && manager->OnEscape);
  }
  faultyHook.clear();
  EXPECT_TRUE(manager->Open<Faulty>("value")->IsSubscribed()) << "but next time it may";
}

TEST_F(WindowsManagerTest, OneWordTakesThePlayerBack) {
  struct Leavable : StatsWindow {
    // An empty button is accepted among the ways back.
    void OnSubscribe() override { BackBy(_button, engine::OptionalRef<engine::Button>()); }
  };
  struct Asking : StatsWindow {
    void OnSubscribe() override {
      // A function given first runs in place of leaving, so Asking stays open and only writes its
      // question.
      BackBy([] { Diary::Say("really?"); }, _button);
    }
  };
  engine::RegisterComponent<Leavable>();
  engine::RegisterComponent<Asking>();
  // The player is static and outlives the test; without the reset at the end, later diaries would
  // get "*Button" too.
  engine::Selectable::SoundPlayer = [](const std::string& sound) { Diary::Say("*" + sound); };
  Initialize({{}, {Entry("Leavable", fullButton), Entry("Asking", fullButton)}, {}});
  manager->Owner().Add<BackButtonHandler>();
  const auto heard = [&](const auto& act) {
    Diary::Take();
    act();
    return Diary::Take();
  };
  manager->Open<Asking>();
  // The key plays the button's sound and runs the way back without raising Clicked, so "click"
  // from OnInit comes only with the tap. Neither writes Click, because Asking overrides
  // OnSubscribe.
  const std::string asked = heard([&] { PressBack(); });
  EXPECT_EQ(asked, "*Button really?");
  EXPECT_EQ(heard([&] { Tap({100, 100}); }), "*Button click really?");
  for (const bool isKey : {true, false}) {
    manager->Open<Leavable>();
    const std::string left = heard([&] { isKey ? PressBack() : Tap({100, 100}); });
    EXPECT_EQ(left.substr(0, 7), "*Button");
    EXPECT_TRUE(manager->GetTop()->IsSubscribed() && dynamic_cast<Asking*>(manager->GetTop()));
  }
  engine::Selectable::SoundPlayer = {};
}

TEST_F(WindowsManagerTest, AWindowOpenedOverItselfComesToTheFrontAndGoesBackToItsPlace) {
  engine::Node* menu = manager->Open<MenuWindow>()->GetView();
  engine::Node* stats = manager->Open<StatsWindow>(true)->GetView();
  const auto order = [&] {
    // Later children lie in front, so the list runs from back to front, with hidden windows left
    // out.
    std::vector<engine::Node*> seen = manager->Owner().Children();
    std::erase_if(seen, [](const engine::Node* window) { return !window->IsActive(); });
    return seen;
  };
  using Windows = std::vector<engine::Node*>;
  // The menu already lies at the bottom, so its one view moves to the front and no second one is
  // made. Its first opening still counts, which is why Back puts it beneath stats again and does
  // not hide it.
  manager->Open<MenuWindow>(true);
  EXPECT_EQ(order(), (Windows{stats, menu}));
  manager->Back();
  EXPECT_EQ(order(), (Windows{menu, stats}));
  EXPECT_TRUE(dynamic_cast<StatsWindow*>(manager->GetTop())->IsSubscribed());
}

TEST_F(WindowsManagerTest, WindowsEndWithTheirScene) {
  world.BuildScene = [&](const std::string& name, engine::Node& root) {
    if (name != "Menu") return true;
    auto& own = engine::Node::Make("", &root).Add<WindowsManager>();
    own.Initialize({settings}, nullptr);
    own.Open<StatsWindow>();
    return true;
  };
  world.Load("Menu");
  Frame();
  // This Alert belongs to the fixture's manager and is still fading in during the next two frames,
  // so it writes nothing. The words at the end come from the StatsWindow of scene Menu, which an
  // additive load keeps and a plain load ends.
  manager->Open<Alert>();
  Diary::Take();
  world.Load("Board", engine::LoadMode::Additive);
  Frame();
  EXPECT_EQ(Diary::Take(), "");
  world.Load("Game");
  Frame();
  EXPECT_EQ(Diary::Take(), "Off Hidden Unload");
}

TEST_F(WindowsManagerTest, OnlyTheTopWindowIsTouched) {
  const engine::Vec2 middle{150, 300};
  const bool& isMultiTouch = engine::Input::Get().IsMultiTouchAllowed;
  manager->Open<StatsWindow>();
  Tap(middle);
  manager->Open<Alert>(true);
  // The Alert's On is missing because it is subscribed only after its fade, which the 45 frames
  // outlast. Until then neither window hears taps or keys.
  EXPECT_EQ(Diary::Take(), "Init en Shown On click Click Init Off Hidden en Shown");
  engine::Input::Get().Key("Return", true);
  EXPECT_EQ(Diary::Take(), "") << "the button beneath does not hear the keyboard";
  Tap(middle);
  EXPECT_EQ(Diary::Take(), "") << "the one above is still coming";
  Frames(45);
  Tap(middle);
  EXPECT_EQ(Diary::Take(), "On click Click");
  EXPECT_FALSE(isMultiTouch);

  // The window beneath is Shown and multi-touch returns at once, but On waits until the Alert has
  // faded out and unloaded.
  manager->Back();
  Tap(middle);
  EXPECT_EQ(Diary::Take(), "Shown Off") << "it is going";
  EXPECT_TRUE(isMultiTouch);
  Frames(45);
  Tap(middle);
  EXPECT_EQ(Diary::Take(), "Hidden Unload On click Click");
}

TEST_F(WindowsManagerTest, AWindowThatOpensWhileItIsGoingComesBack) {
  manager->Open<MenuWindow>();
  const engine::Ref<IWindowController> first = manager->Open<Alert>(true);
  Frames(15);
  manager->Back();
  // Three frames are too few for the fade, so the old Alert is still going when the new one opens.
  // Its late hiding and unloading must not touch the new one.
  Frames(3);
  manager->Open<Alert>(std::string("again"), true);
  Frames(30);
  const auto* second = dynamic_cast<Alert*>(manager->GetTop());
  ASSERT_TRUE(second);
  EXPECT_TRUE(second->IsSubscribed() && second->Owner().IsActive());
  EXPECT_FALSE(first) << "a one-off is made anew";
}

TEST_F(WindowsManagerTest, TheBackKeyKeepsWorkingWhereNothingChanges) {
  // OnEscape is set only when MenuWindow subscribes, so an off without a new on would show as an
  // empty handler. StatsWindow lies hidden beneath: with two windows Back(5) asks for too many and
  // changes nothing.
  manager->Open<StatsWindow>();
  manager->Open<MenuWindow>();
  const struct {
    const char* What;
    std::function<void()> Do;
  } changes[] = {
      {"closing a window that is not open", [&] { manager->Close<Alert>(); }},
      {"going back to one that is not open", [&] { manager->BackToSelectWindow<Alert>(); }},
      {"going back too far", [&] { manager->Back(5); }},
      {"closing one below", [&] { manager->Close<StatsWindow>(); }},
      {"a window that can't be opened",
       [&] {
         struct Unknown : StatsWindow {};
         EXPECT_THROW(manager->Open<Unknown>(), std::runtime_error);
       }},
      {"a catalogue that goes", [&] { manager->RemoveSceneSettings(UiSceneSettings()); }},
  };
  for (const auto& [what, change] : changes) {
    change();
    EXPECT_TRUE(manager->OnEscape) << what;
    EXPECT_TRUE(manager->GetTop()->IsSubscribed()) << what;
  }
  manager->Open<Alert>(true);
  EXPECT_FALSE(manager->OnEscape) << "the next window is still coming";
  manager->CloseAll();
  EXPECT_FALSE(manager->OnEscape);
}

TEST_F(WindowsManagerTest, FollowersHearOfWindows) {
  std::string heard;
  const auto listen = [&](auto& event, const std::string& sign) {
    event.Add(&world, [&heard, sign](IWindowController* window) {
      heard += sign + window->ScreenId() + " ";
    });
  };
  listen(manager->OpenWindow, "+");
  listen(manager->WindowClosed, "-");
  // The static event also tells which manager a window belongs to, and only this one counts: the
  // steps below hold five plus signs.
  int heardOfAll = 0;
  IWindowsManager::OpenWindowStatic.Add(
      &world, [&](IWindowController*, IWindowsManager* of) { heardOfAll += of == manager; });

  // A window that gives way is reported closed before the next is reported open. A pop-up leaves
  // the menu open, so there is no "-menu" and no second "+menu" on return. Opening the top window
  // again is reported even though its hooks stay silent.
  const struct {
    std::function<void()> Do;
    const char* Expected;
  } changes[] = {
      {[&] { manager->Open<MenuWindow>(); }, "+menu "},
      {[&] { manager->Open<StatsWindow>(); }, "-menu +stats "},
      {[&] { manager->Open<StatsWindow>(std::string("again")); }, "+stats "},
      {[&] { manager->Back(); }, "-stats +menu "},
      {[&] { manager->Open<StatsWindow>(true); }, "+stats "},
      {[&] { EXPECT_TRUE(manager->CloseTopmost()); }, "-stats "},
      {[&] { EXPECT_EQ(manager->Back(), nullptr); }, "-menu "},
      {[&] { EXPECT_EQ(manager->Back(), nullptr); }, ""},
  };
  for (const auto& [change, expected] : changes) {
    change();
    EXPECT_EQ(std::exchange(heard, {}), expected);
  }
  EXPECT_EQ(heardOfAll, 5);
}

TEST_F(WindowsManagerTest, WindowsTurnWithTheScreen) {
  Initialize({{Entry("MenuView", {}, Portrait), Entry("MenuView", {}, Landscape)},
              {Entry("StatsWindow")},
              {}});
  manager->Open<MenuWindow>();
  engine::Node* upright = manager->GetTop()->GetView();
  manager->Open<StatsWindow>(true);
  auto* popup = dynamic_cast<StatsWindow*>(manager->GetTop());
  Diary::Take();

  // The controller hears of the turn first and then gets its other view, which goes through hide
  // and show. There is no off or on because the menu is beneath a pop-up and not subscribed.
  Turn({1334, 750});
  EXPECT_EQ(Diary::Take(), "Landscape other-view hide hidden en show shown view-turned");
  EXPECT_EQ(popup->ActualWindowOrientation(), Landscape);
  EXPECT_EQ(manager->Owner().Children().back(), &popup->Owner()) << "what was on top stays there";
  // Still wider than high, so the orientation is the same and no window is told.
  Turn({1400, 750});
  EXPECT_EQ(Diary::Take(), "");

  manager->Back();
  engine::Node* wide = manager->GetTop()->GetView();
  EXPECT_TRUE(wide->IsActive() && !upright->IsActive());
  Diary::Take();
  Turn({750, 750});  // a square counts as portrait
  EXPECT_EQ(Diary::Take(),
            "Portrait other-view view-off off hide hidden en show shown on view-turned");
  EXPECT_EQ(manager->GetTop()->GetView(), upright) << "made once";

  // A hidden window makes up for it when it is shown.
  manager->Open<StatsWindow>();
  Turn({1334, 750});
  Diary::Take();
  manager->Back();
  EXPECT_EQ(manager->GetTop()->GetView(), wide);
  // Two menu views and one StatsWindow: neither turning nor reopening made another.
  EXPECT_EQ(manager->Owner().Children().size(), 3u);

  // One that is closed because of the turn stays closed.
  manager->CloseAll();
  // Closes the menu in the middle of the turn, after which neither of its views may be shown.
  manager->OrientationChanged.Add(&world, [&](LumoScreenOrientation) { manager->CloseAll(); });
  manager->Open<MenuWindow>();
  Turn({750, 1334});
  EXPECT_FALSE(wide->IsActive() || upright->IsActive());
}

TEST_F(WindowsManagerTest, LanguagesFromRightToLeftMirrorWindows) {
  IWindowController* menu = manager->Open<MenuWindow>();
  IWindowController* stats = manager->Open<StatsWindow>(true);
  // Mirroring is a horizontal scale of -1. The covered menu is still visible and changes at once,
  // while a hidden window keeps its old scale until it is shown.
  language.Change("ar");
  EXPECT_EQ(menu->GetView()->Scale().X, -1);
  EXPECT_EQ(stats->GetView()->Scale().X, -1);
  manager->Back();
  language.Change("en");
  EXPECT_EQ(menu->GetView()->Scale().X, 1);
  EXPECT_EQ(stats->GetView()->Scale().X, -1) << "hidden";
  manager->Open<StatsWindow>();
  EXPECT_EQ(stats->GetView()->Scale().X, 1);
}

TEST_F(WindowsManagerTest, TheSafeAreaIsAppliedOnceAndTurnsWithTheWindow) {
  const char* margins = "<node id='_safeArea'><Margins/></node>";
  Initialize({{Entry("MenuView", margins)}, {Entry("StatsWindow", margins)}, {}});
  manager->Open<MenuWindow>();
  EXPECT_EQ(Diary::Take(), "init en show apply shown on");
  manager->Open<StatsWindow>(true);
  EXPECT_EQ(Diary::Take(), "Init view-off off hidden apply en Shown On");
  Turn({1334, 750});
  // The covered menu turns too, so "rotate" comes twice, once for each window.
  EXPECT_EQ(Diary::Take(), "Landscape rotate view-turned rotate");
  manager->CloseAll();
  manager->Open<MenuWindow>();
  EXPECT_EQ(Diary::Take().find("apply"), std::string::npos);
}

TEST_F(WindowsManagerTest, AHiddenViewWithACanvasGroupStaysActive) {
  Initialize({{Entry("MenuView", "<CanvasGroup/>")}, {}, {}});
  // The reference stays good because closing does not unload this window. With a CanvasGroup,
  // hiding sets alpha to 0 and leaves the node active.
  const engine::Node& view = *manager->Open<MenuWindow>()->GetView();
  manager->Back();
  EXPECT_TRUE(view.IsActive());
  EXPECT_EQ(view.Get<engine::CanvasGroup>()->Alpha(), 0);
  manager->Open<MenuWindow>();
  EXPECT_EQ(view.Get<engine::CanvasGroup>()->Alpha(), 1);
}

TEST_F(WindowsManagerTest, ACatalogueTakesItsWindowsWithIt) {
  const auto downloaded = std::make_shared<UiSceneSettings>(
      DeviceTemplates{{}, {Entry("StatsWindow", "<node id='new'/>")}, {}}, DeviceTemplates{});
  Initialize({{Entry("MenuView")}, {}, {}});
  manager->AddUiSceneSettings(downloaded);
  manager->Open<MenuWindow>();
  manager->Open<StatsWindow>();
  Diary::Take();
  // StatsWindow had taken the menu's place, and removing its catalogue does not bring the menu
  // back. No window is on top, yet the menu still counts as opened.
  manager->RemoveSceneSettings(*downloaded);
  EXPECT_EQ(Diary::Take(), "Off Hidden Unload");
  EXPECT_EQ(manager->GetTop(), nullptr);
  EXPECT_TRUE(manager->IsOpened<MenuWindow>());
  EXPECT_THROW(manager->Open<StatsWindow>(), std::runtime_error);

  manager->AddUiSceneSettings(settings);  // is there already
  // There is no StatsWindow entry to replace until downloaded is added again. The replacement
  // lacks the node "new", which shows at the end which entry the window was made from.
  EXPECT_FALSE(manager->ReplaceViewController<StatsWindow>(Entry("StatsWindow"), false));
  manager->AddUiSceneSettings(downloaded);
  EXPECT_TRUE(manager->ReplaceViewController<StatsWindow>(Entry("StatsWindow"), false));
  EXPECT_FALSE(manager->Open<StatsWindow>()->GetView()->Find("new"));
}

TEST_F(WindowsManagerTest, TheNextWindowComesAlsoWhenTheCatalogueOfTheLastOneGoes) {
  const auto downloaded = std::make_shared<UiSceneSettings>(
      DeviceTemplates{{}, {Entry("StatsWindow", "<Fading/>")}, {}}, DeviceTemplates{});
  Initialize({{Entry("MenuView")}, {}, {}});
  manager->AddUiSceneSettings(downloaded);
  manager->Open<MenuWindow>();
  manager->Open<StatsWindow>();
  Frames(15);
  // The menu waits for this fade to end. Removing the catalogue takes the fading window away, so
  // the menu's coming must not depend on that fade running out.
  manager->Back();
  manager->RemoveSceneSettings(*downloaded);
  Frames(15);
  EXPECT_TRUE(manager->GetTop()->IsSubscribed());
  EXPECT_TRUE(manager->GetTop()->GetView()->IsActive());
}

}  // namespace

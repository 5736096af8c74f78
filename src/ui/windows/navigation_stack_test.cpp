#include "ui/windows/navigation_stack.h"

#include <gtest/gtest.h>

#include <random>

#include "engine/base/log.h"

namespace {

using namespace ui;

class Stage;

// A window that writes down what happens to it. On a slow stage its animations last until somebody ends
// them.
class Actor : public engine::Trackable, public IWindowController {
 public:
  static inline Stage* Place = nullptr;
  explicit Actor(char name, bool isOneOff = false) : Name(name), _isOneOff(isOneOff) {}

  void Show(bool playAnimation, Action onComplete) override {
    Say(playAnimation ? "show" : "show!");
    if (!_isShown) FinishAnimation();
    Change(true, playAnimation && !_isShown, std::move(onComplete));
  }
  void Hide(bool beforePopup, bool playAnimation, Action onComplete) override {
    Say(beforePopup ? "behind" : playAnimation ? "hide" : "hide!");
    if (!beforePopup) FinishAnimation();
    Change(beforePopup && _isShown, playAnimation && _isShown, std::move(onComplete));
  }
  void FinishAnimation() override {
    if (const Action pending = std::exchange(_pending, {})) pending();
  }
  void Subscribe() override {
    if (!std::exchange(_isSubscribed, true)) Say("on");
  }
  void Unsubscribe() override {
    if (std::exchange(_isSubscribed, false)) Say("off");
  }
  void Unload() override {
    if (!IsGone()) Say("end");
    Expire();
  }
  void Say(const std::string& what);
  bool IsBusy() const { return _pending && !IsGone(); }

  bool IsShown() const override { return _isShown; }
  bool IsSubscribed() const override { return _isSubscribed; }
  bool IsOneOff() const override { return _isOneOff; }
  LumoUiMultiTouch MultiTouch() const override { return {}; }
  bool IsStatusBar() const override { return false; }
  ui::StatusBarStyle StatusBar() const override { return {}; }
  SafeAreaBase* SafeArea() const override { return nullptr; }
  std::string ScreenId() const override { return {Name}; }
  engine::Node* GetView() const override { return nullptr; }
  const std::type_info& ViewType() const override { return typeid(*this); }
  void Init(IWindowsManager&, AbstractWindowView*, ILocalizationListener*) override {}

  const char Name;

 private:
  void Change(bool isShown, bool lasts, Action onComplete);

  bool _isOneOff;
  bool _isShown = false;
  bool _isSubscribed = false;
  Action _pending;
};

struct A : Actor { A() : Actor('A') {} };
struct B : Actor { B() : Actor('B') {} };
struct C : Actor { C() : Actor('C') {} };
struct D : Actor { D() : Actor('D') {} };
struct Once : Actor, IOpen<int> {
  Once() : Actor('O', true) {}
  void Open(int value) override { Say("gets " + std::to_string(value)); }
};

// A stack with its windows, and the diary of them all.
class Stage : public IControllersFactory {
 public:
  Stage() {
    Actor::Place = this;
    Stack.WindowClosed = [this](IWindowController* window) {
      static_cast<Actor*>(window)->Say("closed");
      if (AtClose) std::exchange(AtClose, {})();
    };
  }

  IWindowController* GetController(const WindowType& type) override {
    for (const auto& window : Windows)
      if (typeid(*window) == type.Id && !window->IsGone()) return window.get();
    Windows.push_back(std::static_pointer_cast<Actor>(type.Make()));
    return Windows.back().get();
  }
  void UnloadController(IWindowController* controller) override { controller->Unload(); }

  // Shorter names for the stories
  template <class Window>
  void Push(WindowTransition transition = {}) {
    Stack.Push(WindowTypeOf<Window>(), false, std::move(transition));
  }
  template <class Window>
  void Popup(WindowTransition transition = {}) {
    Stack.Push(WindowTypeOf<Window>(), true, std::move(transition));
  }
  template <class Window>
  void Close(bool withOpenPrevious = true) {
    EXPECT_TRUE(Stack.Close(WindowTypeOf<Window>(), withOpenPrevious));
  }
  template <class Window>
  void BackTo() { Stack.BackToSelectedWindow(WindowTypeOf<Window>(), {}); }
  void Back(WindowTransition transition = {}) { Stack.Pop(std::move(transition), true); }
  template <class... Opened>
  void OpenAll() {
    (Push<Opened>(), ...);
    Diary.clear();
  }
  // Lets all animations run out.
  void Settle() {
    const auto isBusy = [](const auto& window) { return window->IsBusy(); };
    for (;;) {
      const auto busy = std::ranges::find_if(Windows, isBusy);
      if (busy != Windows.end()) (*busy)->FinishAnimation();
      else if (const Action swapped = std::exchange(Swapping, {})) swapped();
      else return;
    }
  }

  std::vector<std::shared_ptr<Actor>> Windows;  // also those that have ended
  std::string Diary;
  bool IsSlow = false;
  Action Swapping;  // what follows a slow transition
  Action AtClose;
  NavigationStack Stack{*this};
};

struct Swap : IWindowTransition {
  void Transition(engine::Node*, engine::Node*, Action onComplete) override {
    Actor::Place->Diary += ", swap";
    if (Actor::Place->IsSlow) Actor::Place->Swapping = std::move(onComplete);
    else onComplete();
  }
};
const auto swap = std::make_shared<Swap>();

void Actor::Say(const std::string& what) {
  Place->Diary += (Place->Diary.empty() ? "" : ", ") + (Name + (" " + what));
}

void Actor::Change(bool isShown, bool lasts, Action onComplete) {
  _isShown = isShown;
  if (lasts && Place->IsSlow) _pending = std::move(onComplete);
  else if (onComplete) onComplete();
}

struct Story {
  const char* Title;
  std::function<void(Stage&)> Play;
  const char* Diary;
};

const Story stories[] = {
    // Opening
    {"the first window",
     [](Stage& stage) { stage.Push<A>(); }, "A show, A on"},
    {"the first window does not take part in a transition",
     [](Stage& stage) { stage.Push<A>(swap); }, "A show!, A on"},
    {"a window in place of another",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Push<B>(); },
     "A off, A hide, A closed, B show, B on"},
    {"a window in place of another, with a transition",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Push<B>(swap); },
     "A off, B show!, swap, A hide!, A closed, B on"},
    {"a pop-up leaves the window beneath as it is",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Popup<B>(); },
     "A off, A behind, B show, B on"},
    {"a pop-up with a transition",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Popup<B>(swap); },
     "A off, B show!, swap, A behind, B on"},
    {"a window over a pop-up leaves what was under it",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Popup<B>(); stage.Diary.clear(); stage.Push<C>(); },
     "B off, B hide, B closed, C show, C on"},
    {"a window over itself",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Push<A>(swap); },
     "A off, A hide, A closed, A show, A on"},

    // Going back
    {"back from a window",
     [](Stage& stage) { stage.OpenAll<A, B>(); stage.Back(); },
     "B off, B hide, B closed, A show, A on"},
    {"back with a transition",
     [](Stage& stage) { stage.OpenAll<A, B>(); stage.Back(swap); },
     "B off, A show!, swap, B hide!, B closed, A on"},
    {"back from a pop-up",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Popup<B>(); stage.Diary.clear(); stage.Back(); },
     "A show!, B off, B hide, B closed, A on"},
    {"back from the last window",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Back(); }, "A off, A hide, A closed"},
    {"back over two windows",
     [](Stage& stage) { stage.OpenAll<A, B, C, D>(); stage.Stack.Pop(2, {}); },
     "C hide!, C closed, D off, D hide, D closed, B show, B on"},
    {"the lowest window stays, however far back it goes",
     [](Stage& stage) { stage.OpenAll<A, B, C>(); stage.Stack.Pop(3, {}); },
     "B hide!, B closed, C off, C hide, C closed, A show, A on"},
    {"back over more windows than there are",
     [](Stage& stage) { stage.OpenAll<A, B>(); stage.Stack.Pop(3, {}); }, ""},
    {"back to a window by its type",
     [](Stage& stage) { stage.OpenAll<A, B, C>(); stage.BackTo<A>(); },
     "B hide!, B closed, C off, C hide, C closed, A show, A on"},
    {"back to the window that is on top",
     [](Stage& stage) { stage.OpenAll<A, B>(); stage.BackTo<B>(); },
     "B off, B hide, B closed, B show, B on"},
    {"back to a window that is not open",
     [](Stage& stage) { stage.OpenAll<A, B>(); stage.BackTo<C>(); }, ""},
    {"a second back has to wait for the first",
     [](Stage& stage) {
       stage.OpenAll<A, B, C>();
       stage.IsSlow = true;
       stage.Back();
       stage.Back();
     },
     "C off, C hide, C closed, B show, B on"},

    // Closing
    {"a window below the top",
     [](Stage& stage) { stage.OpenAll<A>(); stage.Popup<B>(); stage.Diary.clear(); stage.Close<A>(); },
     "A hide, A closed"},
    {"all of them",
     [](Stage& stage) { stage.OpenAll<A, B, A>(); stage.Stack.CloseAll(); },
     "A off, A hide!, A closed, B hide!, B closed"},
    {"without opening the one before, nothing is on top",
     [](Stage& stage) {
       stage.OpenAll<A, B, C>();
       stage.Close<C>(false);
       stage.Back();
       stage.Close<B>();
       stage.Stack.CloseAll();
     },
     "C off, C hide, C closed, B hide, B closed, A hide!, A closed"},

    // Windows that end when they are closed
    {"a one-off is another one next time",
     [](Stage& stage) {
       stage.OpenAll<Once>();
       stage.Push<A>();
       stage.Back();
     },
     "O off, O hide, O closed, O end, A show, A on, A off, A hide, A closed, O show, O on"},
    {"a one-off that opens again while it is still closing",
     [](Stage& stage) {
       stage.OpenAll<A>();
       stage.Popup<Once>();
       stage.Diary.clear();
       stage.IsSlow = true;
       stage.Back();
       stage.Stack.Push(WindowTypeOf<Once>(), [](IWindowController& window) {
         dynamic_cast<IOpen<int>&>(window).Open(7);
         return true;
       }, true, {});
     },
     "A show!, O off, O hide, O closed, O end, A on, O gets 7, A off, A behind, O show, O on"},

    // Changes that meet
    {"a window that is covered before it has come takes no input",
     [](Stage& stage) { stage.IsSlow = true; stage.Push<A>(); stage.Popup<B>(); },
     "A show, A behind, B show, B on"},
    {"everything is closed while one goes",
     [](Stage& stage) {
       stage.OpenAll<A>();
       stage.IsSlow = true;
       stage.Push<B>();
       stage.Stack.CloseAll();
     },
     "A off, A hide, B hide!, B closed, A closed, A hide!, A closed"},
    {"a pop-up over itself stays when it goes back to itself",
     [](Stage& stage) {
       stage.OpenAll<A>();
       stage.Popup<B>();
       stage.Popup<B>();
       stage.Diary.clear();
       stage.Back();
       stage.Back();
     },
     "B show!, A show!, B off, B hide, B closed, A on"},
    {"another change first ends a transition",
     [](Stage& stage) {
       stage.OpenAll<A>();
       stage.IsSlow = true;
       stage.Push<B>(swap);
       stage.Popup<A>();
     },
     "A off, B show!, swap, A hide!, A closed, B on, B off, B behind, A show, A on"},
    {"a window opened by whoever hears of the closing",
     [](Stage& stage) {
       stage.OpenAll<A>();
       stage.Popup<B>();
       stage.Diary.clear();
       stage.AtClose = [&] { stage.Popup<C>(); };
       stage.Back();
     },
     "A show!, B off, B hide, B closed, A behind, C show, C on"},

    // Windows whose template goes
    {"a window that ends is out of the stack",
     [](Stage& stage) {
       stage.OpenAll<A, B>();
       stage.Close<B>(false);
       stage.Stack.Unload(stage.Windows[0].get());
       stage.Push<C>();
       stage.Back();
     },
     "B off, B hide, B closed, A hide!, A end, A closed, C show, C on, C off, C hide, C closed"},
    {"the next window comes though the one before it ends on its way out",
     [](Stage& stage) {
       stage.OpenAll<A>();
       stage.IsSlow = true;
       stage.Push<B>();
       stage.Stack.Unload(stage.Windows[0].get());
     },
     "A off, A hide, A closed, B show, A hide!, A end, A closed, B on"},
    {"all end, the top one first",
     [](Stage& stage) { stage.OpenAll<A, B, C>(); stage.Stack.Unload(); },
     "C off, C hide!, C end, C closed, A hide!, A end, A closed, B hide!, B end, B closed"},
};

// When everything has come to rest, the window on top is shown and takes input, and no other does.
void ExpectOnlyTheTopTakesInput(Stage& stage, const std::string& where) {
  const auto* top = static_cast<Actor*>(stage.Stack.GetTop());
  for (const auto& window : stage.Windows)
    EXPECT_EQ(window->IsSubscribed() && !window->IsGone(), window.get() == top) << where;
  EXPECT_TRUE(!top || top->IsShown()) << where;
}

TEST(NavigationStackTest, WindowsChangeInTheirOrder) {
  for (const Story& story : stories) {
    Stage stage;
    story.Play(stage);
    stage.Settle();
    EXPECT_EQ(stage.Diary, story.Diary) << story.Title;
    ExpectOnlyTheTopTakesInput(stage, story.Title);
  }
}

TEST(NavigationStackTest, WhateverChangesMeetOneWindowHasTheInput) {
  using Step = void (*)(Stage&);
  const Step steps[] = {
      [](Stage& stage) { stage.Push<A>(); },
      [](Stage& stage) { stage.Push<B>(); },
      [](Stage& stage) { stage.Push<Once>(swap); },
      [](Stage& stage) { stage.Push<C>(swap); },
      [](Stage& stage) { stage.Popup<C>(); },
      [](Stage& stage) { stage.Popup<Once>(); },
      [](Stage& stage) { stage.Popup<D>(swap); },
      [](Stage& stage) { stage.Back(); },
      [](Stage& stage) { stage.Back(swap); },
      [](Stage& stage) { stage.Stack.Pop(2, {}); },
      [](Stage& stage) { stage.Stack.Pop(2, swap); },
      [](Stage& stage) { stage.BackTo<A>(); },
      [](Stage& stage) { stage.Stack.Close(WindowTypeOf<C>(), true); },
      [](Stage& stage) { stage.Stack.Close(WindowTypeOf<Once>(), false); },
      [](Stage& stage) { stage.Stack.CloseAll(); },
      [](Stage& stage) { stage.Stack.Unload(stage.GetController(WindowTypeOf<B>())); },
      [](Stage& stage) { stage.Settle(); },
      [](Stage& stage) { stage.Settle(); },
  };
  testing::internal::CaptureStderr();  // many of the steps make no sense, and say so
  std::mt19937 random(1);
  for (int run = 0; run < 2000; ++run) {
    Stage stage;
    stage.IsSlow = true;
    std::string way;
    for (int i = 0; i < 12; ++i) {
      const std::size_t step = random() % std::size(steps);
      way += " " + std::to_string(step);
      steps[step](stage);
    }
    stage.Settle();
    ExpectOnlyTheTopTakesInput(stage, way);
    const IWindowController* top = stage.Stack.GetTop();
    stage.Diary.clear();
    stage.Back();
    EXPECT_EQ(stage.Diary.empty(), !top) << "back works again;" << way;
    if (HasFailure()) break;
  }
  testing::internal::GetCapturedStderr();
}

TEST(NavigationStackTest, AValueGoesToTheWindowThatOpens) {
  Stage stage;
  const auto give = [](IWindowController& window) {
    auto* taker = dynamic_cast<IOpen<int>*>(&window);
    if (taker) taker->Open(5);
    return taker != nullptr;
  };
  IWindowController* window = stage.Stack.Push(WindowTypeOf<Once>(), give, false, {});
  EXPECT_EQ(stage.Stack.Push(WindowTypeOf<Once>(), give, true, {}), window);
  EXPECT_THROW(stage.Stack.Push(WindowTypeOf<A>(), give, false, {}), std::invalid_argument);
  EXPECT_EQ(stage.Diary, "O gets 5, O show, O on") << "none for the one on top, nothing for others";
  EXPECT_EQ(stage.Stack.GetTop(), window);
}

}  // namespace

/*
 * Plays short stories of words on a NavigationStack and checks the order in which its windows are
 * shown, hidden, closed and given input. Stage is the factory that the stack gets its windows
 * from, and it turns each word into a call on the stack. The windows are Actors, which write to
 * the one diary of the stage that was made last. On a slow stage they hold back their completions
 * until a later call or Rest() lets them go, so changes can meet halfway. A table compares whole
 * diaries, a random test checks only the state at rest, and the last test covers a window that
 * throws while it gets its value.
 */
#include "ui/windows/navigation_stack.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <random>
#include <sstream>

namespace {

using namespace ui;

class Stage;

// A window that writes down what happens to it. On a slow stage its animations last until somebody
// ends them.
class Actor : public engine::Trackable, public IWindowController, public IOpen<int> {
 public:
  // Static because windows are made from their type alone, without arguments, and so can't be
  // handed a stage. The Stage constructor sets it, so a new stage takes over the diary from the
  // one before.
  static inline Stage* Place = nullptr;
  explicit Actor(char name) : Name(name) {}

  void Open(int value) override { Say("gets " + std::to_string(value)); }
  // The exclamation mark in the diary stands for a call without animation.
  void Show(bool playAnimation, Action onComplete) override {
    Say(playAnimation ? "show" : "show!");
    // A window that isn't shown may still have the end of its hiding pending. That runs first, so
    // its closing is written before it comes back. A window already shown keeps what is pending,
    // and the new completion runs at once.
    if (!_isShown) FinishAnimation();
    Change(true, playAnimation && !_isShown, std::move(onComplete));
  }
  void Hide(bool beforePopup, bool playAnimation, Action onComplete) override {
    // Behind a pop-up the diary says so whether or not an animation was asked for.
    Say(beforePopup ? "behind" : playAnimation ? "hide" : "hide!");
    if (!beforePopup) FinishAnimation();
    // Behind a pop-up a shown window stays shown, but a hidden one doesn't become visible by it.
    // Hiding a window that isn't shown completes at once, even on a slow stage.
    Change(beforePopup && _isShown, playAnimation && _isShown, std::move(onComplete));
  }
  void FinishAnimation() override {
    // The action is taken out before it runs, so it runs once even if it leads back here, and
    // whatever it makes pending is kept.
    if (const Action pending = std::exchange(_pending, {})) pending();
  }
  void Subscribe() override {
    // Only a real change is written, so the diary doesn't tell when the stack subscribes a window
    // twice.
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

  // What an ended window still has pending doesn't count, so Rest() leaves it alone.
  bool IsBusy() const { return _pending && !IsGone(); }
  bool IsShown() const override { return _isShown; }
  bool IsSubscribed() const override { return _isSubscribed; }
  bool IsOneOff() const override { return Name == 'O'; }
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

  bool _isShown = false;
  bool _isSubscribed = false;
  Action _pending;
};

// Each letter gives a class of its own, because the stack and GetController() tell windows apart
// by type and not by name.
template <char Letter>
struct Called : Actor {
  Called() : Actor(Letter) {}
};

const WindowType& TypeOf(char name) {
  switch (name) {
    case 'A':
      return WindowTypeOf<Called<'A'>>();
    case 'B':
      return WindowTypeOf<Called<'B'>>();
    case 'C':
      return WindowTypeOf<Called<'C'>>();
    case 'D':
      return WindowTypeOf<Called<'D'>>();
    // Every letter but A to D ends up here, so a mistyped one in a story opens the one-off.
    default:
      return WindowTypeOf<Called<'O'>>();  // the one-off
  }
}

// A stack with its windows, and the diary of them all.
class Stage : public IControllersFactory {
 public:
  Stage() {
    Actor::Place = this;
    Stack.WindowClosed = [this](IWindowController* window) {
      // The cast holds because GetController() makes nothing but Actors.
      static_cast<Actor*>(window)->Say("closed");
      // The word is taken out before it is done, so it is done for one closing only, even when it
      // closes another window itself. Usually it is empty, and Do() ignores that.
      Do(std::exchange(WhenClosed, {}));
    };
  }

  IWindowController* GetController(const WindowType& type) override {
    // Ended windows are passed over, so after a one-off has ended the next request makes another
    // Actor with the same letter. The old one stays in the list.
    for (const auto& window : Windows)
      if (typeid(*window) == type.Id && !window->IsGone()) return window.get();
    Windows.push_back(std::static_pointer_cast<Actor>(type.Make()));
    return Windows.back().get();
  }
  void UnloadController(IWindowController* controller) override { controller->Unload(); }

  // Plays a story, word by word:
  //
  //   A  +A  ~A  A=7    opens A; as a pop-up; with a transition; with a value
  //   back  ~back       goes back; with a transition
  //   back:2  to:A      goes back over two; to A
  //   close:A  drop:A   closes A; without opening the one before
  //   end:A  end        ends A for good; all of them
  //   slow  rest  rest:A  from now on animations last; lets them run out; only those of A
  //   told:WORD         does that when the next window is closed
  //   |                 now it begins: forgets the diary
  void Play(const std::string& story) {
    // Nothing rests between the words. On a slow stage the next word therefore meets whatever the
    // last one left running.
    std::istringstream words(story);
    for (std::string word; words >> word;) Do(word);
  }

  void Do(std::string word) {
    if (word.empty()) return;
    // Answers whether the word begins with the prefix and, if so, cuts it off. The longer words
    // must be tried first: "rest:A" would otherwise be taken for "rest", and "back:2" for "back".
    const auto take = [&word](std::string_view prefix) {
      const bool has = word.starts_with(prefix);
      if (has) word.erase(0, prefix.size());
      return has;
    };
    if (take("|")) return Diary.clear();
    if (take("slow")) return void(IsSlow = true);
    if (take("rest:"))
      return static_cast<Actor*>(GetController(TypeOf(word[0])))->FinishAnimation();
    if (take("rest")) return Rest();
    if (take("told:")) return void(WhenClosed = word);
    if (take("close-all")) return Stack.CloseAll();
    if (take("close:")) return void(Stack.Close(TypeOf(word[0]), true));
    if (take("drop:")) return void(Stack.Close(TypeOf(word[0]), false));
    // GetController() makes the window when there is none alive, so this may end one that was
    // never in the stack.
    if (take("end:")) return Stack.Unload(GetController(TypeOf(word[0])));
    if (take("end")) return Stack.Unload();

    // The marks are cut off in a fixed order, "~" before "+". Thus "~+B" becomes "+B" and then
    // "B", a pop-up with a transition.
    const WindowTransition transition = take("~") ? Swap : nullptr;
    if (take("back:")) return void(Stack.Pop(word[0] - '0', transition));
    if (take("back")) return void(Stack.Pop(transition, true));
    if (take("to:")) return void(Stack.BackToSelectedWindow(TypeOf(word[0]), transition));
    const bool isPopup = take("+");
    // One letter left means no value. From "B=7" the type comes from the first character and the
    // value 7 from the third, so values and counts have a single digit.
    if (word.size() == 1) return void(Stack.Push(TypeOf(word[0]), isPopup, transition));
    const auto give = [&](IWindowController& window) {
      dynamic_cast<IOpen<int>&>(window).Open(word[2] - '0');
    };
    Stack.Push(TypeOf(word[0]), give, isPopup, transition);
  }

  void Rest() {
    for (;;) {
      // The search starts afresh each time, since finishing one animation can start others or add
      // to the list, which would make an old iterator invalid.
      const auto busy = std::ranges::find_if(Windows, &Actor::IsBusy);
      if (busy != Windows.end()) {
        (*busy)->FinishAnimation();
      } else if (const Action swapped = std::exchange(Swapping, {})) {
        // Reached only when no window is busy. What follows may set windows moving again, so the
        // loop goes on until both are used up.
        swapped();
      } else {
        return;
      }
    }
  }

  // When everything has come to rest, the window on top is shown and takes input, and no other.
  bool IsInOrder() const {
    // With nothing on top, no living window may have input. An ended window never counts as having
    // input, so finding one on top fails the check.
    const IWindowController* top = Stack.GetTop();
    return (!top || top->IsShown()) && std::ranges::all_of(Windows, [top](const auto& window) {
             return (window->IsSubscribed() && !window->IsGone()) == (window.get() == top);
           });
  }

  std::vector<std::shared_ptr<Actor>> Windows;  // also those that have ended
  std::string Diary;
  std::string WhenClosed;
  bool IsSlow = false;
  Action Swapping;  // what follows a slow transition
  WindowTransition Swap;
  // Declared last and so destroyed first, while the windows and the diary still exist.
  NavigationStack Stack{*this};
};

struct SwapTransition : IWindowTransition {
  void Transition(engine::Node*, engine::Node*, Action onComplete) override {
    Actor::Place->Diary += ", swap";
    Actor::Place->Swapping = std::move(onComplete);
    // Emptied before the call, so a swap that begins in there isn't wiped out, and Rest() doesn't
    // run this one again.
    if (!Actor::Place->IsSlow) std::exchange(Actor::Place->Swapping, {})();
  }
};

void Actor::Say(const std::string& what) {
  std::string& diary = Place->Diary;
  if (!diary.empty()) diary += ", ";
  diary.append(1, Name).append(" ").append(what);
}

void Actor::Change(bool isShown, bool lasts, Action onComplete) {
  // The state changes at once, before a slow animation ends: a window on its way out already
  // counts as not shown. Only the completion waits.
  _isShown = isShown;
  if (lasts && Place->IsSlow) {
    _pending = std::move(onComplete);
  } else if (onComplete) {
    onComplete();
  }
}

// The diary must match to the letter, from the last "|" to the end of Rest(). An empty one demands
// that nothing happens: in "A | A=7" the window on top doesn't even get the 7.
struct Story {
  const char* Title;
  const char* Words;
  const char* Diary;
};

const Story stories[] = {
    // Opening
    {"the first window", "A", "A show, A on"},
    {"the first window has nothing to change with", "~A", "A show!, A on"},
    {"a window in place of another", "A | B", "A off, A hide, A closed, B show, B on"},
    {"with a transition", "A | ~B", "A off, B show!, swap, A hide!, A closed, B on"},
    {"a pop-up leaves the window beneath as it is", "A | +B", "A off, A behind, B show, B on"},
    {"a pop-up with a transition", "A | ~+B", "A off, B show!, swap, A behind, B on"},
    {"over a pop-up; what was under it stays", "A +B | C", "B off, B hide, B closed, C show, C on"},
    {"a window over itself", "A | ~A", "A off, A hide, A closed, A show, A on"},
    {"with a value", "A | B=7", "B gets 7, A off, A hide, A closed, B show, B on"},
    {"with a value for the window on top", "A | A=7", ""},

    // Going back
    {"from a window", "A B | back", "B off, B hide, B closed, A show, A on"},
    {"with a transition", "A B | ~back", "B off, A show!, swap, B hide!, B closed, A on"},
    {"from a pop-up", "A +B | back", "A show!, B off, B hide, B closed, A on"},
    {"from the last window", "A | back", "A off, A hide, A closed"},
    {"over two windows", "A B C D | back:2",
     "C hide!, C closed, D off, D hide, D closed, B show, B on"},
    {"the lowest window stays, however far it goes", "A B C | back:3",
     "B hide!, B closed, C off, C hide, C closed, A show, A on"},
    {"over more windows than there are", "A B | back:3", ""},
    {"to a window", "A B C | to:A", "B hide!, B closed, C off, C hide, C closed, A show, A on"},
    {"to the window on top", "A B | to:B", "B off, B hide, B closed, B show, B on"},
    {"to a window that is not open", "A B | to:C", ""},
    {"twice at once", "A B C slow | back back", "C off, C hide, C closed, B show, B on"},

    // Closing
    {"a window below the top", "A +B | close:A", "A hide, A closed"},
    {"all of them", "A B A | close-all", "A off, A hide!, A closed, B hide!, B closed"},
    {"without opening the one before, nothing is on top", "A B C | drop:C back close:B close-all",
     "C off, C hide, C closed, B hide, B closed, A hide!, A closed"},

    // Windows that end when they are closed
    {"a one-off is another one next time", "O A | back", "A off, A hide, A closed, O show, O on"},
    {"it opens again while it is still closing", "A +O slow | back +O=7",
     "A show!, O off, O hide, O closed, O end, A on, O gets 7, A off, A behind, O show, O on"},

    // Changes that meet
    {"a window that is covered before it has come takes no input", "slow A +B",
     "A show, A behind, B show, B on"},
    {"nor does the one that covers it, before it has come", "slow A +B rest:A back |", "B on"},
    {"everything is closed while one goes", "A slow | B close-all",
     "A off, A hide, B hide!, B closed, A closed, A hide!, A closed"},
    {"a pop-up over itself stays when it goes back to itself", "A +B +B | back back",
     "B show!, A show!, B off, B hide, B closed, A on"},
    {"another change first ends a transition", "A slow | ~B +A",
     "A off, B show!, swap, A hide!, A closed, B on, B off, B behind, A show, A on"},
    {"going back waits, however many changes are on their way",
     "slow A rest A rest to:A +O=7 B A ~back:2 | back", "A hide!, A closed, O on"},
    {"a pop-up waits for the window that it lies over", "A slow | B +C",
     "A off, A hide, A closed, B show, B behind, C show, C on"},
    {"a pop-up that also lies below stays when it goes", "A +B +A | back",
     "B show!, A off, A behind, B on"},
    {"what lay below comes back, though it has gone from the top", "A +B A | back",
     "A off, A hide, A closed, A show!, B show, B on"},
    {"who hears of a closing opens another window", "A +B | told:+C back",
     "A show!, B off, B hide, B closed, A behind, C show, C on"},

    {"who hears of a closing opens the same window", "A +O | told:+O back",
     "A show!, O off, O hide, O closed, A behind, O show, O on"},

    // Windows that end for good
    {"such a window is out of the stack", "A B drop:B | end:A C back",
     "A hide!, A end, A closed, C show, C on, C off, C hide, C closed"},
    {"the next one comes though the one before ends on its way out", "A slow | B end:A",
     "A off, A hide, A closed, B show, A hide!, A end, A closed, B on"},
    {"all of them, the top one first", "A B C | end",
     "C off, C hide!, C end, C closed, A hide!, A end, A closed, B hide!, B end, B closed"},
};

TEST(NavigationStackTest, WindowsChangeInTheirOrder) {
  testing::internal::CaptureStderr();
  for (const Story& story : stories) {
    Stage stage;
    stage.Swap = std::make_shared<SwapTransition>();
    stage.Play(story.Words);
    // Completions still held back are written now, so the expected diaries include them.
    stage.Rest();
    EXPECT_EQ(stage.Diary, story.Diary) << story.Title;
    EXPECT_TRUE(stage.IsInOrder()) << story.Title;
  }
  // The log of all stories is searched as a whole. The count message fits "A B | back:3": two
  // windows in the list, three asked for.
  const std::string log = testing::internal::GetCapturedStderr();
  for (const char* line :
       {"[NavigationStack] Pop with count error : count in list : 2, count : 3\n",
        "Attempt to return to the top window\n", "No window in navigation stack\n"})
    EXPECT_NE(log.find(line), log.npos) << line;
}

TEST(NavigationStackTest, WhateverChangesMeetOneWindowHasTheInput) {
  // "rest" is listed twice, so it is drawn about twice as often as any other word.
  const char* words[] = {"A",      "B",         "~C",    "~O",     "+C",      "+O",   "~+D",
                         "+O=7",   "back",      "~back", "back:2", "~back:2", "to:A", "close:C",
                         "drop:O", "close-all", "end:B", "rest",   "rest"};
  testing::internal::CaptureStderr();  // many stories make no sense, and the stack says so
  // The fixed seed and the plain remainder give the same stories on every run, so a failure can be
  // repeated.
  std::mt19937 random(1);
  for (int run = 0; run < 2000 && !HasFailure(); ++run) {
    Stage stage;
    stage.Swap = std::make_shared<SwapTransition>();
    std::string story = "slow";
    for (int i = 0; i < 12; ++i) story.append(" ").append(words[random() % std::size(words)]);
    stage.Play(story);
    stage.Rest();
    EXPECT_TRUE(stage.IsInOrder()) << story;

    const IWindowController* top = stage.Stack.GetTop();
    // Going back is refused while a change is running. An empty diary despite a window on top
    // would thus reveal a change that never finished.
    stage.Play("| back");
    EXPECT_EQ(stage.Diary.empty(), !top) << "going back must work after " << story;
  }
  testing::internal::GetCapturedStderr();
}

TEST(NavigationStackTest, AWindowThatFailsToOpenIsMadeAnewNextTime) {
  Stage stage;
  stage.Play("A B |");
  const auto fail = [](IWindowController&) { throw std::runtime_error("damaged"); };
  // C is not open, so it is made for this call and ended when the value fails. A lies open beneath
  // B and must survive the same failure.
  for (const char type : {'C', 'A'})
    EXPECT_THROW(stage.Stack.Push(TypeOf(type), fail, false, {}), std::runtime_error);
  EXPECT_EQ(stage.Diary, "C end") << "but one that is open below stays as it is";
  EXPECT_TRUE(stage.IsInOrder());
}

}  // namespace

#pragma once
#include <memory>
#include <vector>

#include "ui/windows/window_type.h"

namespace ui {

// Where the stack gets windows from: one for each type, made when it is first needed.
class IControllersFactory {
 public:
  virtual ~IControllersFactory() = default;
  // Null when there can be none.
  virtual IWindowController* GetController(const WindowType& type) = 0;
  // Ends the window and forgets it.
  virtual void UnloadController(IWindowController* controller) = 0;
};

// The windows that are open in one place, the lowest first, and the only code that changes which of
// them is on top. A change goes like this, with animations in between:
//
//   the old top stops taking input, is hidden, and is reported closed;
//   the new top is shown, and takes input.
//
// A pop-up leaves the window beneath it drawn. A window may be in the stack more than once.
class NavigationStack : public engine::Trackable {
 public:
  explicit NavigationStack(IControllersFactory& controllersFactory)
      : _controllersFactory(controllersFactory) {}

  // Hears of every window that has left the screen, also when another one only covers it.
  std::function<void(IWindowController*)> WindowClosed;

  // The window on top, or null. There may be windows below none: closing the top without opening
  // the one before leaves them behind.
  IWindowController* GetTop() const { return _top ? _top->Controller.Get() : nullptr; }
  bool IsTopPopup() const { return _top && _top->IsPopup; }
  bool IsOpened(const WindowType& type) const { return FindOpened(type) != nullptr; }

  // Puts a window on top: the one that is open already, if there is one of this type. Answers it.
  IWindowController* Push(const WindowType& type, bool isPopup, WindowTransition transition);
  // The same with a value, which `handOver` gives to the window. When that fails, nothing changes.
  // The window on top stays as it is and gets none.
  using HandOver = std::function<void(IWindowController&)>;
  IWindowController* Push(const WindowType& type, const HandOver& handOver, bool isPopup,
                          WindowTransition transition);

  // Back to the window before, unless a change is still running. Answers the new top.
  IWindowController* Pop(WindowTransition transition, bool withOpenPrevious);
  // Back over several windows at once. The lowest one never closes.
  IWindowController* Pop(int count, WindowTransition transition);
  // Back to the nearest window of a type.
  IWindowController* BackToSelectedWindow(const WindowType& type, WindowTransition transition);

  // Closes the nearest window of a type, wherever it is. False when there is none.
  bool Close(const WindowType& type, bool withOpenPrevious);
  void CloseAll();

  // Takes a window out everywhere and ends it; or all of them.
  void Unload(IWindowController* controller);
  void Unload();

 private:
  struct NavigationObject {
    engine::Ref<IWindowController> Controller;  // empty once it has ended; made anew when needed
    const WindowType& ControllerType;
    bool IsPopup;
  };
  using Entry = std::shared_ptr<NavigationObject>;
  struct RunningTransition {
    WindowTransition Transition;
    Action End;  // what is left to do then
  };

  static bool IsOfType(const NavigationObject& entry, const WindowType& type);
  Entry FindOpened(const WindowType& type) const;
  Entry MakeEntry(const WindowType& type, bool isPopup);
  IWindowController* GetCurrentOrNew(NavigationObject& entry);
  static void FinishHiding(const NavigationObject& entry);
  std::vector<Entry> Ground() const;
  void ShowGround();
  static void MoveToFront(const NavigationObject& entry);

  // The ways from one top to another
  IWindowController* PushEntry(const Entry& entry, const WindowTransition& transition);
  IWindowController* GoBackTo(Entry target, const WindowTransition& transition);
  void Replace(const Entry& old, const WindowTransition& transition);
  void Transit(const Entry& old, const WindowTransition& transition, bool keepsOld);
  void FinishTransition();
  void FinishFor(bool isPopup);

  // Their steps
  void ShowTop(bool playAnimation);
  void Leave(const Entry& entry, bool playAnimation, const Action& done = {});
  void OnWindowClosed(NavigationObject& entry);
  int BeginChange(const Entry& top);
  void EndChange(int change);
  void SubscribeTop(int change);
  void UnloadNow(engine::Ref<IWindowController> window);
  Action Later(Action step);

  IControllersFactory& _controllersFactory;
  std::vector<Entry> _list;
  Entry _top;                  // the last of the list, or none
  int _change = 0;             // counts changes of top
  bool _isTransition = false;  // the latest one is still running
  std::shared_ptr<RunningTransition> _running;
  Entry _leaving;  // made way for the top, and may still be on its way out
};

}  // namespace ui

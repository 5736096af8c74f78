#include "ui/windows/navigation_stack.h"

#include <algorithm>
#include <ranges>
#include <stdexcept>

#include "engine/base/log.h"
#include "engine/base/type_info.h"

namespace ui {

// Finding windows -------------------------------------------------------------------------------

bool NavigationStack::IsOfType(const NavigationObject& entry, const WindowType& type) {
  return entry.Controller ? type.IsKind(*entry.Controller.Get())
                          : entry.ControllerType.Id == type.Id;
}

NavigationStack::Entry NavigationStack::FindOpened(const WindowType& type) const {
  const auto found = std::ranges::find_if(_list, [&](const Entry& entry) {
    return entry->Controller && type.IsKind(*entry->Controller.Get());
  });
  return found == _list.end() ? nullptr : *found;
}

NavigationStack::Entry NavigationStack::MakeEntry(const WindowType& type, bool isPopup) {
  const auto find = [&] {
    if (const Entry opened = FindOpened(type))
      return NavigationObject{opened->Controller, opened->ControllerType, isPopup};
    return NavigationObject{_controllersFactory.GetController(type), type, isPopup};
  };
  auto entry = std::make_shared<NavigationObject>(find());
  FinishHiding(*entry);
  if (!entry->Controller) entry = std::make_shared<NavigationObject>(find());
  if (!entry->Controller)
    throw std::runtime_error("window " + engine::ShortName(type.Id) + " can't be opened");
  return entry;
}

// A window that is still on its way out has to be out before it can come back. If it is a one-off,
// it then comes back as another one.
void NavigationStack::FinishHiding(const NavigationObject& entry) {
  if (entry.Controller && !entry.Controller->IsShown()) entry.Controller->FinishAnimation();
}

// What is seen beneath the top: nothing, but for a pop-up the window and the pop-ups it lies over.
std::vector<NavigationStack::Entry> NavigationStack::Ground() const {
  if (!_top) return {};
  auto lowest = _list.end() - 1;
  while (lowest != _list.begin() && (*lowest)->IsPopup) --lowest;
  return {lowest, _list.end() - 1};
}

// A window may be in the stack more than once. Then it has gone from here with another of its
// places, or stands where that was.
void NavigationStack::ShowGround() {
  for (const Entry& entry : Ground()) {
    if (entry->Controller && !entry->Controller->IsShown()) entry->Controller->Show(false, {});
    MoveToFront(*entry);
  }
  if (_top) MoveToFront(*_top);
}

void NavigationStack::MoveToFront(const NavigationObject& entry) {
  engine::Node* view = entry.Controller ? entry.Controller->GetView() : nullptr;
  if (view) view->MoveLast();
}

IWindowController* NavigationStack::GetCurrentOrNew(NavigationObject& entry) {
  if (!entry.Controller) entry.Controller = _controllersFactory.GetController(entry.ControllerType);
  if (!entry.Controller)
    throw std::runtime_error("window " + engine::ShortName(entry.ControllerType.Id) +
                             " can't be opened again");
  return entry.Controller.Get();
}

// Opening ---------------------------------------------------------------------------------------

IWindowController* NavigationStack::Push(const WindowType& type, bool isPopup,
                                         WindowTransition transition) {
  FinishFor(isPopup);
  return PushEntry(MakeEntry(type, isPopup), transition);
}

IWindowController* NavigationStack::Push(const WindowType& type, const HandOver& handOver,
                                         bool isPopup, WindowTransition transition) {
  const Entry opened = FindOpened(type);
  if (opened && opened->Controller.Get() == GetTop()) return GetTop();

  FinishFor(isPopup);
  const Entry entry = MakeEntry(type, isPopup);
  try {
    handOver(*entry->Controller.Get());
  } catch (...) {
    // It must not stay on the screen, nor be taken for a good one next time.
    const bool isOpen = std::ranges::any_of(
        _list, [&](const Entry& other) { return other->Controller == entry->Controller; });
    if (entry->Controller && !isOpen) _controllersFactory.UnloadController(entry->Controller.Get());
    throw;
  }
  return PushEntry(entry, transition);
}

IWindowController* NavigationStack::PushEntry(const Entry& entry,
                                              const WindowTransition& transition) {
  const Entry old = _top;
  _list.push_back(entry);
  BeginChange(entry);

  if (entry->IsPopup) MoveToFront(*entry);  // it may be open below
  if (!old) {
    ShowTop(!transition);
  } else if (transition && old->Controller != entry->Controller) {
    Transit(old, transition, entry->IsPopup);
  } else if (entry->IsPopup) {
    if (old->Controller) {
      old->Controller->Unsubscribe();
      old->Controller->Hide(true, false, {});
    }
    ShowTop(true);
  } else {
    // It comes to light as the old one goes.
    if (engine::Node* view = entry->Controller->GetView()) view->MoveFirst();
    Replace(old, {});
  }
  return entry->Controller.Get();
}

// Going back ------------------------------------------------------------------------------------

IWindowController* NavigationStack::Pop(WindowTransition transition, bool withOpenPrevious) {
  if (_isTransition || _running || !_top) return nullptr;
  const Entry old = _top;
  if (_list.size() < 2 || !withOpenPrevious) {
    _list.pop_back();
    BeginChange(nullptr);
    Leave(old, true, [=, this] { OnWindowClosed(*old); });
    return nullptr;
  }

  const Entry previous = _list[_list.size() - 2];
  const bool isSame = GetCurrentOrNew(*previous) == old->Controller.Get();
  if (!old->IsPopup || (transition && !isSame)) return GoBackTo(previous, transition);

  // The window beneath a pop-up is still drawn.
  _list.pop_back();
  const int change = BeginChange(previous);
  FinishHiding(*previous);
  GetCurrentOrNew(*previous)->Show(false, {});
  const bool isBelow = std::ranges::any_of(
      Ground(), [&](const Entry& entry) { return entry->Controller == old->Controller; });
  if (!isSame && !isBelow) {
    Leave(old, true, [=, this] {
      EndChange(change);
      OnWindowClosed(*old);
      SubscribeTop(change);
    });
    return previous->Controller.Get();
  }
  // It lay over itself, and stays in the place that is left to it.
  if (!isSame) {
    old->Controller->Unsubscribe();
    old->Controller->Hide(true, false, {});
    ShowGround();
  }
  EndChange(change);
  SubscribeTop(change);
  return previous->Controller.Get();
}

IWindowController* NavigationStack::Pop(int count, WindowTransition transition) {
  FinishTransition();
  const int opened = static_cast<int>(_list.size());
  if (count > opened) {
    engine::LogError("[NavigationStack] Pop with count error : count in list : " +
                     std::to_string(opened) + ", count : " + std::to_string(count));
    return nullptr;
  }
  if (!_top || count < 1 || opened < 2) return nullptr;
  return GoBackTo(_list[std::max(0, opened - count - 1)], transition);
}

IWindowController* NavigationStack::BackToSelectedWindow(const WindowType& type,
                                                         WindowTransition transition) {
  FinishTransition();
  if (!_top) return nullptr;
  if (IsOfType(*_top, type)) engine::LogError("Attempt to return to the top window");
  for (const Entry& entry : _list | std::views::reverse)
    if (IsOfType(*entry, type)) return GoBackTo(entry, transition);
  engine::LogError("No window in navigation stack");
  return nullptr;
}

IWindowController* NavigationStack::GoBackTo(Entry target, const WindowTransition& transition) {
  // Step 1: all above the target leave the stack.
  GetCurrentOrNew(*target);
  const Entry old = _top;
  BeginChange(target);
  const auto firstAbove = std::ranges::find(_list, target) + 1;
  const std::vector<Entry> above(firstAbove, _list.end());
  _list.erase(firstAbove, _list.end());

  // Step 2: those between go at once, from above. A window may be there more than once.
  for (const Entry& entry : above | std::views::reverse) {
    if (!entry->Controller || entry->Controller == old->Controller ||
        entry->Controller == target->Controller)
      continue;
    Leave(entry, false);
    OnWindowClosed(*entry);
  }

  // Step 3: the old top makes way.
  Replace(old, transition);
  return target->Controller.Get();
}

// Closing ---------------------------------------------------------------------------------------

bool NavigationStack::Close(const WindowType& type, bool withOpenPrevious) {
  const auto isTop = [&] { return _top && IsOfType(*_top, type); };
  if (!isTop()) FinishTransition();
  if (isTop()) {
    Pop({}, withOpenPrevious);
    return true;
  }
  const auto found = std::ranges::find_if(
      _list | std::views::reverse, [&](const Entry& entry) { return IsOfType(*entry, type); });
  if (found == _list.rend()) return false;
  const Entry entry = *found;
  std::erase(_list, entry);
  Leave(entry, true, [=, this] { OnWindowClosed(*entry); });
  return true;
}

void NavigationStack::CloseAll() {
  BeginChange(nullptr);
  std::vector<Entry> entries = std::exchange(_list, {});
  FinishTransition();
  while (!entries.empty()) {
    const Entry entry = entries.back();
    std::erase_if(entries, [&](const Entry& other) {
      return other->ControllerType.Id == entry->ControllerType.Id;
    });
    // Whoever hears of a closing may open another window, also one that would have been next.
    if (!entry->Controller || entry->Controller.Get() == GetTop()) continue;
    Leave(entry, false);
    OnWindowClosed(*entry);
  }
}

void NavigationStack::Unload(IWindowController* controller) {
  if (!controller) return;
  const engine::Ref<IWindowController> window = controller;
  if (!window->IsShown()) window->FinishAnimation();  // the next one waits until it is out
  if (GetTop() == controller) BeginChange(nullptr);
  const auto count =
      std::erase_if(_list, [&](const Entry& entry) { return entry->Controller == window; });
  FinishTransition();
  if (count > 0) UnloadNow(window);
}

void NavigationStack::Unload() {
  const Entry top = _top;
  const std::vector<Entry> entries = std::exchange(_list, {});
  BeginChange(nullptr);
  FinishTransition();
  if (top) UnloadNow(top->Controller);
  for (const Entry& entry : entries) UnloadNow(entry->Controller);
}

void NavigationStack::UnloadNow(engine::Ref<IWindowController> window) {
  if (window) window->FinishAnimation();
  IWindowController* controller = window.Get();
  if (!controller) return;
  controller->Unsubscribe();
  controller->Hide(false, false, {});
  controller->Unload();
  if (WindowClosed) WindowClosed(controller);
}

// From one top to another -----------------------------------------------------------------------

// The old window goes, then the one that is top by now comes; or both at once in a transition.
void NavigationStack::Replace(const Entry& old, const WindowTransition& transition) {
  if (_top) FinishHiding(*_top);
  if (_top) GetCurrentOrNew(*_top);
  // No window can change places with itself.
  if (transition && _top && old->Controller && old->Controller != _top->Controller)
    return Transit(old, transition, false);
  _leaving = old;
  Leave(old, true, [=, change = _change, this] {
    OnWindowClosed(*old);
    if (change != _change) return;  // a later one shows what it has put on top by itself
    if (!Ground().empty()) ShowGround();
    ShowTop(true);
  });
}

void NavigationStack::Transit(const Entry& old, const WindowTransition& transition, bool keepsOld) {
  const int change = _change;
  IWindowController* window = _top->Controller.Get();
  old->Controller->Unsubscribe();
  window->Show(false, {});
  const auto running = std::make_shared<RunningTransition>();
  running->Transition = transition;
  running->End = [=, this] {
    EndChange(change);
    if (old->Controller) old->Controller->Hide(keepsOld, false, {});
    if (!keepsOld) OnWindowClosed(*old);
    SubscribeTop(change);
  };
  _running = running;
  const Action done = Later([this, running] {
    if (_running == running) FinishTransition();
  });
  const bool isGood = engine::Guard("a transition between windows", [&] {
    transition->Transition(old->Controller->GetView(), window->GetView(), done);
  });
  if (!isGood) done();
}

// Any other change of windows first brings the running transition to its end.
void NavigationStack::FinishTransition() {
  if (const auto running = std::exchange(_running, {})) std::exchange(*running, {}).End();
}

// A pop-up lies over the window that was to come, so that has to be there first.
void NavigationStack::FinishFor(bool isPopup) {
  FinishTransition();
  if (const Entry leaving = std::exchange(_leaving, {}); leaving && isPopup) FinishHiding(*leaving);
}

void NavigationStack::ShowTop(bool playAnimation) {
  if (_top) FinishHiding(*_top);
  if (!_top) return;  // everything was closed meanwhile
  const int change = _change;
  GetCurrentOrNew(*_top)->Show(playAnimation, Later([=, this] {
                                 EndChange(change);
                                 SubscribeTop(change);
                               }));
}

void NavigationStack::Leave(const Entry& entry, bool playAnimation, const Action& done) {
  // What the window was still doing comes to its end now, so that nothing of it comes later.
  // Whoever hears of that may open it again.
  const int change = _change;
  if (entry->Controller) entry->Controller->FinishAnimation();
  IWindowController* window = entry->Controller.Get();
  if (window && (change == _change || window != GetTop())) {
    window->Unsubscribe();
    window->Hide(false, playAnimation, done ? Later(done) : Action());
  } else if (done) {
    done();
  }
}

void NavigationStack::OnWindowClosed(NavigationObject& entry) {
  if (!entry.Controller) return;
  if (WindowClosed) WindowClosed(entry.Controller.Get());
  // By now the same window may have come to the top again.
  IWindowController* window = entry.Controller.Get();
  if (window && window->IsOneOff() && window != GetTop())
    _controllersFactory.UnloadController(window);
}

// What follows an earlier change has no say in who takes input: the latest one ends with that.
int NavigationStack::BeginChange(const Entry& top) {
  _top = top;
  _isTransition = top != nullptr;
  return ++_change;
}
void NavigationStack::EndChange(int change) {
  if (change == _change) _isTransition = false;
}
void NavigationStack::SubscribeTop(int change) {
  if (change == _change && _top && _top->Controller) _top->Controller->Subscribe();
}

// For steps that follow what windows do: the stack may be gone by then.
Action NavigationStack::Later(Action step) {
  return [self = engine::Ref(this), step = std::move(step)] {
    if (self) step();
  };
}

}  // namespace ui

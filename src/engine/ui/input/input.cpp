/*
 * Turns presses, moves, wheel steps and keys into calls on the components of nodes, within the
 * very call that brings them. A press settles which nodes take the touch and its drag; moves then
 * feed a drag or tell the pressed node that the finger slid off or back. Release and loss both end
 * in LetGo, which removes the touch before it tells anybody. The mouse without a button has its
 * own record, and what it hovers over is found only in NextFrame. Handlers may change the tree at
 * any moment, so nodes are held as Ref and looked up anew where it matters.
 */
#include "engine/ui/input/input.h"

#include <algorithm>
#include <cmath>

#include "engine/base/clock.h"
#include "engine/base/log.h"
#include "engine/ui/components.h"
#include "engine/ui/controls/button.h"
#include "engine/ui/input/topmost_node.h"

namespace engine {
namespace {

template <class... Listeners>
bool Listens(const Component& component) {
  return component.IsActive() && (dynamic_cast<const Listeners*>(&component) || ...);
}

// The nearest node upwards with a component that listens in one of these ways.
template <class... Listeners>
Node* Nearest(Node* node) {
  for (; node; node = node->Parent())
    for (const auto& component : node->Components())
      if (Listens<Listeners...>(*component)) return node;
  return nullptr;
}

Node* TakerOf(Node* hit) {
  return Nearest<PointerDownListener, PointerClickListener, PointerUpListener>(hit);
}

// Calls every listener of one kind on a node. Whoever is gone or switched off by then is left out.
template <class Listener, class Action>
void Tell(const Ref<Node>& node, Action action) {
  if (!node) return;
  // Gathered as Refs before the first call, because a handler may add or destroy components and
  // the node's own list would change under the loop.
  std::vector<Ref<Component>> listeners;
  for (const auto& component : node->Components())
    if (Listens<Listener>(*component)) listeners.emplace_back(component.get());
  for (const Ref<Component>& component : listeners)
    if (component && component->IsActive())
      Guard("input", [&] { action(*dynamic_cast<Listener*>(component.Get())); });
}

void TellEnter(const Ref<Node>& node, Pointer& pointer) {
  Tell<PointerEnterListener>(node, [&](auto& listener) { listener.OnPointerEnter(pointer); });
}
void TellExit(const Ref<Node>& node, Pointer& pointer) {
  Tell<PointerExitListener>(node, [&](auto& listener) { listener.OnPointerExit(pointer); });
}

}  // namespace

Input& Input::Get() {
  static Input input;
  return input;
}

Node* Input::NodeAt(Vec2 position) const { return TopmostNodeAt(position); }

Node* Input::ClickTargetAt(Vec2 position) const { return TakerOf(NodeAt(position)); }

Pointer* Input::FindPointer(int finger) {
  const auto touch = FindTouch(finger);
  return touch ? &touch->Record : nullptr;
}

std::shared_ptr<Input::Touch> Input::FindTouch(int finger) const {
  const auto found = std::ranges::find_if(
      _touches, [finger](const auto& touch) { return touch->Record.Id == finger; });
  return found == _touches.end() ? nullptr : *found;
}

// Touches ---------------------------------------------------------------------------------------

void Input::Press(int finger, Vec2 position) {
  if (finger != 0) Leave();
  // Ids stay unique in the list: a finger pressed again without a release has its old touch
  // cancelled first. Done before the check below, so that a forgotten touch can't block its own
  // finger.
  if (const auto forgotten = FindTouch(finger)) Lose(forgotten);
  if (!IsMultiTouchAllowed && !_touches.empty()) return;

  const auto touch = std::make_shared<Touch>();
  // Listed even if input is off or the press is dropped below: it then counts as held and its
  // release is matched, but without Pressed and Dragged no node hears of it.
  _touches.push_back(touch);
  Pointer& pointer = touch->Record;
  pointer.Id = finger;
  pointer.Position = pointer.PressPosition = position;
  pointer.PressTime = Clock::Get().PlaySeconds();
  if (!IsEnabled) return;

  const Node* place = NodeAt(position);
  const Click click{position, place ? place->GetInParents<TouchReceiver>() : nullptr};
  // Leaves _lastClick as it was, so a third press is still measured against the first.
  if (IsSecondClick(click)) return;
  _lastClick = click;
  Touched.Raise({});
  // Looked up again, because a handler of Touched may have closed or moved what lay here.
  Node* hit = NodeAt(position);
  pointer.Pressed = TakerOf(hit);
  touch->Dragged = Nearest<DragListener>(hit);
  touch->IsInside = true;
  Tell<DragListener>(touch->Dragged, [&](auto& listener) { listener.OnPrepareDrag(pointer); });
  // Comes before OnPointerDown, so that a handler which selects a node isn't undone by it.
  if (Selected() != pointer.Pressed.Get()) Select(nullptr);
  // A mouse that already hovers over the node it presses brings no second enter. _hovered is
  // emptied either way: from here on the touch itself tells enter and exit.
  const Ref<Node> hovered = std::exchange(_hovered, {});
  if (hovered != pointer.Pressed) {
    TellExit(hovered, _mouse);
    TellEnter(pointer.Pressed, pointer);
  }
  Tell<PointerDownListener>(pointer.Pressed,
                            [&](auto& listener) { listener.OnPointerDown(pointer); });
}

// Whoever clicks twice to get to a window means what lay there before.
bool Input::IsSecondClick(const Click& click) const {
  constexpr float Reach = 24;  // canvas units; a hand is never quite still
  return _lastClick && click.Window && click.Window != _lastClick->Window &&
         click.Window->HasJustOpened() && (click.Position - _lastClick->Position).Length() < Reach;
}

void Input::Move(int finger, Vec2 position) {
  if (const auto touch = FindTouch(finger)) {
    if (position != touch->Record.Position) Follow(*touch, position);
  } else if (finger == 0) {
    _mouse.Position = position;
    _isMouseThere = true;
  }
}

void Input::Follow(Touch& touch, Vec2 position) {
  Pointer& pointer = touch.Record;
  pointer.Delta = position - pointer.Position;
  pointer.Position = position;
  // Measured from the press, so small steps add up. Pressed at 50, a move to 59 is 9 units and not
  // enough; one to 62 is 12 and begins the drag, whose first OnDrag carries only the last step, 3.
  const bool isFar = (position - pointer.PressPosition).Length() > DragThreshold;
  if (!pointer.IsDragging && isFar && touch.Dragged) BeginDrag(touch);
  if (pointer.IsDragging)
    Tell<DragListener>(touch.Dragged, [&](auto& listener) { listener.OnDrag(pointer); });
  SlideOver(touch);
}

void Input::BeginDrag(Touch& touch) {
  Pointer& pointer = touch.Record;
  pointer.IsDragging = true;
  // Emptying Pressed is what rules out a later click, up or exit for the button. A node that takes
  // both press and drag keeps the press and hears up at the release.
  if (pointer.Pressed != touch.Dragged) {
    // A list that is dragged takes the finger from the button in it.
    const Ref<Node> pressed = std::exchange(pointer.Pressed, {});
    Tell<PointerUpListener>(pressed, [&](auto& listener) { listener.OnPointerUp(pointer); });
    if (std::exchange(touch.IsInside, false)) TellExit(pressed, pointer);
  }
  Tell<DragListener>(touch.Dragged, [&](auto& listener) { listener.OnBeginDrag(pointer); });
}

void Input::SlideOver(Touch& touch) {
  Pointer& pointer = touch.Record;
  const Ref<Node> pressed = pointer.Pressed;
  if (!pressed) return;
  // What belongs to a node may reach out of its rectangle.
  const auto isOverPart = [&] {
    const Node* hit = NodeAt(pointer.Position);
    return hit && hit->IsBelow(*pressed);
  };
  const bool isInside = pressed->ContainsWorldPoint(pointer.Position) || isOverPart();
  if (isInside == touch.IsInside) return;
  touch.IsInside = isInside;
  if (isInside)
    TellEnter(pressed, pointer);
  else
    TellExit(pressed, pointer);
}

void Input::Release(int finger, Vec2 position) {
  const auto touch = FindTouch(finger);
  if (!touch) return;
  Move(finger, position);
  Pointer& pointer = touch->Record;
  const Ref<Node> pressed = pointer.Pressed;
  // Settled before LetGo, since an up handler may hide or move the node that would be clicked.
  const bool isClick = pressed && !pointer.IsDragging && ClickTargetAt(position) == pressed.Get();
  LetGo(touch, isClick);
  // A mouse stays where it is, over whatever is there now.
  if (finger == 0 && _isMouseThere) Move(0, position);
}

void Input::LetGo(std::shared_ptr<Touch> touch, bool isClick) {
  // Out of the list first, so that a handler which calls Cancel doesn't meet it again. The
  // parameter is a copy because Cancel passes an element of _touches itself; it also keeps the
  // record alive until the last handler has returned.
  std::erase(_touches, touch);
  Pointer& pointer = touch->Record;
  const Ref<Node> pressed = pointer.Pressed;
  Tell<PointerUpListener>(pressed, [&](auto& listener) { listener.OnPointerUp(pointer); });
  if (isClick)
    Tell<PointerClickListener>(pressed, [&](auto& listener) { listener.OnPointerClick(pointer); });
  if (pointer.IsDragging)
    Tell<DragListener>(touch->Dragged, [&](auto& listener) { listener.OnEndDrag(pointer); });
  if (touch->IsInside) TellExit(pressed, pointer);
}

void Input::Lose(std::shared_ptr<Touch> touch) {
  touch->Record.IsCancelled = true;
  LetGo(std::move(touch), false);
}

void Input::Leave() {
  _isMouseThere = false;
  TellExit(std::exchange(_hovered, {}), _mouse);
}

void Input::Cancel() {
  while (!_touches.empty()) Lose(_touches.back());
  _heldKeys.clear();
}

void Input::Wheel(Vec2 position, Vec2 notches) {
  if (!IsEnabled) return;
  _wheelPosition = position;
  const auto turn = [](const Ref<Node>& node, Vec2 way) {
    bool isTaken = false;
    Tell<WheelListener>(node, [&](auto& listener) { isTaken |= listener.OnWheel(way); });
    return isTaken;
  };
  const Ref<Node> nearest = Nearest<WheelListener>(NodeAt(position));
  // A node that is gone after its own listener ran ends the search, as it has no parent to go on
  // from.
  for (Ref<Node> node = nearest; node; node = Nearest<WheelListener>(node->Parent()))
    if (turn(node, notches) || !node) return;
  // An ordinary wheel turns one way only: it moves what lies on its side, too.
  const bool isUpright = std::abs(notches.Y) >= std::abs(notches.X);
  // Only the nearest is tried sideways: one notch up, {0, 1}, becomes {-1, 0}, or {1, 0} when it
  // is mirrored.
  if (isUpright && nearest) turn(nearest, {nearest->IsMirrored() ? notches.Y : -notches.Y, 0});
}

// Keys ------------------------------------------------------------------------------------------

void Input::Key(const std::string& name, bool isDown) {
  // Letting go of "Z" also drops a held "Ctrl+Z", which ends with "+Z"; otherwise its next press
  // would count as a repeat.
  if (!isDown) {
    // The one that was held with it may be up already.
    std::erase_if(_heldKeys,
                  [&](const auto& held) { return held == name || held.ends_with("+" + name); });
    return;
  }
  _lastClick.reset();
  // A name that is already in the set makes this a repeat. It is noted even while input is off.
  const KeyPress key{name, !_heldKeys.insert(name).second};
  if (!IsEnabled) return;
  Touched.Raise(name);
  bool isTaken = false;
  Tell<KeyListener>(_selected, [&](auto& listener) { isTaken |= listener.OnKey(key); });
  if (isTaken) return;
  Button* main = name == "Return" ? Button::FindMain() : nullptr;
  if (!main) return KeyPressed.Raise(key);
  // A held Return clicks once; its repeats end here and don't reach KeyPressed.
  if (!key.IsRepeat) main->Click();
}

void Input::Type(const std::string& text) {
  if (IsEnabled) Tell<KeyListener>(_selected, [&](auto& listener) { listener.OnType(text); });
}

void Input::Select(Node* node) {
  if (node == _selected.Get()) return;
  const Ref<Node> old = std::exchange(_selected, node);
  Tell<KeyListener>(old, [](auto& listener) { listener.OnSelect(false); });
  Tell<KeyListener>(_selected, [](auto& listener) { listener.OnSelect(true); });
}

// Frames ----------------------------------------------------------------------------------------

// A mouse tells its way in many small steps, and what it is over may move away as well: once a
// frame is enough to see where it is.
void Input::NextFrame() {
  if (_isMouseThere && !FindTouch(0)) Hover();
}

void Input::Hover() {
  // With input off this is null, so what was hovered hears exit.
  const Ref<Node> node =
      IsEnabled ? Nearest<PointerEnterListener, PointerExitListener>(NodeAt(_mouse.Position))
                : nullptr;
  if (node == _hovered) return;
  const Ref<Node> left = std::exchange(_hovered, node);
  TellExit(left, _mouse);
  TellEnter(node, _mouse);
}

}  // namespace engine

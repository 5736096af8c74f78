#pragma once
#include <string>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/scene/node.h"

namespace engine {

// A finger, or the mouse's main button. The record lives from press to release and follows the
// finger, so that a handler may keep it.
struct Pointer : Trackable {
  int Id = 0;
  Vec2 Position;  // world, canvas units
  Vec2 PressPosition;
  Vec2 Delta;            // since the last event
  double PressTime = 0;  // play seconds
  bool IsDragging = false;
  bool IsCancelled = false;  // not lifted, but lost: what it holds is let go and not meant
  Ref<Node> Pressed;         // the node that took the press

  bool IsMouse() const { return Id == 0; }
};

// What components do with touches. A component that is one of these makes its node take part, if
// something touchable is there to be hit: a control, a touch area, a graphic that says so.
//
// Down, up and click go to the nearest node upwards that listens to any of them; up comes to
// whoever took the press, wherever the finger is by then. When another node takes the drag, up
// comes at once.
struct PointerDownListener {
  virtual void OnPointerDown(Pointer& pointer) = 0;
  virtual ~PointerDownListener() = default;
};
struct PointerUpListener {
  virtual void OnPointerUp(Pointer& pointer) = 0;
  virtual ~PointerUpListener() = default;
};
// Pressed and released on the same node, without a drag that somebody took.
struct PointerClickListener {
  virtual void OnPointerClick(Pointer& pointer) = 0;
  virtual ~PointerClickListener() = default;
};
// The mouse comes to the node; or the finger that pressed it, right before the press and whenever
// it slides back.
struct PointerEnterListener {
  virtual void OnPointerEnter(Pointer& pointer) = 0;
  virtual ~PointerEnterListener() = default;
};
// It slides off, or a finger is lifted.
struct PointerExitListener {
  virtual void OnPointerExit(Pointer& pointer) = 0;
  virtual ~PointerExitListener() = default;
};
// The finger has moved further than a tap does. Goes to the nearest node upwards that listens, also
// when another one took the press.
struct DragListener {
  virtual void OnPrepareDrag(Pointer&) {}  // pressed: a drag may follow
  virtual void OnBeginDrag(Pointer& pointer) = 0;
  virtual void OnDrag(Pointer& pointer) = 0;
  virtual void OnEndDrag(Pointer& pointer) = 0;
  virtual ~DragListener() = default;
};
struct WheelListener {
  // Notches: up and right are positive. False when there is nothing to move that way: then whoever
  // is around it is asked.
  virtual bool OnWheel(Vec2 notches) = 0;
  virtual ~WheelListener() = default;
};
// A key goes down.
struct KeyPress {
  std::string Name;       // "Escape", "Return", "7", "Backspace", "Ctrl+Z"
  bool IsRepeat = false;  // it is still down, and counts once more
};
// Hears the keyboard while its node is selected.
struct KeyListener {
  virtual void OnSelect(bool isSelected) = 0;
  // False when it has no use for the key: then others hear it.
  virtual bool OnKey(const KeyPress& key) = 0;
  virtual void OnType(const std::string&) {}
  virtual ~KeyListener() = default;
};

// The nearest component at or above a node that listens in this way; null when there is none.
template <class Listener>
Listener* FindListener(const Node* node);

template <class Listener>
Listener* FindListener(const Node* node) {
  for (; node; node = node->Parent())
    for (const auto& component : node->Components())
      if (component->IsActive())
        if (auto* listener = dynamic_cast<Listener*>(component.get())) return listener;
  return nullptr;
}

}  // namespace engine

#pragma once
#include <string>

#include "engine/base/math.h"
#include "engine/base/ref.h"
#include "engine/scene/node.h"

namespace engine {

// A finger, or the mouse's main button. The record lives from press to release and follows the finger,
// so that a handler may keep it.
struct Pointer : Trackable {
  int Id = 0;
  Vec2 Position;        // world, canvas units
  Vec2 PressPosition;
  Vec2 Delta;           // since the last event
  double PressTime = 0; // play seconds
  bool IsDragging = false;
  Ref<Node> Pressed;    // the node that took the press
};

// What components do with touches. A component that is one of these makes its node take part, if
// something touchable is there to be hit. Down, up and click go to the nearest node upwards that
// listens; up comes to whoever took the press, wherever the finger is by then.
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
struct PointerExitListener {
  virtual void OnPointerExit(Pointer& pointer) = 0;
  virtual ~PointerExitListener() = default;
};
// The finger has moved further than a tap does.
struct DragListener {
  virtual void OnBeginDrag(Pointer& pointer) = 0;
  virtual void OnDrag(Pointer& pointer) = 0;
  virtual void OnEndDrag(Pointer& pointer) = 0;
  virtual ~DragListener() = default;
};
struct WheelListener {
  // Notches: up and right are positive.
  virtual void OnWheel(Vec2 position, Vec2 notches) = 0;
  virtual ~WheelListener() = default;
};

// Brings touches, wheel and keys to the nodes.
class Input {
 public:
  static Input& Get();

  // From the window, the driver and tests; positions in world units. Only the main button comes here.
  void Press(int finger, Vec2 position);
  void Move(int finger, Vec2 position);
  void Release(int finger, Vec2 position);
  void Cancel();  // all fingers, as when the window loses them
  void Wheel(Vec2 position, Vec2 notches);
  void Key(const std::string& name, bool isDown);  // "Escape", "Return", "7", "Backspace"
  void Type(const std::string& text);

  // Switched off, a press goes nowhere; what is held is still released.
  bool IsEnabled = true;
  bool IsMultiTouchAllowed = true;

  // Asked by controls once a frame.
  bool WentDown(const std::string& key) const;  // in this frame
  bool IsAnythingHeld() const;
  int TouchCount() const;
  Pointer* FindPointer(int finger);

  // The topmost node that a touch at this point would hit, and the one that would take it; null when
  // nothing does. The driver asks before it taps.
  Node* NodeAt(Vec2 position) const;
  Node* ClickTargetAt(Vec2 position) const;

  // Ends the frame: keys that went down are old by now.
  void NextFrame();
};

}  // namespace engine

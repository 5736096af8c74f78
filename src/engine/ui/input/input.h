#pragma once
#include <memory>
#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/base/event.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_receiver.h"

namespace engine {

// Brings touches, wheel and keys to the nodes, each of them at once: what is pressed next meets
// what came of it, also in the same frame.
class Input {
 public:
  static Input& Get();

  // From the window, the driver and tests; positions in world units. Only the main button comes
  // here.
  void Press(int finger, Vec2 position);
  void Move(int finger, Vec2 position);  // finger 0 is the mouse, which also moves without a press
  void Release(int finger, Vec2 position);
  void Leave();   // the mouse is elsewhere
  void Cancel();  // all fingers and keys, as when the window loses them
  void Wheel(Vec2 position, Vec2 notches);
  void Key(const std::string& name, bool isDown);  // a held one goes down again and again
  void Type(const std::string& text);

  // A finger or a key goes down; the key is named. What makes way now is not in the way of a press.
  Event<const std::string&> Touched;

  // Switched off, a press goes nowhere; what is held is still released.
  bool IsEnabled = true;
  bool IsMultiTouchAllowed = true;
  // Canvas units that a finger may move and still tap.
  static constexpr float DragThreshold = 10;

  bool IsAnythingHeld() const { return !_touches.empty() || !_heldKeys.empty(); }
  int TouchCount() const { return static_cast<int>(_touches.size()); }
  Pointer* FindPointer(int finger);
  Vec2 WheelPosition() const { return _wheelPosition; }  // where it was turned last

  // The node that hears the keyboard. A press elsewhere takes it away.
  Node* Selected() const { return _selected.Get(); }
  void Select(Node* node);
  // What that one has no use for. Return comes here only while there is no main button.
  Event<const KeyPress&> KeyPressed;

  // The topmost node that a touch at this point would hit, and the one that would take it; null
  // when nothing does. The driver asks before it taps.
  Node* NodeAt(Vec2 position) const;
  Node* ClickTargetAt(Vec2 position) const;

  // Ends the frame: the mouse may be over something else by now.
  void NextFrame();

 private:
  struct Touch {
    Pointer Record;
    Ref<Node> Dragged;      // would take a drag
    bool IsInside = false;  // still over the node that was pressed
  };
  struct Click {
    Vec2 Position;
    Ref<TouchReceiver> Window;
  };
  bool IsSecondClick(const Click& click) const;
  std::shared_ptr<Touch> FindTouch(int finger) const;
  void Follow(Touch& touch, Vec2 position);
  void BeginDrag(Touch& touch);
  void SlideOver(Touch& touch);
  void LetGo(std::shared_ptr<Touch> touch, bool isClick);
  void Lose(std::shared_ptr<Touch> touch);
  void Hover();

  std::vector<std::shared_ptr<Touch>> _touches;
  std::set<std::string> _heldKeys;
  Ref<Node> _selected;

  Pointer _mouse;  // while no button is held
  Ref<Node> _hovered;
  Vec2 _wheelPosition;
  std::optional<Click> _lastClick;  // none once a key was pressed
  bool _isMouseThere = false;
};

}  // namespace engine

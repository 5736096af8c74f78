#pragma once
#include "engine/base/event.h"
#include "engine/ui/controls/selectable.h"

namespace ui {

// A button that tells a short touch from a long one, and can hand the finger over to a list.
//
//   short   Pressed, Released, Click
//   long    Pressed, LongPress, Released
//
//   <PressButton longPressTreshold="0.5"/>
class PressButton : public engine::Selectable, public engine::DragListener {
 public:
  engine::Event<> Click;
  engine::Event<> Pressed;  // only while long touches are told apart
  engine::Event<> LongPress;
  engine::Event<> Released;  // after every touch

  // A finger that slides off the button goes on to drag this, and does not click.
  engine::Ref<engine::Component> DragTarget;

  bool LongPressEnabled() const { return longPressEnabled; }
  void SetLongPressEnabled(bool isEnabled) { longPressEnabled = isEnabled; }

  // Whether a finger that has left it does not click.
  void SetExitEnabled(bool isEnabled) { isExitEnabled = isEnabled; }

  // Whether a finger is on it that may still click.
  bool IsPressed() const { return _isPressed; }

  // The same as a short touch, for the keyboard.
  void Tap();

  void OnPointerDown(engine::Pointer& pointer) override;
  void OnPointerUp(engine::Pointer& pointer) override;
  void OnPointerExit(engine::Pointer& pointer) override;
  void OnBeginDrag(engine::Pointer&) override {}
  void OnDrag(engine::Pointer& pointer) override;
  void OnEndDrag(engine::Pointer& pointer) override;
  bool OnKey(const engine::KeyPress& key) override;
  void OnDisable() override;

 private:
  engine::Routine WaitForLongPress();
  void EndPress();

  bool longPressEnabled = true;
  float longPressTreshold = 1;  // seconds of real time
  bool isExitEnabled = false;

  bool _isTouched = false;
  bool _isPressed = false;
  bool _isExit = false;
  bool _isDrag = false;
  engine::RoutineHandle _longPress;

 public:
  using Described = engine::Extends<Selectable, &PressButton::longPressEnabled,
                                    &PressButton::longPressTreshold, &PressButton::isExitEnabled>;
};
inline const bool PressButtonKnown = engine::Know<PressButton>();

}  // namespace ui

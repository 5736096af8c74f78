#include "ui/controls/press_button.h"

namespace ui {

void PressButton::Tap() {
  if (!IsActive() || !IsInteractable()) return;
  if (longPressEnabled) Pressed.Raise();
  Released.Raise();
  Click.Raise();
}

void PressButton::EndPress() {
  _isPressed = false;
  _longPress.Stop();
}

void PressButton::OnPointerDown(engine::Pointer& pointer) {
  EndPress();
  _isTouched = _isPressed = true;
  _isExit = false;
  Selectable::OnPointerDown(pointer);
  if (!longPressEnabled) return;
  _longPress = Start(WaitForLongPress());
  Pressed.Raise();
}

engine::Routine PressButton::WaitForLongPress() {
  co_await engine::RealSeconds(longPressTreshold);
  _isPressed = false;
  LongPress.Raise();
}

void PressButton::OnPointerUp(engine::Pointer& pointer) {
  Selectable::OnPointerUp(pointer);
  if (!std::exchange(_isTouched, false)) return;
  const bool isClick = _isPressed && !pointer.IsCancelled;
  EndPress();
  Released.Raise();
  if (isClick && IsActive() && IsInteractable()) Click.Raise();
}

void PressButton::OnPointerExit(engine::Pointer& pointer) {
  Selectable::OnPointerExit(pointer);
  _isExit = true;
  if (isExitEnabled) EndPress();
}

void PressButton::OnDrag(engine::Pointer& pointer) {
  if (!_isExit || !DragTarget || !DragTarget->IsActive()) return;
  EndPress();
  auto& list = dynamic_cast<engine::DragListener&>(*DragTarget);
  if (!std::exchange(_isDrag, true)) list.OnBeginDrag(pointer);
  list.OnDrag(pointer);
}

void PressButton::OnEndDrag(engine::Pointer& pointer) {
  if (std::exchange(_isDrag, false) && DragTarget)
    dynamic_cast<engine::DragListener&>(*DragTarget).OnEndDrag(pointer);
}

bool PressButton::OnKey(const engine::KeyPress& key) {
  if (key.Name != "Return" || key.IsRepeat) return false;
  Tap();
  return true;
}

void PressButton::OnDisable() {
  Selectable::OnDisable();
  EndPress();
  _isTouched = false;
}

}  // namespace ui

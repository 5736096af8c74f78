#include "math_puzzle/board/draggable_element.h"

#include <cmath>

#include "engine/scene/node.h"

namespace math_puzzle {

using engine::Pointer;
using engine::Vec2;

namespace {

constexpr float Close = 0.01f;  // canvas units: it has arrived

// Where it hangs: a finger would hide it.
Vec2 AimOf(const Pointer& pointer) {
  constexpr Vec2 OverFinger{0, 80};
  return pointer.Position + (pointer.IsMouse() ? Vec2{} : OverFinger);
}

}  // namespace

void DraggableElement::OnPointerDown(Pointer& pointer) {
  constexpr float HoldSeconds = 0.2f;
  _isTapped = false;
  _autoDrag = engine::Tween::Call(this, HoldSeconds, [this, pointer = engine::Ref(&pointer)] {
    if (pointer) Grab(*pointer);
  });
}

void DraggableElement::Grab(Pointer& pointer) {
  _autoDrag.Kill();
  if (_pointer || !MayBeDragged()) return;
  _pointer = &pointer;
  _away = Owner().WorldPosition() - AimOf(pointer);
  _seconds = 0;
  DragStarted.Raise();
}

void DraggableElement::OnPointerUp(Pointer& pointer) {
  _autoDrag.Kill();
  if (_pointer != &pointer) return;
  _pointer = nullptr;
  const bool isMeant = pointer.IsDragging && !pointer.IsCancelled;
  DragEnded.Raise(isMeant ? std::optional(AimOf(pointer)) : std::nullopt);
  // By now it may hang elsewhere, and the finger is over something else.
  _isTapped = !pointer.IsDragging && !pointer.IsCancelled;
  if (_isTapped) Tapped.Raise();
}

void DraggableElement::OnPointerClick(Pointer&) {
  if (!std::exchange(_isTapped, false)) Tapped.Raise();
}

void DraggableElement::LetGo() {
  _autoDrag.Kill();
  if (std::exchange(_pointer, {})) DragEnded.Raise(std::nullopt);
}

void DraggableElement::OnDisable() { LetGo(); }

// Following ---------------------------------------------------------------------------------------

double DraggableElement::SecondsUntilDue() const {
  return _pointer && (AimOf(*_pointer) - Owner().WorldPosition()).Length() > Close ? 0
                                                                                   : engine::Never;
}

// It comes softly to where it hangs, and from there on it stays with the pointer.
void DraggableElement::OnUpdate() {
  if (SecondsUntilDue() > 0) return;
  constexpr float Seconds = 0.05f;
  _seconds += engine::Clock::Get().UnscaledDelta();
  const float time = 2 * _seconds / Seconds;
  const Vec2 rest = _away * ((1 + time) * std::exp(-time));
  Owner().SetWorldPosition(AimOf(*_pointer) + (rest.Length() > Close ? rest : Vec2{}));
}

}  // namespace math_puzzle

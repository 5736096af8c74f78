#pragma once
#include <optional>

#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/scene/tween.h"
#include "engine/ui/input/pointer.h"

namespace math_puzzle {

// Can be picked up, by pulling it or by holding it for a moment, and hangs at the mouse, or above
// the finger, until it is let go. A touch that moves nowhere taps it.
class DraggableElement : public engine::Component,
                         public engine::PointerDownListener,
                         public engine::PointerUpListener,
                         public engine::PointerClickListener,
                         public engine::DragListener {
 public:
  engine::Event<> Tapped;
  engine::Event<> DragStarted;
  // Where it hung, in the world; nothing when it was let go without an aim.
  engine::Event<std::optional<engine::Vec2>> DragEnded;

  bool IsGrab() const { return _pointer != nullptr; }
  std::function<bool()> MayBeDragged = [] { return true; };
  void LetGo();

  void OnPointerDown(engine::Pointer& pointer) override;
  void OnPointerUp(engine::Pointer& pointer) override;
  void OnPointerClick(engine::Pointer&) override;
  void OnBeginDrag(engine::Pointer& pointer) override { Grab(pointer); }
  void OnDrag(engine::Pointer&) override {}
  void OnEndDrag(engine::Pointer&) override {}

  void OnUpdate() override;
  double SecondsUntilDue() const override;
  void OnDisable() override;

 private:
  void Grab(engine::Pointer& pointer);

  engine::Ref<engine::Pointer> _pointer;
  engine::Tween _autoDrag;
  engine::Vec2 _away;  // from where it hangs, when it was picked up
  float _seconds = 0;  // since then
  bool _isTapped = false;

 public:
  using Described = engine::Fields<>;
};
inline const bool DraggableElementKnown = engine::Know<DraggableElement>();

}  // namespace math_puzzle

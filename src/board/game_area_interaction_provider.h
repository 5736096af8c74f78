#pragma once
#include "engine/base/event.h"
#include "engine/scene/template_component.h"
#include "engine/ui/input/pointer.h"
#include "engine/ui/input/touch_target.h"

namespace board {

// Stands on the area that the board fills, and hears the touches there. An event without a pointer
// means that the touch was taken away, not that a finger was lifted.
class GameAreaInteractionProviderListener : public engine::Component,
                                            public engine::TouchTarget,
                                            public engine::PointerDownListener,
                                            public engine::PointerUpListener,
                                            public engine::DragListener {
 public:
  engine::Event<const engine::Pointer*> PointerDown, PointerUp, PointerMove;

  // Takes a held touch away.
  void ReleaseEvents();

  bool IsHit(engine::Vec2) const override { return true; }
  void OnPointerDown(engine::Pointer& pointer) override;
  void OnPointerUp(engine::Pointer& pointer) override;
  void OnBeginDrag(engine::Pointer& pointer) override { OnDrag(pointer); }
  void OnDrag(engine::Pointer& pointer) override { PointerMove.Raise(&pointer); }
  void OnEndDrag(engine::Pointer&) override {}
  void OnDisable() override { ReleaseEvents(); }

 private:
  bool _isPressed = false;
};
inline const bool GameAreaInteractionProviderListenerKnown =
    engine::Know<GameAreaInteractionProviderListener>();

// Where the board gets its touches from, whichever layout of the screen is in use.
class GameAreaInteractionProvider : public engine::Trackable {
 public:
  engine::Event<const engine::Pointer*> PointerDown, PointerUp, PointerMove;

  // From now on only this one is heard. What is held on either of them ends unheard.
  GameAreaInteractionProviderListener* Listener() const { return _listener.Get(); }
  void SetListener(GameAreaInteractionProviderListener* listener);
  // What is held when it is switched off has been taken away. New touches are heard all the same.
  bool IsActive() const { return _isActive; }
  void SetActive(bool isActive);

 private:
  void OnPointerDown(const engine::Pointer* pointer) { PointerDown.Raise(pointer); }
  void OnPointerUp(const engine::Pointer* pointer) { PointerUp.Raise(pointer); }
  void OnPointerMove(const engine::Pointer* pointer) { PointerMove.Raise(pointer); }

  engine::Ref<GameAreaInteractionProviderListener> _listener;
  bool _isActive = false;
};

}  // namespace board

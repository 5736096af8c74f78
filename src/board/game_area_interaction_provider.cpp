#include "board/game_area_interaction_provider.h"

#include <utility>

namespace board {

using AreaListener = GameAreaInteractionProviderListener;
using Provider = GameAreaInteractionProvider;

void AreaListener::ReleaseEvents() {
  if (std::exchange(_isPressed, false)) PointerUp.Raise(nullptr);
}

void AreaListener::OnPointerDown(engine::Pointer& pointer) {
  _isPressed = true;
  PointerDown.Raise(&pointer);
}

void AreaListener::OnPointerUp(engine::Pointer& pointer) {
  _isPressed = false;
  PointerUp.Raise(&pointer);
}

void Provider::SetListener(AreaListener* listener) {
  if (AreaListener* old = _listener.Get()) {
    old->PointerDown.Remove<&Provider::OnPointerDown>(this);
    old->PointerMove.Remove<&Provider::OnPointerMove>(this);
    old->PointerUp.Remove<&Provider::OnPointerUp>(this);
    old->ReleaseEvents();
  }
  _listener = listener;
  if (!listener) return;
  listener->ReleaseEvents();
  listener->PointerDown.Add<&Provider::OnPointerDown>(this);
  listener->PointerMove.Add<&Provider::OnPointerMove>(this);
  listener->PointerUp.Add<&Provider::OnPointerUp>(this);
}

}  // namespace board

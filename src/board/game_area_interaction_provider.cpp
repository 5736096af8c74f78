/*
 * Passes the touches of one listener on to whoever subscribes to the provider, so the listener can
 * change without subscribing anew. The listener remembers whether it is pressed, and a touch taken
 * away ends as PointerUp with null.
 */
#include "board/game_area_interaction_provider.h"

#include <utility>

namespace board {

void GameAreaInteractionProviderListener::ReleaseEvents() {
  // The flag is cleared before the event, so a handler that calls this again raises nothing more.
  if (std::exchange(_isPressed, false)) PointerUp.Raise(nullptr);
}

void GameAreaInteractionProviderListener::OnPointerDown(engine::Pointer& pointer) {
  _isPressed = true;
  PointerDown.Raise(&pointer);
}

void GameAreaInteractionProviderListener::OnPointerUp(engine::Pointer& pointer) {
  _isPressed = false;
  PointerUp.Raise(&pointer);
}

void GameAreaInteractionProvider::SetListener(GameAreaInteractionProviderListener* listener) {
  if (GameAreaInteractionProviderListener* old = _listener.Get()) {
    old->PointerDown.Remove<&GameAreaInteractionProvider::OnPointerDown>(this);
    old->PointerMove.Remove<&GameAreaInteractionProvider::OnPointerMove>(this);
    old->PointerUp.Remove<&GameAreaInteractionProvider::OnPointerUp>(this);
    // Comes after the removal, so the provider does not pass this end on.
    old->ReleaseEvents();
  }
  _listener = listener;
  if (!listener) return;
  listener->ReleaseEvents();
  listener->PointerDown.Add<&GameAreaInteractionProvider::OnPointerDown>(this);
  listener->PointerMove.Add<&GameAreaInteractionProvider::OnPointerMove>(this);
  listener->PointerUp.Add<&GameAreaInteractionProvider::OnPointerUp>(this);
}

void GameAreaInteractionProvider::SetActive(bool isActive) {
  _isActive = isActive;
  // Here the provider is still subscribed and does pass on the null.
  if (_listener && !isActive) _listener->ReleaseEvents();
}

}  // namespace board

#include "engine/device/wake_up.h"

#include <SDL_events.h>

namespace engine {

void WakeUp() {
  // One is enough until it is taken. Without a window nobody takes them, and nobody sleeps.
  if (SDL_HasEvent(SDL_USEREVENT)) return;
  SDL_Event event{};
  event.type = SDL_USEREVENT;
  SDL_PushEvent(&event);
}

}  // namespace engine

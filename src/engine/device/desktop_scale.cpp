#include "engine/device/desktop_scale.h"

#include <SDL.h>

#include <cstdlib>

namespace engine {
namespace {

// A scaled screen also has its pixels as a mode, which is wider than the desktop on it.
bool IsScaled(int screen) {
  SDL_DisplayMode desktop, finest;
  return SDL_GetDesktopDisplayMode(screen, &desktop) == 0 &&
         SDL_GetDisplayMode(screen, 0, &finest) == 0 && finest.w > desktop.w;
}

}  // namespace

bool IsWaylandScaled() {
  if (!std::getenv("WAYLAND_DISPLAY") || std::getenv("SDL_VIDEODRIVER")) return false;
  // What draws window frames takes longer to load than all the rest.
  SDL_SetHint(SDL_HINT_VIDEO_WAYLAND_ALLOW_LIBDECOR, "0");
  bool isScaled = false;
  if (SDL_VideoInit("wayland") == 0) {
    for (int i = 0; i < SDL_GetNumVideoDisplays(); ++i) isScaled |= IsScaled(i);
    // Wayland shows only what OpenGL draws.
    isScaled = isScaled && SDL_GL_LoadLibrary(nullptr) == 0;
    SDL_VideoQuit();
  }
  SDL_ResetHint(SDL_HINT_VIDEO_WAYLAND_ALLOW_LIBDECOR);
  return isScaled;
}

}  // namespace engine

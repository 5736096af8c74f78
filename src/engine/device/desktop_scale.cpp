#include "engine/device/desktop_scale.h"

#include <SDL.h>

#include <cstdlib>

namespace engine {
namespace {

// A scaled screen also has its pixels as a mode, which is wider than the desktop on it. SDL 3
// counts in pixels only, and tells the scale by the density: 96 is none.
bool IsScaled(int screen) {
  if (IsLayerOverSdl3()) {
    float density = 0;
    return SDL_GetDisplayDPI(screen, &density, nullptr, nullptr) == 0 && density > 96;
  }
  SDL_DisplayMode desktop, finest;
  return SDL_GetDesktopDisplayMode(screen, &desktop) == 0 &&
         SDL_GetDisplayMode(screen, 0, &finest) == 0 && finest.w > desktop.w;
}

}  // namespace

bool IsLayerOverSdl3() {
  SDL_version version;
  SDL_GetVersion(&version);
  return version.patch >= 50;
}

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
  SDL_ResetHint(SDL_HINT_VIDEODRIVER);  // SDL 3 would stay with what was asked
  return isScaled;
}

}  // namespace engine

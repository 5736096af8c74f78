#include "engine/device/desktop_scale.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <cstdlib>

namespace {

// A terminal may still name a Wayland desktop that has ended.
TEST(DesktopScale, WhereNoWaylandDesktopAnswersAnotherMayShowTheWindow) {
  unsetenv("SDL_VIDEODRIVER");
  setenv("WAYLAND_DISPLAY", "nobody", 1);
  EXPECT_FALSE(engine::IsWaylandScaled());
  SDL_SetHint(SDL_HINT_VIDEODRIVER, "dummy");
  EXPECT_EQ(SDL_Init(SDL_INIT_VIDEO), 0) << SDL_GetError();
  SDL_Quit();
}

}  // namespace

#pragma once

namespace menus {

// How bright the game is, from 0 to 1, until it ends: a dark veil over everything else. The light
// of the screen itself belongs to the desktop.
struct ScreenBrightness {
  static float Value();
  static void SetValue(float value);
};

}  // namespace menus

#pragma once

namespace ui {

// How the screen is held, and what a template is made for. The screen is always one of the two in
// the middle: landscape when it is wider than high.
enum class LumoScreenOrientation { Nothing = 0, Portrait = 1, Landscape = 2, Everything = 3 };

// Whether both have an orientation in common.
constexpr bool Overlap(LumoScreenOrientation one, LumoScreenOrientation other) {
  return (static_cast<int>(one) & static_cast<int>(other)) != 0;
}

}  // namespace ui

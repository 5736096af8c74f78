#pragma once
#include "engine/base/flags.h"

namespace ui {

// How the screen is held, and what a template is made for. The screen is always one of the two in
// the middle: landscape when it is wider than high.
enum class LumoScreenOrientation { Nothing = 0, Portrait = 1, Landscape = 2, Everything = 3 };

}  // namespace ui

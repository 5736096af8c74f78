#pragma once
#include "ui/windows/window_transition.h"

namespace menus::ways {

// How these windows come and go. On a phone they slide over the screen; on a tablet the panel
// comes and goes by itself, and only changes what it shows.
ui::WindowTransition Next();         // from the options to a window behind them
ui::WindowTransition Previous();     // and back to them
ui::WindowTransition ToTheScreen();  // all are closed

}  // namespace menus::ways

#pragma once
#include <string>

namespace board {

// A play time as minutes and seconds: 07:05, 123:45. Of one beyond all reason, the last five digits of
// the minutes.
std::string TimerText(float seconds);

}  // namespace board

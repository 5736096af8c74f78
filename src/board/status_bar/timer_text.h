#pragma once
#include <string>

namespace board {

// A play time in minutes and seconds: 07:05, 123:45.
std::string TimerText(float seconds);

}  // namespace board

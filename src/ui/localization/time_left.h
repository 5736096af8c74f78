#pragma once
#include <functional>
#include <string>

namespace ui {

// What is left of a time, in its two largest units: "3d 05h". Empty when it is over. Somebody says
// what the units are called: "d", "h", "m" and "s".
std::string TimeLeft(double seconds, const std::function<std::string(const char* unit)>& nameOf);

}  // namespace ui

#pragma once
#include <functional>
#include <string>

namespace ui {

// How long something still goes on, in its two largest units: "3d 05h". The texts for "d", "h", "m"
// and "s" are asked for. Empty below zero.
std::string TimeLeft(double seconds, const std::function<std::string(const std::string&)>& unit);

}  // namespace ui

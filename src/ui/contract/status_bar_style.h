#pragma once

namespace ui {

// How the device's own bar at the top should look over a window.
enum class StatusBarStyle { Default, Light, Dark };

}  // namespace ui

#pragma once

namespace ui {

// The device's own bar at the top must be readable over what lies below it.
struct StatusbarExtensions {
  static void RestoreStatusbar();               // over the game's screens
  static void SetLiveOpsStatusbar(bool isMap);  // over those of an event
};

}  // namespace ui

#pragma once
#include <limits>
#include <string_view>
#include <vector>

#include "engine/base/fields.h"
#include "engine/base/math.h"

namespace engine {

// Where the window stands on the desktop, in its points, y down.
struct WindowPlace {
  int X = 0, Y = 0, Width = 0, Height = 0;  // when it does not fill the screen
  bool IsMaximised = false, IsFullScreen = false;

  bool Fills() const { return IsMaximised || IsFullScreen; }
  bool operator==(const WindowPlace&) const = default;

  // For a window that is to be made. `kept` is the place it had the last time, as JSON: it counts
  // as long as there is a screen for it. `screens` are their usable parts, `units` the size of the
  // device that the window stands for.
  static WindowPlace ForStart(std::string_view kept, const std::vector<Rect>& screens, Vec2 units);

  using Described =
      Fields<&WindowPlace::X, &WindowPlace::Y, &WindowPlace::Width, &WindowPlace::Height,
             &WindowPlace::IsMaximised, &WindowPlace::IsFullScreen>;
};

// Follows a window, and remembers where it stands when it does not fill the screen. Desktops may
// tell a new size before they tell what it means, so a place counts once it has lasted a moment.
class WindowFollower {
 public:
  // Where the desktop does not say at which place it stands, the first one stays.
  explicit WindowFollower(const WindowPlace& place, bool isPlaceKnown = true)
      : _place(place), _before(place), _isPlaceKnown(isPlaceKnown) {}
  void Follow(WindowPlace seen, double seconds);
  const WindowPlace& Place() const { return _place; }

 private:
  WindowPlace _place, _before;
  bool _isPlaceKnown;
  double _since = -std::numeric_limits<double>::infinity();
};

}  // namespace engine

#include "engine/device/window_place.h"

#include <algorithm>

#include "engine/base/json.h"

namespace engine {
namespace {

// As large as is comfortable: most of the screen's height, and letters of their full size where
// there is room for them.
Vec2 FirstSize(const Rect& screen, Vec2 units) {
  const float comfortable = std::max(0.8f * screen.Height / units.Y, 1.0f);
  return units *
         std::min({comfortable, 0.92f * screen.Height / units.Y, 0.96f * screen.Width / units.X});
}

bool Fits(Vec2 size, const Rect& screen) {
  return size.X <= screen.Width && size.Y <= screen.Height;
}

// Whether the player can take hold of its upper edge there.
bool IsInReach(const Rect& window, const Rect& screen) {
  constexpr float grip = 100;
  const bool isUpright = window.Y >= screen.Y && window.Y + grip <= screen.Top();
  return isUpright && window.Common(screen).Width >= std::min(grip, window.Width);
}

}  // namespace

WindowPlace WindowPlace::ForStart(std::string_view kept, const std::vector<Rect>& screens,
                                  Vec2 units) {
  constexpr float smallest = 100;
  WindowPlace place = FromJson<WindowPlace>(kept).value_or(WindowPlace{});
  const Rect window{float(place.X), float(place.Y), float(place.Width), float(place.Height)};
  const bool isSize = window.Width >= smallest && window.Height >= smallest;
  if (isSize && std::ranges::any_of(screens, [&](const Rect& screen) {
        return Fits(window.Size(), screen) && IsInReach(window, screen);
      }))
    return place;

  const Rect& screen = screens.front();
  const Vec2 size =
      isSize && Fits(window.Size(), screen) ? window.Size() : FirstSize(screen, units);
  const Vec2 corner = screen.Center() - size / 2;
  place.X = int(corner.X);
  place.Y = int(corner.Y);
  place.Width = int(size.X);
  place.Height = int(size.Y);
  return place;
}

void WindowFollower::Follow(WindowPlace seen, double seconds) {
  constexpr double moment = 0.5;
  if (!_isPlaceKnown) seen.X = _place.X, seen.Y = _place.Y;
  const bool isNew = seconds - _since < moment;
  if (seen.Fills()) {
    if (isNew) _place = _before;
    // Full screen, it may not be called maximised any more; that comes back with the frame.
    _place.IsMaximised = seen.IsMaximised || (seen.IsFullScreen && _place.IsMaximised);
    _place.IsFullScreen = seen.IsFullScreen;
    _since = -std::numeric_limits<double>::infinity();
  } else {
    if (!isNew) _before = _place;
    _place = seen;
    _since = seconds;
  }
}

}  // namespace engine

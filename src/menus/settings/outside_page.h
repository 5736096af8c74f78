#pragma once
#include <string>

#include "engine/scene/tween.h"

namespace menus {

// A page in the browser, by its name in the online settings. Rows that lead to one are there only
// when it has an address.
struct OutsidePage {
  static std::string Address(const std::string& name);
  static bool Exists(const std::string& name) { return !Address(name).empty(); }
  static void Open(const std::string& name);
};

// Lets the sound of a tap be heard before the game is covered, and takes a double tap for one.
class OutsideDelay {
 public:
  void Run(engine::Trackable* owner, std::function<void()> action) {
    constexpr float Seconds = 0.3f;
    if (!_opening.IsActive())
      _opening = engine::Tween::Call(owner, Seconds, std::move(action)).Unscaled();
  }

 private:
  engine::Tween _opening;
};

}  // namespace menus

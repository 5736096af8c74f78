#pragma once
#include <functional>
#include <string>

namespace ui {

// What logic that knows no windows may ask of the screen.
class IScreen {
 public:
  virtual ~IScreen() = default;

  // The name of the window on top; empty when there is none.
  virtual std::string TopScreenId() const = 0;
  // Draws the curtain, then goes on. The next scene lifts it.
  virtual void Cover(std::function<void()> onCovered) = 0;
};

}  // namespace ui

#pragma once
#include <optional>

#include "engine/base/event.h"
#include "engine/base/worker.h"

namespace menus {

// Lets the theme be dark when the desktop is, and light when that is light, for players who want
// it.
class SystemTheme : public engine::Trackable {
 public:
  SystemTheme();

  // Whether the desktop has said what it looks like. Some never do.
  bool IsKnown() const { return _isDark.has_value(); }
  // Asks it again; the answer comes in a later frame.
  void Ask();
  engine::Event<> Answered;

  // Changes the theme to what the desktop has said last, if the player wants that.
  void Follow() const;

 private:
  void OnAnswer(std::optional<bool> isDark);

  std::optional<bool> _isDark;
  engine::Worker _worker;
};

}  // namespace menus

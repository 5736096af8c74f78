#pragma once
#include <functional>
#include <optional>
#include <string>

#include "puzzle/contract/puzzle_types.h"

namespace menus {

struct OptionsWindowModel {
  puzzle::GameType GameType = puzzle::GameType::Default;
  std::optional<puzzle::GameMode> GameMode = {};  // of the level that they are opened in
  std::function<void()> OnWindowClosed;
  std::string From;
  std::function<void(const std::string& from)> SendAnalyticsEvent = {};  // the player is back again
};

// Opens the player's settings over the present window. Not bound while there are none.
class IOptionsWindow {
 public:
  virtual ~IOptionsWindow() = default;
  virtual void Open(const OptionsWindowModel& model) = 0;
};

}  // namespace menus

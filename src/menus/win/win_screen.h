#pragma once
#include "menus/contract/win_screen.h"

namespace menus {

// Opens the win screen for the kind of the level. The game is drawn until it has come.
class WinScreen : public IWinScreen {
 public:
  bool IsThere() const override { return true; }
  void Open(const WinScreenSettings& win) override;
};

}  // namespace menus

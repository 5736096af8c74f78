#pragma once
#include <string>
#include <vector>

#include "ui/contract/global_signals.h"

namespace menus {

// Which tabs the main screens have, and where they lead. Every screen with a tab bar asks it.
class ITabBarTabsProvider {
 public:
  virtual ~ITabBarTabsProvider() = default;
  // Those whose screens are there.
  virtual std::vector<ui::TabBarButtonType> GetTabs() const = 0;
  // Goes from one to another. `from` is the id of the screen whose bar was tapped.
  virtual void OnTabClicked(ui::TabBarButtonType currentTab, ui::TabBarButtonType clickedTab,
                            const std::string& from) = 0;
};

}  // namespace menus

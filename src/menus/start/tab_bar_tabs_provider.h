#pragma once
#include <string>
#include <vector>

#include "ui/contract/global_signals.h"

namespace menus {

// Which tabs the main screens have, and where they lead. Every screen with a tab bar asks it.
class TabBarTabsProvider : public engine::Trackable {
 public:
  // Those whose screens are there.
  std::vector<ui::TabBarButtonType> GetTabs() const;

  // Goes from one to another. `from` is the id of the screen whose bar was tapped.
  void OnTabClicked(ui::TabBarButtonType currentTab, ui::TabBarButtonType clickedTab,
                    const std::string& from);
  void OpenMenu(const std::string& from);
  // Closes the present window first.
  void OpenDc(const std::string& from);
  void OpenStatistics(ui::TabBarButtonType tab, const std::string& from);
};

}  // namespace menus

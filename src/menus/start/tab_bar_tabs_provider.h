/*
 * Lists the tabs and opens their screens, with no fields of its own to keep in step.
 */
#pragma once
#include "menus/contract/i_tab_bar_tabs_provider.h"

namespace menus {

class TabBarTabsProvider : public engine::Trackable, public ITabBarTabsProvider {
 public:
  std::vector<ui::TabBarButtonType> GetTabs() const override;
  void OnTabClicked(ui::TabBarButtonType currentTab, ui::TabBarButtonType clickedTab,
                    const std::string& from) override;
  void OpenMenu(const std::string& from);
  // Closes the present window first.
  void OpenDc(const std::string& from);
  // `tab` is the one being left; it only tells the stats module where the player came from.
  void OpenStatistics(ui::TabBarButtonType tab, const std::string& from);
};

}  // namespace menus

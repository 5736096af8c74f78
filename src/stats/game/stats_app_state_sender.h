#pragma once
#include "stats/collector/stats_types.h"
#include "stats/game/i_stats_wrapper.h"
#include "ui/contract/global_signals.h"
#include "ui/windows/i_windows_manager.h"

namespace stats {

// Where the statistics' screens lead.
class StatsAppStateSender {
 public:
  void OnStartOpening(OpenStatsSource source) { _source = source; }
  void OnTabBarClick(ui::TabBarButtonType tab);
  // Back to the screen that they lie over. On a tab of its own there is none: then out of the game.
  void OnBackEscape(ui::IWindowsManager& windows, ui::WindowTransition transition);
  // Whether there is an event with something to play.
  bool HasActiveEvent() const;
  // The button of a page without games.
  void RequestPlayGame(StatsOverallTabType tab);

 private:
  OpenStatsSource _source = OpenStatsSource::start_screen;
};

}  // namespace stats

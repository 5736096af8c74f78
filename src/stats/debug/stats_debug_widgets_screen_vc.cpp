/*
 * After the window is shown, FillRows gets the kept cards, the manager's trends, a way to make a
 * card below _cards and a way to put a trend's text on it.
 */
#include "stats/debug/stats_debug_widgets_screen_vc.h"

#include "core/container/project_context.h"
#include "stats/record/stats_manager.h"
#include "stats/screens/shared/fill_rows.h"

namespace stats {

void StatsDebugWidgetsScreenVc::AfterShow() {
  FillRows(
      _widgets, core::Service<StatsManager>().GetTrendsForScreenCast(),
      [this] { return _widgetTemplate.Get()->Instantiate<StatsWinScreenWidget>(_cards.Get()); },
      [](StatsWinScreenWidget& widget, const StatsTrendText& trend) {
        widget.DebugSetup(trend.Text);
      });
}

}  // namespace stats

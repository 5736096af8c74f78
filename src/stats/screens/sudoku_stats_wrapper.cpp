#include "stats/screens/sudoku_stats_wrapper.h"

#include "core/container/project_context.h"
#include "stats/screens/stats_overall_screen_vc.h"

namespace stats {

void SudokuStatsWrapper::OpenStatsScreen(OpenStatsSource source) {
  _sender.OnStartOpening(source);
  core::Service<ui::IWindowsManager>().Open<StatsOverallScreenVc>(
      {.IsModal = source == OpenStatsSource::win_screen});
}

}  // namespace stats

/*
 * Opens the statistics and hands out the message of a trend. OpenStatsScreen() tells the sender
 * first and then picks the window by source and device: a plain page, or from the win screen a
 * modal one, which is a sheet on a tablet and elsewhere a page that comes from below.
 */
#include "stats/screens/sudoku_stats_wrapper.h"

#include "core/container/project_context.h"
#include "core/util/screen_utils.h"
#include "stats/answers/stats_trends.h"
#include "stats/collector/stats_analytics.h"
#include "stats/screens/overall/stats_overall_screen_vc.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace stats {

using ui::LumoTransitionType;

void SudokuStatsWrapper::OpenStatsScreen(OpenStatsSource source) {
  _sender.OnStartOpening(source);
  auto& windows = core::Service<ui::IWindowsManager>();
  if (source != OpenStatsSource::win_screen) {
    windows.Open<StatsOverallScreenVc>(StatsOverallScreenSettings());
    return;
  }
  const StatsOverallScreenSettings settings{.IsModal = true};
  if (core::ScreenUtils::IsTablet())
    windows.Open<StatsOverallSheetVc>(settings,
                                      std::make_shared<ui::ModalWindowTransition>(
                                          LumoTransitionType::Forward, ui::ModalOpenType::New),
                                      true);
  else
    windows.Open<StatsOverallScreenVc>(
        settings, std::make_shared<ui::LumoTransition>(LumoTransitionType::Forward,
                                                       ui::LumoTransitionDirection::DownToUp));
}

std::string SudokuStatsWrapper::TellTrend() const {
  const auto& found = core::Service<StatsTrends>().GetTrend();
  // Without a trend the text is empty and nothing is reported.
  if (!found) return {};
  // To ask for the text counts as showing it: each call that finds a trend sends a report, so ask
  // only where the message is then seen.
  StatsAnalytics::TrendShown(engine::EnumName(found->Trend), found->Rating, found->LevelId,
                             found->Difficulty);
  return found->Message;
}

}  // namespace stats

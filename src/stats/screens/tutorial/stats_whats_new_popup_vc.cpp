/*
 * Announces the statistics and reports what the player does about it. The back key and the close
 * button both leave the window, but are reported as back and later. The other button is reported
 * as view and opens the statistics.
 */
#include "stats/screens/tutorial/stats_whats_new_popup_vc.h"

#include "core/container/project_context.h"
#include "stats/collector/stats_analytics.h"
#include "stats/game/i_stats_wrapper.h"

namespace stats {

using enum StatsAnalyticsWhatsNewAction;

namespace {

// Tools find it by its name, though nothing opens it yet.
[[maybe_unused]] const bool IsNamed = ui::IsNamedWindow<StatsWhatsNewPopupVc>;

}  // namespace

void StatsWhatsNewPopupVc::ShowLogic(ui::Action onComplete) {
  StatsAnalytics::WhatsNewShown();
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

void StatsWhatsNewPopupVc::OnSubscribe() {
  const auto close = [this](StatsAnalyticsWhatsNewAction action) {
    StatsAnalytics::WhatsNewAction(action);
    _manager->Back();
  };
  // The handlers hold copies of close, as the local one is gone by the time they run.
  BackBy([close] { close(back); });
  _buttonClose->Clicked.Add(WhileSubscribed(), [close] { close(later); });
  _buttonStats->Clicked.Add(WhileSubscribed(), [this] { OpenStats(); });
}

void StatsWhatsNewPopupVc::OpenStats() {
  StatsAnalytics::WhatsNewAction(view);
  // An empty std::function throws when it is called, hence the check.
  if (_settings.CallbackBeforeOpenStats) _settings.CallbackBeforeOpenStats();
  core::Service<IStatsWrapper>().OpenStatsScreen(OpenStatsSource::whats_new_popup);
}

}  // namespace stats

/*
 * Shows the message of the trend that was found, and hides the card where there is no trend or no
 * StatsTrends.
 */
#include "stats/screens/stats_win_screen_widget.h"

#include "core/container/project_context.h"
#include "stats/answers/stats_trends.h"

namespace stats {

void StatsWinScreenWidget::Show() {
  const auto* trends = core::ProjectContext::GetInstance<StatsTrends>();
  if (!trends || !trends->GetTrend()) return Hide();
  _trendText->SetText(trends->GetTrend()->Message);
  AbstractWidgetController::Show();
}

}  // namespace stats

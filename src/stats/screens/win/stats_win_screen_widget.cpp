/*
 * Fills the win screen's card about a trend and shows it. Init() sets icon and text ahead of time,
 * while Show() only chooses between showing and hiding and sends the report, so Init() must come
 * first. Both read the trend through Found().
 */
#include "stats/screens/win/stats_win_screen_widget.h"

#include "core/container/project_context.h"
#include "stats/answers/stats_trends.h"
#include "stats/collector/stats_analytics.h"
#include "stats/game/i_stats_wrapper.h"

namespace stats {

namespace {

// What a trend speaks of.
StatsItemType MetricOf(StatsTrend trend) {
  using enum StatsTrend;
  using enum StatsItemType;
  // Several trends may share a metric, as the four of the win rate do. A trend without a case gets
  // GamesWon, so a new one still has an icon.
  switch (trend) {
    case time_record:
      return BestTime;
    case points_record:
      return BestScore;
    case day_streak:
    case streak_game:
      return CurrentWinStreak;
    case win_streak:
      return BestWinStreak;
    case winrate_all:
    case winrate_all_total:
    case winrate_week:
    case winrate_week_total:
      return WinRate;
    case users_beat:
      return Rating;
    case average_time:
      return AverageTime;
    case average_point:
      return AverageScore;
    case zero_mistake_streak:
      return BestWinStreakNoMistake;
    case zero_mistake_game:
    case users_beat_mistakes:
      return GamesWonNoMistake;
    default:
      return GamesWon;
  }
}

const std::optional<StatsTrendFound>& Found() {
  // Found() returns a reference, so the empty answer must outlive the call.
  static const std::optional<StatsTrendFound> None;
  const auto* trends = core::ProjectContext::GetInstance<StatsTrends>();
  return trends ? trends->GetTrend() : None;
}

}  // namespace

// Its text is there from the start, so that the screen knows how much room it takes.
void StatsWinScreenWidget::Init() {
  const bool hasScreen = !core::Service<IStatsWrapper>().IsSilent();
  // The parent is switched, so what stands around the button goes with it.
  _seeAllButton->Owner().Parent()->SetActive(hasScreen);
  // Icon and text then stay as they were, which is not seen, as Show() hides the card.
  if (!Found()) return;
  _icon->SetMetric(MetricOf(Found()->Trend));
  _trendText->SetText(Found()->Message);
}

void StatsWinScreenWidget::Show() {
  const auto& found = Found();
  if (!found) return Hide();
  // Sent here and not in Init(), as the card counts as shown only now.
  StatsAnalytics::TrendShown(std::string(engine::EnumName(found->Trend)), found->Rating,
                             found->LevelId, found->Difficulty);
  AbstractWidgetController::Show();
}

void StatsWinScreenWidget::DebugSetup(const std::string& trend) {
  Init();
  Unsubscribe();  // it may have been set up before
  Subscribe();
  Owner().SetActive(true);
  // Replaces what Init() may have set from a real trend.
  _icon->SetMetric(StatsItemType::GamesWon);
  _trendText->SetText(trend);
}

void StatsWinScreenWidget::OnSeeAll() {
  core::Service<IStatsWrapper>().OpenStatsScreen(OpenStatsSource::win_screen);
}

}  // namespace stats

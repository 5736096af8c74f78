/*
 * Turns the statistics of one game type and period into the texts, numbers and arrows of a page.
 * The constructor does it in one go: it asks for the figures of the period and of the one before,
 * then sends the metrics of the tab through describe, section by section. The lambdas read Current
 * and previous, so both have to be filled before the first section is looked at.
 */
#include "stats/screens/overall/stats_overall_content.h"

#include "stats/answers/stats_periods.h"
#include "ui/localization/localized.h"

namespace stats {

StatsOverallContent::StatsOverallContent(const StatsManager& manager,
                                         const StatsOverallTabConfiguration& tab,
                                         StatsTimeFilter period, const engine::DateTime& today) {
  const StatsQueries queries(manager);
  const StatsGames games{tab.ItemsGameType};
  const int days = StatsTimeManipulator::GetDays(period);
  ExportStatsItem previous;
  // All time has no period before it, so previous stays empty and there is nothing to compare
  // with.
  if (period == StatsTimeFilter::AllTime) {
    Current = queries.GetStatsForOverall(games);
  } else {
    const StatsPeriod now = StatsTimeManipulator::GetPeriod(period, today);
    const StatsPeriod before = StatsTimeManipulator::GetPreviousPeriod(period, today);
    Current = queries.GetStatsForPeriod(now.From, now.To, games);
    previous = queries.GetStatsForPeriod(before.From, before.To, games);
  }

  // Sets Rating on the way, which stays 0 when there is no best rating or no shown section asks
  // for one. Without a rating the metric is left out, not shown as a dash.
  const auto rate = [&]() -> std::optional<StatsOverallFigure> {
    const auto best = queries.GetBestRating(days, tab.ItemsGameType);
    if (!best) return {};
    Rating = best->second;
    const std::string percent = StatsTexts::GetPercentLocalized(Rating);
    return StatsOverallFigure{StatsItemType::Rating,
                              percent,
                              ui::Localized("stats_metrics_rating_desc_all", percent),
                              {},
                              best->first};
  };
  const auto describe = [&](StatsItemType type) -> std::optional<StatsOverallFigure> {
    if (type == StatsItemType::Rating) return rate();
    const auto& metric = StatsParameterProvider::Of(type);
    // Numbers of games begin with 0; times, scores and shares can't be compared with nothing.
    const bool isCount = metric.HasMultiSelectableGraph || metric.IsAbsoluteValue;
    if (isCount || metric.HasPairData(Current, previous))
      return StatsOverallFigure{type, metric.GetTextValue(Current),
                                metric.GetShortDescription(Current, previous, days),
                                metric.GetProgress(Current, previous)};
    // A first best score of 700 ends here: it is shown, but with no progress and so no arrow. A
    // value that does not exist becomes a dash.
    return StatsOverallFigure{
        type, metric.GetRawValue(Current) ? metric.GetTextValue(Current) : "–",
        metric.GetShortDescription(Current, previous, StatsTimeManipulator::AllTime)};
  };
  for (const auto& section : tab.Sections) {
    if (!(tab.TabType == StatsOverallTabType::Tournaments
              ? manager.IsTournamentsHaveBeenShown()
              : queries.IsSectionAvailable(section.Section, Current)))
      continue;
    StatsOverallFigures figures{section.Section};
    for (const StatsItemType type : section.Items)
      if (auto figure = describe(type)) figures.Items.push_back(std::move(*figure));
    // A section whose one metric is a rating not yet known would be a bare title, so it is
    // dropped.
    if (!figures.Items.empty()) Sections.push_back(std::move(figures));
  }
}

}  // namespace stats

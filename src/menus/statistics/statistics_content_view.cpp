/*
 * Fills a page of the statistics and the panels on it. The page has each panel's figure written as
 * text and hands it over, then sets the line about beaten players and the reset button. Each Show
 * sets all of this anew, so it can be repeated whenever the records change.
 */
#include "menus/statistics/statistics_content_view.h"

#include "core/container/project_context.h"
#include "engine/base/math.h"
#include "stats/trends/i_users_beaten_percentile_provider.h"

namespace menus {

void InfoPanelViewController::Show(const StatisticsText& text) {
  _valueText->SetText(text.Value);
  _dynamicsText->SetText(text.Change);
  _dynamicsContainer->SetActive(text.State != DynamicsState::None);
  const bool isBetter = text.State == DynamicsState::Better;
  const auto color = engine::Paint::Named(isBetter ? "LumoGreen" : "LumoRed");
  _dynamicsText->SetPaint(color);
  _dynamicsArrow->SetPaint(color);
  // Better points up even if the number fell, as with a shorter time; worse turns the arrow over.
  _dynamicsArrow->Owner().SetScale({1, isBetter ? 1.0f : -1.0f});
}

void StatisticsContentView::Show(const StatisticsPageData& data) {
  // Each panel names its own figure, so a template can add or drop panels without a change here.
  for (InfoPanelViewController* panel : Owner().GetAllInChildren<InfoPanelViewController>())
    panel->Show(WriteFigure(panel->Figure(), data.Current, data.Previous));
  ShowUsersBeaten(data.Current);
  _resetButton->SetInteractable(data.CanReset);
}

// Whoever is not among the faster ones is not told so. Nobody knows how others do at the puzzles of
// the days.
void StatisticsContentView::ShowUsersBeaten(const std::optional<puzzle::StatisticsData>& data) {
  constexpr int MinValueToShow = 21;
  int beaten = 0;
  if (data && data->AverageTime && data->LevelDifficulty != puzzle::LevelDifficulty::Undefined)
    beaten = 100 - core::Service<stats::IUsersBeatenPercentileProvider>().GetPercentile(
                       data->LevelDifficulty,
                       static_cast<int>(engine::RoundHalfEven(*data->AverageTime)));
  // A percentile of 79 gives 21, the least that is shown. Without a usable average time it stays
  // 0, which hides the line.
  _usersBeaten->SetActive(beaten >= MinValueToShow);
  _usersBeatenText->SetKey("statistics_users_beaten", beaten);
}

}  // namespace menus

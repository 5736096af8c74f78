#include "menus/win/statistics_widget.h"

#include "board/status_bar/timer_text.h"
#include "core/container/project_context.h"
#include "stats/game/i_stats_wrapper.h"
#include "ui/localization/localization_extension.h"
#include "ui/localization/localized.h"

namespace menus {

void StatisticsWidget::Configure(const WinScreenSettings& win,
                                 std::function<void()> openStatistics) {
  const puzzle::GameType type = ToGameType(win.LevelMetaInfo.get());
  // The detailed statistics have a card of their own for all that.
  const bool isTold = !core::Service<stats::IStatsWrapper>().IsStatsModuleEnabled();
  const bool hasHeader = isTold && type != puzzle::GameType::LiveOps;
  // Elsewhere the trend stands right below the title.
  const bool hasTrend = isTold && win.Trend && type == puzzle::GameType::DailyChallenge;
  _headerParent->SetActive(hasHeader);
  _trendsParent->SetActive(hasTrend);
  if (hasTrend) _trend->SetText(win.Trend->Description);

  const auto show = [](engine::Node& place, bool isThere,
                       const std::function<std::string()>& text) {
    place.SetActive(isThere);
    if (isThere) place.Find("_value")->Get<engine::Text>()->SetText(text());
  };
  show(*_difficulty, win.Difficulty != puzzle::LevelDifficulty::Undefined, [&] {
    return ui::Localized(ui::LocalizationExtension::ToLocalizationKeyWinScreen(win.Difficulty));
  });
  show(*_time, win.Time >= 0, [&] { return board::TimerText(win.Time); });
  show(*_score, win.Score >= 0, [&] { return ui::Localized(win.Score); });

  _openStatistics = std::move(openStatistics);
  _separator->SetActive(hasHeader || hasTrend);
}

}  // namespace menus

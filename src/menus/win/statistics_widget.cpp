/*
 * Fills the statistics card of a win screen: each part is shown or hidden by whether there is
 * something to say, and the callback that leads to the statistics is kept for later.
 */
#include "menus/win/statistics_widget.h"

#include "board/status_bar/timer_text.h"
#include "core/container/project_context.h"
#include "stats/game/i_stats_wrapper.h"
#include "ui/localization/localization_extension.h"
#include "ui/localization/localized.h"

namespace menus {

void StatisticsWidget::Configure(const WinScreenSettings& win, const std::string& trend,
                                 std::function<void()> openStatistics) {
  const bool hasHeader = ToGameType(win.LevelMetaInfo.get()) != puzzle::GameType::LiveOps;
  _headerParent->SetActive(hasHeader);
  // Stands in for the header only if there is a trend to carry: an event's level without one shows
  // neither.
  _noHeader->SetActive(!hasHeader && !trend.empty());
  _trendsParent->SetActive(!trend.empty());
  _trend->SetText(trend);
  _moreParent->SetActive(!core::Service<stats::IStatsWrapper>().IsSilent());

  // The text comes as a function so that it is made only for a value that is there; an undefined
  // difficulty is never looked up.
  const auto show = [](engine::Node& place, bool isThere,
                       const std::function<std::string()>& text) {
    place.SetActive(isThere);
    if (isThere) place.Find("_value")->Get<engine::Text>()->SetText(text());
  };
  show(*_difficulty, win.Difficulty != puzzle::LevelDifficulty::Undefined, [&] {
    return ui::Localized(ui::LocalizationExtension::ToLocalizationKeyWinScreen(win.Difficulty));
  });
  // A negative number means that there is no value: a time of 0 is shown, -1 hides its place. The
  // score follows the same rule.
  show(*_time, win.Time >= 0, [&] { return board::TimerText(win.Time); });
  show(*_score, win.Score >= 0, [&] { return ui::Localized(win.Score); });

  _openStatistics = std::move(openStatistics);
  _separator->SetActive(hasHeader || !trend.empty());
}

}  // namespace menus

/*
 * Creates the debug buttons from a template under the persistent world's root and ties each to the
 * window or the picture run that it starts. Make also gives the statistics manager, if there is
 * one, AllTrends as its source of sample sentences.
 */
#include "stats/debug/stats_debug_buttons.h"

#include "core/container/project_context.h"
#include "stats/debug/stats_debug_widgets_screen_vc.h"
#include "stats/debug/stats_trends_screen_cast_screen_vc.h"
#include "stats/debug/trends_test_window.h"
#include "ui/localization/localized.h"

namespace stats {

using core::Service;

void StatsDebugButtons::Make() {
  if (auto* manager = core::ProjectContext::GetInstance<StatsManager>())
    manager->TrendsForScreenCast = AllTrends;
  engine::Template::Named("stats/debug/buttons")
      ->Instantiate(&engine::World::Get().Persistent().Root());
}

// Tries each trend under two keys, such as "stats_trend_time_record" and the same with "_1" behind
// it. Time trends are filled with "10:52", the others with 12 and 3; a key whose text comes out
// empty is left out.
std::vector<StatsTrendText> StatsDebugButtons::AllTrends() {
  const std::string time = "10:52";
  std::vector<StatsTrendText> trends;
  for (const StatsTrend trend : engine::EnumValues<StatsTrend>()) {
    const std::string name(engine::EnumName(trend));
    const bool isTime = trend == StatsTrend::time_record || trend == StatsTrend::average_time;
    for (const std::string plural : {"", "_1"}) {
      const std::string key = "stats_trend_" + name + plural;
      std::string text = isTime ? ui::Localized(key, time) : ui::Localized(key, 12, 3);
      if (!text.empty()) trends.push_back({name, plural, std::move(text)});
    }
  }
  return trends;
}

void StatsDebugButtons::OnCreate() {
  _trendsButton->Clicked.Add(this,
                             [] { Service<ui::IWindowsManager>().Open<TrendsTestWindow>(true); });
  // Without a statistics manager these three buttons are hidden, and only the one for trends is
  // left as it was.
  const bool hasStatistics = core::ProjectContext::GetInstance<StatsManager>();
  for (const auto& button : {_sentencesButton, _namesButton, _picturesButton})
    button->Owner().SetActive(hasStatistics);
  _sentencesButton->Clicked.Add(
      this, [] { Service<ui::IWindowsManager>().Open<StatsDebugWidgetsScreenVc>(true); });
  _namesButton->Clicked.Add(this, [] {
    Service<ui::IWindowsManager>().Open<StatsTrendsScreenCastScreenVc>(
        StatsTrendsScreenCastScreenSettings(), true);
  });
  // No parameters are passed, so no language, theme or screen is singled out.
  _picturesButton->Clicked.Add(this, [this] { _caster.Run({}); });
}

}  // namespace stats

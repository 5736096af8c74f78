#include "stats/debug/stats_debug_buttons.h"

#include "core/container/project_context.h"
#include "stats/debug/screen_cast_providers.h"
#include "stats/debug/stats_debug_widgets_screen_vc.h"
#include "stats/debug/stats_instruction_provider.h"
#include "stats/debug/stats_trends_screen_cast_screen_vc.h"
#include "ui/localization/localization_controller.h"
#include "ui/localization/localized.h"

namespace stats {

using core::Service;

void StatsDebugButtons::Make() {
  auto* manager = core::ProjectContext::GetInstance<StatsManager>();
  if (!manager) return;  // they are switched off
  manager->TrendsForScreenCast = AllTrends;
  engine::Template::Named("stats/debug/buttons")
      ->Instantiate(&engine::World::Get().Persistent().Root());
}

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
  _sentencesButton->Clicked.Add(
      this, [] { Service<ui::IWindowsManager>().Open<StatsDebugWidgetsScreenVc>(true); });
  _namesButton->Clicked.Add(this, [] {
    Service<ui::IWindowsManager>().Open<StatsTrendsScreenCastScreenVc>(
        StatsTrendsScreenCastScreenSettings(), true);
  });
  _picturesButton->Clicked.Add<&StatsDebugButtons::TakePictures>(this);
}

void StatsDebugButtons::TakePictures() {
  auto& localization = Service<ui::LocalizationController>();
  const auto setLanguage = [&localization](const std::string& code) {
    localization.SetLanguage(code);
  };
  _caster = std::make_unique<ScreenCaster>(
      std::make_shared<EngineScreenshotMaker>(),
      std::make_shared<LocalizationConditions>(localization.GetLanguagesListUnique(), setLanguage),
      std::make_shared<CommonScreenPathProvider>(true));
  _caster->Finished = [setLanguage, before = localization.GetActual()] { setLanguage(before); };
  _caster->StartMenuIteration(std::make_shared<StatsInstructionProvider>(
      Service<StatsManager>(), Service<ui::IWindowsManager>()));
}

}  // namespace stats

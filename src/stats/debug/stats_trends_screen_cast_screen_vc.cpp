#include "stats/debug/stats_trends_screen_cast_screen_vc.h"

#include "core/container/project_context.h"

namespace stats {

void StatsTrendsScreenCastScreenVc::Open(StatsTrendsScreenCastScreenSettings settings) {
  _cards->DestroyChildren();
  for (const auto& trend : core::Service<StatsManager>().GetTrendsForScreenCast())
    _itemTemplate.Get()->Instantiate<StatsTrendScreenCastItem>(_cards.Get())->SetTexts(trend);
  _scrollPosition = settings.ScrollPosition;
}

// The list has a place to go to once it is there.
void StatsTrendsScreenCastScreenVc::ShowLogic(ui::Action onComplete) {
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  _scroll->SetNormalizedPosition(_scrollPosition);
}

}  // namespace stats

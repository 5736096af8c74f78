#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "stats/screens/shared/stats_metric_icon.h"
#include "ui/kit/abstract_widget_controller.h"

namespace stats {

// The card of the win screen that says what was special about the game, and leads to all
// statistics.
class StatsWinScreenWidget : public ui::AbstractWidgetController {
 public:
  void Subscribe() override { _seeAllButton->Clicked.Add<&StatsWinScreenWidget::OnSeeAll>(this); }
  void Unsubscribe() override {
    _seeAllButton->Clicked.Remove<&StatsWinScreenWidget::OnSeeAll>(this);
  }
  void Init() override;
  void Show() override;
  // Says something else, to look at.
  void DebugSetup(const std::string& trend);

 private:
  void OnSeeAll();

  engine::Ref<StatsMetricIcon> _icon;
  engine::Ref<engine::Text> _trendText;
  engine::Ref<engine::Button> _seeAllButton;

 public:
  using Described =
      engine::Extends<AbstractWidgetController, &StatsWinScreenWidget::_icon,
                      &StatsWinScreenWidget::_trendText, &StatsWinScreenWidget::_seeAllButton>;
};
inline const bool StatsWinScreenWidgetKnown = engine::Know<StatsWinScreenWidget>();

}  // namespace stats

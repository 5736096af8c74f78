#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "ui/kit/abstract_widget_controller.h"

namespace stats {

// The card of the win screen that says what was special about the game, and leads to all statistics.
class StatsWinScreenWidget : public ui::AbstractWidgetController {
 public:
  void Show() override;

 private:
  engine::Ref<engine::Text> _trendText;

 public:
  using Described = engine::Extends<AbstractWidgetController, &StatsWinScreenWidget::_trendText>;
};
inline const bool StatsWinScreenWidgetKnown = engine::Know<StatsWinScreenWidget>();

}  // namespace stats

/*
 * Fills a card of the win screen and hands a press on its button to a callback from outside.
 * Configure takes the win's settings, the trend text and that callback, and OnMore runs it while
 * the card is subscribed. The nodes and controls are listed in Described, through which the engine
 * learns of them.
 */
#pragma once
#include <functional>

#include "engine/ui/controls/button.h"
#include "engine/ui/graphics/text.h"
#include "menus/contract/win_screen.h"
#include "ui/kit/abstract_widget_controller.h"

namespace menus {

// The card of the win screens that tells what the level was like, and leads to all statistics.
class StatisticsWidget : public ui::AbstractWidgetController {
 public:
  void Configure(const WinScreenSettings& win, const std::string& trend,
                 std::function<void()> openStatistics);

  // The handler is named by its method and this object, so Unsubscribe has to give the same pair
  // to take it off.
  void Subscribe() override { _moreButton->Clicked.Add<&StatisticsWidget::OnMore>(this); }
  void Unsubscribe() override { _moreButton->Clicked.Remove<&StatisticsWidget::OnMore>(this); }

 private:
  // Calling an empty std::function throws, so the callback has to be set before a click can come.
  void OnMore() { _openStatistics(); }

  engine::Ref<engine::Node> _headerParent, _noHeader, _trendsParent, _moreParent, _separator;
  engine::Ref<engine::Node> _difficulty, _time, _score;
  engine::Ref<engine::Text> _trend;
  engine::Ref<engine::Button> _moreButton;
  std::function<void()> _openStatistics;

 public:
  using Described = engine::Extends<
      AbstractWidgetController, &StatisticsWidget::_headerParent, &StatisticsWidget::_noHeader,
      &StatisticsWidget::_trendsParent, &StatisticsWidget::_moreParent,
      &StatisticsWidget::_separator, &StatisticsWidget::_difficulty, &StatisticsWidget::_time,
      &StatisticsWidget::_score, &StatisticsWidget::_trend, &StatisticsWidget::_moreButton>;
};
inline const bool StatisticsWidgetKnown = engine::Know<StatisticsWidget>();

}  // namespace menus

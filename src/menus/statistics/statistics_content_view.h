#pragma once
#include "engine/ui/controls/button.h"
#include "engine/ui/controls/scroll_view.h"
#include "engine/ui/graphics/text.h"
#include "menus/statistics/statistics_figures.h"

namespace menus {

// One figure on a card of its own.
class InfoPanelViewController : public engine::Component {
 public:
  StatisticsFigure Figure() const { return figure; }
  void Show(const StatisticsText& text);

 private:
  StatisticsFigure figure = StatisticsFigure::GamesStarted;
  engine::Ref<engine::Text> _valueText, _dynamicsText;
  engine::Ref<engine::Node> _dynamicsContainer;
  engine::Ref<engine::Graphic> _dynamicsArrow;  // it points up

 public:
  using Described =
      engine::Fields<&InfoPanelViewController::figure, &InfoPanelViewController::_valueText,
                     &InfoPanelViewController::_dynamicsText,
                     &InfoPanelViewController::_dynamicsContainer,
                     &InfoPanelViewController::_dynamicsArrow>;
};
inline const bool InfoPanelViewControllerKnown = engine::Know<InfoPanelViewController>();

// What a page of the statistics is filled with.
struct StatisticsPageData {
  std::optional<puzzle::StatisticsData> Current, Previous;
  bool CanReset = false;  // there is something to lose, in whatever period
};

// A page of the statistics: the panels that its template has.
class StatisticsContentView : public engine::Component {
 public:
  void Show(const StatisticsPageData& data);
  void SetScroll(float position) {
    _scrollRect->SetNormalizedPosition({0, position});
  }  // 1: the top
  engine::Button& ResetButton() const { return *_resetButton; }

 private:
  void ShowUsersBeaten(const std::optional<puzzle::StatisticsData>& data);

  engine::Ref<engine::ScrollView> _scrollRect;
  engine::Ref<engine::Button> _resetButton;
  engine::Ref<engine::Node> _usersBeaten;
  engine::Ref<engine::Text> _usersBeatenText;

 public:
  using Described =
      engine::Fields<&StatisticsContentView::_scrollRect, &StatisticsContentView::_resetButton,
                     &StatisticsContentView::_usersBeaten,
                     &StatisticsContentView::_usersBeatenText>;
};
inline const bool StatisticsContentViewKnown = engine::Know<StatisticsContentView>();

}  // namespace menus

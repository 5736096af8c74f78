/*
 * Declares the page of one metric, the settings it is opened with, and a variant that differs only
 * in its transition on the way back. The question holds the present choice, and the two filter
 * lists turn the indices of the toggles back into game types and difficulty keys. Open fills all
 * three, so it has to come before any rebuild.
 */
#pragma once
#include "engine/ui/controls/scroll_view.h"
#include "stats/screens/detail/stats_graphic_controller.h"
#include "stats/screens/detail/stats_highlight_item.h"
#include "stats/screens/shared/lumo_toggle_group_extended.h"
#include "stats/screens/shared/stats_segmented_interval_controller.h"
#include "ui/windows/windows.h"

namespace stats {

struct StatsDetailedScreenSettings {
  StatsItemType ItemType = StatsItemType::GamesWon;
  StatsGameType GameType = StatsGameType::All;
  StatsTimeFilter Period = StatsTimeFilter::Last7;
  // The page only hands this to the analytics; the way back depends on the class that is opened,
  // not on this flag.
  bool IsModal = false;         // over the win screen
  // Also names the single difficulty that stays where difficulties are not available.
  std::optional<int> Dif = {};  // the first one where none is named
};

// All there is to know of one metric: its chart, and the last days against those before.
class StatsDetailedScreenVc : public ui::AbstractWindowViewController,
                              public ui::IOpen<StatsDetailedScreenSettings> {
 public:
  std::string ScreenId() const override { return "stats_detailed"; }
  void Open(StatsDetailedScreenSettings settings) override;
  static StatsDetailedScreenSettings Example() { return {.Period = StatsTimeFilter::Last30}; }

 protected:
  virtual ui::WindowTransition WayBack() const;

 private:
  void OnInit() override;
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;
  void AfterHide() override;
  void ApplyLocalization(const std::string& languageCode) override;

  void SetupFilters();
  void Rebuild();
  void BuildGraphAndTop(bool isAnimated);
  void CreateHighlightsItems();
  StatsPeriod Period() const;
  // Looked up from the question each time, so there is no second copy of the metric to keep in
  // step.
  const StatsParameterProvider& Metric() const {
    return StatsParameterProvider::Of(_question.ItemType);
  }

  engine::TemplateRef _highlightTemplate;
  engine::Ref<engine::Text> _title, _value, _unit, _dates;
  engine::Ref<engine::Button> _backButton, _helpButton;
  engine::Ref<LumoToggleGroupExtended> _gameTypes, _difficulties;
  engine::Ref<StatsSegmentedIntervalController> _periods;
  engine::Ref<StatsGraphicController> _chart;
  engine::Ref<engine::Node> _highlights;
  // May be missing, so AfterHide checks it before use.
  engine::OptionalRef<engine::ScrollView> _scroll;

  // The metric is set by Open alone; the toggles change the other parts.
  StatsChartQuestion _question;
  // In the order of the toggle's items, as a selected index is looked up here.
  std::vector<StatsGameType> _gameTypeFilters;
  // Also in the toggle's order. It is empty until Open has run.
  std::vector<StatsParameterDifficultFilter> _availableDifficulties;
  // Plain pointers to the cards instantiated under _highlights.
  std::vector<StatsHighlightItem*> _items;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsDetailedScreenVc::_highlightTemplate,
                      &StatsDetailedScreenVc::_title, &StatsDetailedScreenVc::_value,
                      &StatsDetailedScreenVc::_unit, &StatsDetailedScreenVc::_dates,
                      &StatsDetailedScreenVc::_backButton, &StatsDetailedScreenVc::_helpButton,
                      &StatsDetailedScreenVc::_gameTypes, &StatsDetailedScreenVc::_difficulties,
                      &StatsDetailedScreenVc::_periods, &StatsDetailedScreenVc::_chart,
                      &StatsDetailedScreenVc::_highlights, &StatsDetailedScreenVc::_scroll>;
};
inline const bool StatsDetailedScreenVcKnown = engine::Know<StatsDetailedScreenVc>();

// The same in the sheet over the win screen of a tablet.
class StatsDetailedSheetVc : public StatsDetailedScreenVc {
  // Private here, yet reached by the virtual call in the base's back handler.
  ui::WindowTransition WayBack() const override;

 public:
  using Described = engine::Extends<StatsDetailedScreenVc>;
};
inline const bool StatsDetailedSheetVcKnown = engine::Know<StatsDetailedSheetVc>();

}  // namespace stats

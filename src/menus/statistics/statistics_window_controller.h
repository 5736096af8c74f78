#pragma once
#include "menus/statistics/statistics_content_view.h"
#include "menus/statistics/statistics_scroll_controller.h"
#include "menus/statistics/statistics_window.h"
#include "puzzle/progress/game_constants.h"
#include "ui/kit/tab_bar_controller.h"
#include "ui/windows/windows.h"

namespace menus {

// Names a page of the statistics, and leads there.
class StatisticsTab : public engine::Button {
 public:
  void Name(const std::string& key) { _label->SetKey(key); }
  void SetChosen(bool isChosen);

 private:
  engine::Ref<engine::Text> _label;
  engine::Ref<engine::Node> _mark;

 public:
  using Described = engine::Extends<Button, &StatisticsTab::_label, &StatisticsTab::_mark>;
};
inline const bool StatisticsTabKnown = engine::Know<StatisticsTab>();

// The game's own statistics, counted from the saved games: a page for each difficulty, and one for
// the puzzles of the days. It is one of the main screens, or lies over a win screen.
class StatisticsWindowController : public ui::AbstractWindowViewController,
                                   public ui::IOpen<StatisticsWindowSettings> {
 public:
  std::string ScreenId() const override { return puzzle::WindowsId::Statistics; }
  void Open(StatisticsWindowSettings settings) override;
  static StatisticsWindowSettings Example() { return {.IsTabBar = true}; }

 private:
  void OnInit() override;
  void OnSubscribe() override;
  void AfterHide() override;

  // Pages: the difficulties in their order, and Undefined for the puzzles of the days.
  void MakePage(puzzle::LevelDifficulty difficulty);
  StatisticsPageData Count(puzzle::LevelDifficulty difficulty) const;
  void RefreshAll();
  puzzle::LevelDifficulty Difficulty() const { return _difficulties.at(_pages->CurrentPage()); }
  puzzle::GameType GameType() const;
  void ShowTab(int page, bool animate);
  void ShowEdges();

  void OnPageChanged(int page);
  void OnTabBar(ui::TabBarButtonType type);
  void OnClose();
  void OnFilter();
  void OnPeriodSelected(std::optional<StatisticsPeriod> period);
  void OnReset();
  void OnResetAnswered(bool isAccepted);

  engine::TemplateRef tabTemplate, difficultyPage, dayPage;
  engine::Ref<StatisticsScrollController> _pages;
  engine::Ref<engine::ScrollView> _tabs;
  engine::Ref<ui::TabBarController> _tabBar;
  engine::Ref<engine::Button> _closeButton, _filterButton;
  engine::Ref<engine::Node> _filterDot;
  engine::Ref<engine::Node> _leftGradient, _rightGradient;  // where the row of tabs goes on

  std::vector<puzzle::LevelDifficulty> _difficulties;
  std::vector<StatisticsContentView*> _views;
  std::vector<StatisticsTab*> _tabButtons;
  StatisticsWindowSettings _settings;
  StatisticsPeriod _period = StatisticsPeriod::AllTime;
  bool _openCalendarRequested = false;

 public:
  using Described = engine::Extends<
      AbstractWindowViewController, &StatisticsWindowController::tabTemplate,
      &StatisticsWindowController::difficultyPage, &StatisticsWindowController::dayPage,
      &StatisticsWindowController::_pages, &StatisticsWindowController::_tabs,
      &StatisticsWindowController::_tabBar, &StatisticsWindowController::_closeButton,
      &StatisticsWindowController::_filterButton, &StatisticsWindowController::_filterDot,
      &StatisticsWindowController::_leftGradient, &StatisticsWindowController::_rightGradient>;
};
inline const bool StatisticsWindowControllerKnown = engine::Know<StatisticsWindowController>();

// Opens it in place of the present window of the scene.
class StatisticsWindow : public IStatisticsWindow {
 public:
  void Open(const StatisticsWindowSettings& settings) override;
};

}  // namespace menus

/*
 * Declares the statistics page as a window that is opened with settings, and a variant of it that
 * is a sheet. Both share all the logic; the sheet merely answers IsSheet differently, which
 * changes the transitions and the kind of detail window. What is shown follows from the tab, the
 * period and the day, and _shown holds the latest result.
 */
#pragma once
#include "engine/ui/controls/scroll_view.h"
#include "stats/screens/overall/stats_overall_section.h"
#include "stats/screens/overall/stats_stub.h"
#include "stats/screens/shared/lumo_toggle_group_extended.h"
#include "stats/screens/shared/stats_segmented_interval_controller.h"
#include "ui/kit/tab_bar_controller.h"
#include "ui/windows/windows.h"

namespace stats {

struct StatsOverallScreenSettings {
  bool IsModal = false;  // over the win screen
};

// The player's statistics on one page, for each kind of game and each period. It is one of the main
// screens, or lies over a win screen.
class StatsOverallScreenVc : public ui::AbstractWindowViewController,
                             public ui::IOpen<StatsOverallScreenSettings> {
 public:
  std::string ScreenId() const override { return "stats_overall"; }
  // Loads the tabs and resets the choice, but builds no content; that happens when the window is
  // shown.
  void Open(StatsOverallScreenSettings settings) override;
  static StatsOverallScreenSettings Example() { return {}; }

 protected:
  // As a sheet its pages come in each other's place.
  virtual bool IsSheet() const { return false; }

 private:
  void OnInit() override;
  void ApplyLocalization(const std::string& languageCode) override;
  void ShowLogic(ui::Action onComplete) override;
  void OnSubscribe() override;

  // Valid only after Open has filled _tabs; before that, at() throws.
  const StatsOverallTabConfiguration& Tab() const { return _tabs.at(_tab); }
  StatsOverallSection* MakeSection();
  void RebuildContent();
  void RebuildAnimated();
  engine::Routine ShowTutorialFirst();
  void OnTutorial(StatsTutorialPlacement placement);
  void OnItemClick(const StatsOverallFigure& figure);
  void OnClose();

  engine::TemplateRef _sectionTemplate;
  engine::Ref<LumoToggleGroupExtended> _gameTypes;
  engine::Ref<StatsSegmentedIntervalController> _periods;
  engine::Ref<engine::Button> _helpButton, _closeButton;
  // A layout may do without it; where it exists, it is hidden while the page is modal.
  engine::OptionalRef<ui::TabBarController> _tabBar;
  engine::Ref<engine::CanvasGroup> _page;
  engine::Ref<engine::ScrollView> _scroll;
  engine::Ref<engine::Node> _sectionsParent;
  engine::Ref<StatsStub> _stub;

  StatsOverallScreenSettings _settings;
  std::vector<StatsOverallTabConfiguration> _tabs;
  // An index into _tabs, changed at once on a tap, before the page has faded out.
  std::size_t _tab = 0;
  // In the order of the content's sections. FillRows gets them back at each rebuild and calls
  // MakeSection for new ones.
  std::vector<StatsOverallSection*> _sections;
  // Empty until the first rebuild, which is how ApplyLocalization tells whether there is anything
  // to translate.
  std::optional<StatsOverallContent> _shown;
  // The running change of page; it is killed before another starts, so that two fades do not work
  // on the same alpha.
  engine::Tween _change;

 public:
  using Described =
      engine::Extends<AbstractWindowViewController, &StatsOverallScreenVc::_sectionTemplate,
                      &StatsOverallScreenVc::_gameTypes, &StatsOverallScreenVc::_periods,
                      &StatsOverallScreenVc::_helpButton, &StatsOverallScreenVc::_closeButton,
                      &StatsOverallScreenVc::_tabBar, &StatsOverallScreenVc::_page,
                      &StatsOverallScreenVc::_scroll, &StatsOverallScreenVc::_sectionsParent,
                      &StatsOverallScreenVc::_stub>;
};
inline const bool StatsOverallScreenVcKnown = engine::Know<StatsOverallScreenVc>();

// The same as a sheet over the win screen of a tablet.
class StatsOverallSheetVc : public StatsOverallScreenVc {
 public:
  // A sheet lies over a win screen, so its example is modal, unlike that of the base class.
  static StatsOverallScreenSettings Example() { return {.IsModal = true}; }

 private:
  bool IsSheet() const override { return true; }

 public:
  using Described = engine::Extends<StatsOverallScreenVc>;
};
inline const bool StatsOverallSheetVcKnown = engine::Know<StatsOverallSheetVc>();

}  // namespace stats

/*
 * Runs the statistics page: it picks a tab and a period, builds a StatsOverallContent from them
 * and fills the sections with it, or shows the stub when there are none. Open has to come first,
 * since it loads the tabs that Tab() reads; ShowLogic then builds the content, and OnSubscribe
 * connects the controls and reports what is shown. A new tab or period goes through
 * RebuildAnimated, while a new day, a new language and showing the window rebuild at once.
 */
#include "stats/screens/overall/stats_overall_screen_vc.h"

#include "core/container/project_context.h"
#include "menus/contract/i_tab_bar_tabs_provider.h"
#include "stats/collector/stats_analytics.h"
#include "stats/game/stats_app_state_sender.h"
#include "stats/screens/detail/stats_detailed_screen_vc.h"
#include "stats/screens/overall/stats_patch.h"
#include "stats/screens/shared/fill_rows.h"
#include "stats/screens/shared/stats_day.h"
#include "stats/screens/tutorial/stats_tutorial_popup_vc.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace stats {

using core::Service;
using ui::LumoTransitionType;
using ui::TabBarButtonType;

// Opening -----------------------------------------------------------------------------------------

void StatsOverallScreenVc::Open(StatsOverallScreenSettings settings) {
  _settings = settings;
  _tabs = StatsQueries(Service<StatsManager>()).GetConfigurations();
  // The page starts again at the first tab and the last seven days, whatever was chosen when it
  // was last open.
  _tab = 0;
  std::vector<LumoToggleGroupExtended::Item> items;
  for (const auto& tab : _tabs) items.push_back({tab.TitleKey, "accent"});
  _gameTypes->Setup(items, 0, {});
  _periods->Rebuild(StatsTimeFilter::Last7);
  _closeButton->Owner().SetActive(_settings.IsModal);
  if (_tabBar) _tabBar->Owner().SetActive(!_settings.IsModal);
  _scroll->SetNormalizedPosition({0, 1});
}

void StatsOverallScreenVc::OnInit() {
  // The page compares periods that end today, so it has to be rebuilt when the date changes while
  // it is open.
  Owner().Add<StatsDay>().Changed.Add<&StatsOverallScreenVc::RebuildContent>(this);
}

void StatsOverallScreenVc::ApplyLocalization(const std::string& languageCode) {
  AbstractWindowViewController::ApplyLocalization(languageCode);
  _periods->Rebuild(_periods->Current());
  // The language can be applied before the page was first built, when there may be no tabs yet for
  // Tab() to return.
  if (_shown) RebuildContent();
}

// Also when the player comes back: there may be new games.
void StatsOverallScreenVc::ShowLogic(ui::Action onComplete) {
  // A fade still under way would rebuild a second time later, and stopping it alone could leave
  // the page half transparent; hence the alpha of 1.
  _change.Kill();
  _page->SetAlpha(1);
  RebuildContent();
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
}

// What is seen ------------------------------------------------------------------------------------

void StatsOverallScreenVc::RebuildContent() {
  const auto& manager = Service<StatsManager>();
  // Kept after the rebuild, because OnSubscribe reports its figures.
  _shown.emplace(manager, Tab(), _periods->Current(), StatsTime::Today());
  const auto& figures = _shown->Sections;
  FillRows(
      _sections, figures, [this] { return MakeSection(); },
      [](StatsOverallSection& section, const StatsOverallFigures& own) { section.Setup(own); });
  // Has to wait until all sections have their figures: which patches share a row, and so how wide
  // an item is, depends on all of them. Only a layout with a quilt needs it.
  if (auto* quilt = _sectionsParent->Get<StatsQuiltGroup>()) quilt->PlaceBadges();
  _scroll->Owner().SetActive(!figures.empty());
  _stub->Owner().SetActive(figures.empty());
  if (!figures.empty()) return;
  const auto type = Tab().TabType;
  if (type == StatsOverallTabType::Tournaments) return _stub->Setup(false, false);
  // The sender is asked for an active event only on the events tab; for the other types that reach
  // this call the second argument is simply true.
  _stub->Setup(
      StatsQueries(manager).HasAnyFinishedLevel(Tab().ItemsGameType),
      type != StatsOverallTabType::Events || Service<StatsAppStateSender>().HasActiveEvent());
}

StatsOverallSection* StatsOverallScreenVc::MakeSection() {
  auto* section = _sectionTemplate.Get()->Instantiate<StatsOverallSection>(_sectionsParent.Get());
  // Connected where the section is made and not where it is filled, so that filling it again does
  // not add a second handler.
  section->Clicked.Add<&StatsOverallScreenVc::OnItemClick>(this);
  return section;
}

// One that comes while the last one is under way begins where that was.
void StatsOverallScreenVc::RebuildAnimated() {
  // The old page fades out for 0.35 s, the new one is built unseen, and after 0.1 s it fades in
  // for another 0.35 s. The rebuild reads tab and period when it runs, so after several quick taps
  // the last choice counts.
  constexpr float Seconds = 0.35f, Pause = 0.1f;
  _change.Kill();
  _change = engine::Sequence(this)
                .Append(FadeTo(*_page, 0, Seconds).Ease(engine::Ease::InCubic))
                .Call([this] { RebuildContent(); })
                .Wait(Pause)
                .Append(FadeTo(*_page, 1, Seconds).Ease(engine::Ease::OutCubic))
                .Unscaled();
}

// What the player does ----------------------------------------------------------------------------

void StatsOverallScreenVc::OnSubscribe() {
  // Over a win screen, back and the close button both run OnClose, which brings its own
  // transition; as a main screen, escape passes an empty one.
  if (_settings.IsModal)
    BackBy([this] { OnClose(); }, _closeButton);
  else
    _manager->OnEscape = [this] { Service<StatsAppStateSender>().OnBackEscape(*_manager, {}); };
  _helpButton->Clicked.Add(WhileSubscribed(),
                           [this] { OnTutorial(StatsTutorialPlacement::statistics_main); });
  _gameTypes->ValueChanged.Add(WhileSubscribed(), [this](const std::vector<int>& selected) {
    // The toggles were made from _tabs in order, so the selected index is also the index of the
    // tab.
    _tab = static_cast<std::size_t>(selected[0]);
    RebuildAnimated();
  });
  _periods->Changed.Add(WhileSubscribed(), [this](StatsTimeFilter) { RebuildAnimated(); });
  _stub->Played().Add(WhileSubscribed(),
                      [this] { Service<StatsAppStateSender>().RequestPlayGame(Tab().TabType); });
  if (_tabBar && !_settings.IsModal) {
    _tabBar->SetButtons(Service<menus::ITabBarTabsProvider>().GetTabs(),
                        TabBarButtonType::Statistic);
    _tabBar->SoundRequested.Add(WhileSubscribed(),
                                [] { engine::Selectable::PlaySound("stats_click"); });
    _tabBar->Clicked.Add(WhileSubscribed(), [](TabBarButtonType tab) {
      Service<StatsAppStateSender>().OnTabBarClick(tab);
    });
  }

  // Needs the content that ShowLogic built, as _shown is read without a check. Until the tutorial
  // has been shown, it is opened instead and nothing is reported.
  if (Service<StatsManager>().IsTutorialShown())
    StatsAnalytics::OverallScreen({_periods->Current(), Tab().ItemsGameType, _settings.IsModal},
                                  _shown->Current, _shown->Rating);
  else
    Start(ShowTutorialFirst());
}

engine::Routine StatsOverallScreenVc::ShowTutorialFirst() {
  co_await engine::EndOfFrame();
  // The window may have been unsubscribed while this waited for the end of the frame, and then no
  // popup may open over it.
  if (IsSubscribed()) OnTutorial(StatsTutorialPlacement::first_show);
}

void StatsOverallScreenVc::OnTutorial(StatsTutorialPlacement placement) {
  _manager->Open<StatsTutorialPopupVc>(StatsTutorialPopupSettings::Of(placement), true);
}

void StatsOverallScreenVc::OnItemClick(const StatsOverallFigure& figure) {
  // The detail page takes over game type and period, and the difficulty where the figure speaks of
  // one, as a rating does.
  const StatsDetailedScreenSettings settings{figure.Metric, Tab().ItemsGameType,
                                             _periods->Current(), _settings.IsModal, figure.Dif};
  if (IsSheet())
    _manager->Open<StatsDetailedSheetVc>(
        settings,
        std::make_shared<ui::ModalWindowTransition>(LumoTransitionType::Forward,
                                                    ui::ModalOpenType::Change),
        true);
  else
    _manager->Open<StatsDetailedScreenVc>(
        settings,
        std::make_shared<ui::LumoTransitionWithFading>(
            LumoTransitionType::Forward, ui::LumoTransitionDirection::FromRightToLeft),
        _settings.IsModal);
}

void StatsOverallScreenVc::OnClose() {
  ui::WindowTransition transition;
  if (IsSheet())
    transition = std::make_shared<ui::ModalWindowTransition>(LumoTransitionType::Back,
                                                             ui::ModalOpenType::New);
  else
    transition = std::make_shared<ui::LumoTransition>(LumoTransitionType::Back,
                                                      ui::LumoTransitionDirection::UpToDown);
  Service<StatsAppStateSender>().OnBackEscape(*_manager, std::move(transition));
}

}  // namespace stats

/*
 * Fills the page of one metric and keeps it in step with what the player chooses. Open turns its
 * settings into a question, cuts the list of difficulties down, and fills the toggles before the
 * texts and the chart. Once subscribed, the toggles change one part of that question each and call
 * BuildGraphAndTop. The highlight cards use fixed periods and no filters, so they are made only in
 * Rebuild, which also runs after a change of language or of day.
 */
#include "stats/screens/detail/stats_detailed_screen_vc.h"

#include <algorithm>

#include "core/container/project_context.h"
#include "stats/collector/stats_analytics.h"
#include "stats/screens/detail/stats_tablet_layout.h"
#include "stats/screens/shared/fill_rows.h"
#include "stats/screens/shared/stats_day.h"
#include "stats/screens/tutorial/stats_tutorial_popup_vc.h"
#include "ui/kit/lumo_transition.h"
#include "ui/kit/modal_window_transition.h"

namespace stats {

using core::Service;

void StatsDetailedScreenVc::Open(StatsDetailedScreenSettings settings) {
  _question = {settings.ItemType, settings.Period, {settings.GameType, {}}};
  StatsAnalytics::DetailedScreen({settings.Period, settings.GameType, settings.IsModal},
                                 settings.ItemType);
  const auto& manager = Service<StatsManager>();
  _gameTypeFilters = StatsQueries(manager).GetGameTypes();
  const StatsSettings& offered = manager.Settings();
  _difficulties->Owner().SetActive(offered.IsDifficultiesAvailable);
  _availableDifficulties = offered.AvailableDifficulties;
  // The argument of value_or is evaluated even where Dif is given, so the settings need a default
  // difficulty in either case.
  const int only = settings.Dif.value_or(offered.GetDefaultDifficulty()->Key);
  // Works on the page's own copy, so the manager's settings stay whole. Where difficulties are not
  // available, only the one named or the default stays in the list.
  std::erase_if(_availableDifficulties, [&](const auto& item) {
    if (!offered.IsDifficultiesAvailable) return item.Key != only;
    // Speed is only known of one difficulty.
    return settings.ItemType == StatsItemType::Rating && item.Key == StatsGames::AllDifficulties;
  });
  // Needs at least one difficulty left after the filter above. For a rating without Dif, the
  // choice falls on the first one that is not AllDifficulties.
  _question.Games.Difficulties = {settings.Dif.value_or(_availableDifficulties.front().Key)};
  SetupFilters();
  Rebuild();
}

void StatsDetailedScreenVc::OnInit() {
  Owner().Add<StatsDay>().Changed.Add<&StatsDetailedScreenVc::Rebuild>(this);
}

void StatsDetailedScreenVc::ShowLogic(ui::Action onComplete) {
  AbstractWindowViewController::ShowLogic(std::move(onComplete));
  _difficulties->ShowChosen();
}

void StatsDetailedScreenVc::SetupFilters() {
  std::vector<LumoToggleGroupExtended::Item> items;
  for (const StatsGameType type : _gameTypeFilters) {
    // Indexed by the enum's value plus one, so -1 gives "all" and 0 gives "classic". A new game
    // type needs its name at the matching place.
    static constexpr const char* Names[] = {"all", "classic", "dc", "events"};
    items.push_back(
        {std::string("stats_filter_mode_") + Names[static_cast<int>(type) + 1], "accent"});
  }
  const auto type = std::ranges::find(_gameTypeFilters, _question.Games.GameType);
  _gameTypes->Setup(items, static_cast<int>(type - _gameTypeFilters.begin()), {});

  items.clear();
  for (const auto& difficulty : _availableDifficulties)
    items.push_back({difficulty.LocalizationKey, difficulty.Color});
  const auto chosen = std::ranges::find(_availableDifficulties, _question.Games.Difficulties[0],
                                        &StatsParameterDifficultFilter::Key);
  // The first item acts as "all" only if its key says so, which is not the case for a rating, as
  // Open has removed that entry. Several can be chosen at once only where the metric's graph can
  // show them.
  _difficulties->Setup(items, static_cast<int>(chosen - _availableDifficulties.begin()),
                       {.WithAll = _availableDifficulties[0].Key == StatsGames::AllDifficulties,
                        .WithMultiselect = Metric().HasMultiSelectableGraph});
}

// Also in another language, or on another day.
void StatsDetailedScreenVc::Rebuild() {
  _title->SetText(Metric().GetTitle());
  _periods->Rebuild(_question.Period);
  CreateHighlightsItems();
  // False does not keep the chart still: its columns grow from zero instead of from the heights
  // last shown.
  BuildGraphAndTop(false);
}

void StatsDetailedScreenVc::ApplyLocalization(const std::string& languageCode) {
  AbstractWindowViewController::ApplyLocalization(languageCode);
  if (!_availableDifficulties.empty()) Rebuild();  // else it is not opened yet
}

StatsPeriod StatsDetailedScreenVc::Period() const {
  // Today is read at each call, so a Rebuild on a later day moves the period along with it.
  const auto today = StatsTime::Today();
  return _question.Period == StatsTimeFilter::AllTime
             ? StatsPeriod{Service<StatsManager>().FirstDay(), today}
             : StatsTimeManipulator::GetPeriod(_question.Period, today);
}

void StatsDetailedScreenVc::BuildGraphAndTop(bool isAnimated) {
  const auto& manager = Service<StatsManager>();
  const StatsQueries queries(manager);
  const bool isAllTime = _question.Period == StatsTimeFilter::AllTime;
  const StatsPeriod period = Period();
  // Overall statistics need no dates; for all time the period serves only the text below.
  const ExportStatsItem item =
      isAllTime ? queries.GetStatsForOverall(_question.Games)
                : queries.GetStatsForPeriod(period.From, period.To, _question.Games);
  _value->SetText(Metric().GetTextValue(item));
  _unit->SetText(Metric().GetUnit(item));
  _dates->SetText(isAllTime && manager.IsMoreThanTwelveMonths()
                      ? StatsTexts::GetYearsLocalized(period.From.Year(), period.To.Year())
                      : StatsTexts::GetPeriodLocalized(period.From, period.To));
  // The chart finds a colour by the index of a column's part, so this goes through the full list
  // of the settings and not the page's shortened one. There must be at least as many names as
  // parts.
  std::vector<std::string> colors;
  for (const auto& difficulty : manager.Settings().AvailableDifficulties)
    colors.push_back(difficulty.Key == StatsGames::AllDifficulties ? "same" : difficulty.Color);
  _chart->BuildGraph(StatsChartAdapter::BuildChart(manager, _question, StatsTime::Today()),
                     std::move(colors), isAnimated);
}

void StatsDetailedScreenVc::CreateHighlightsItems() {
  struct Pair {
    ExportStatsItem Current, Previous;
    int Days;
  };
  std::vector<Pair> pairs;
  const StatsQueries queries(Service<StatsManager>());
  const auto today = StatsTime::Today();
  for (const auto filter :
       {StatsTimeFilter::Last7, StatsTimeFilter::Last30, StatsTimeFilter::Last180}) {
    const StatsPeriod now = StatsTimeManipulator::GetPeriod(filter, today);
    const StatsPeriod before = StatsTimeManipulator::GetPreviousPeriod(filter, today);
    const Pair pair{queries.GetStatsForPeriod(now.From, now.To),
                    queries.GetStatsForPeriod(before.From, before.To),
                    StatsTimeManipulator::GetDays(filter)};
    // A card needs something to compare: the metric must not be absolute, both periods must have
    // finished games, and the metric must have data for the pair. The data is asked for last, once
    // both periods are known to have games.
    if (!Metric().IsAbsoluteValue && pair.Current.HasFinishedGames() &&
        pair.Previous.HasFinishedGames() && Metric().HasPairData(pair.Current, pair.Previous))
      pairs.push_back(pair);
  }
  FillRows(
      _items, pairs,
      [this] {
        return _highlightTemplate.Get()->Instantiate<StatsHighlightItem>(_highlights.Get());
      },
      [this](StatsHighlightItem& item, const Pair& pair) {
        item.SetData(Metric(), pair.Current, pair.Previous, pair.Days);
      });
  // Must come before Place, which reads whether the highlights are active to decide how much room
  // the chart gets. The layout is optional, and without one nothing is placed here.
  _highlights->SetActive(!pairs.empty());
  if (auto* layout = Owner().GetInChildren<StatsTabletLayout>()) layout->Place();
}

ui::WindowTransition StatsDetailedScreenVc::WayBack() const {
  return std::make_shared<ui::LumoTransitionWithFading>(
      ui::LumoTransitionType::Back, ui::LumoTransitionDirection::FromLeftToRight);
}
ui::WindowTransition StatsDetailedSheetVc::WayBack() const {
  return std::make_shared<ui::ModalWindowTransition>(ui::LumoTransitionType::Back,
                                                     ui::ModalOpenType::Change);
}

void StatsDetailedScreenVc::OnSubscribe() {
  // WayBack is virtual and is called at the press, so the sheet gets its own transition through
  // this same handler.
  BackBy([this] { _manager->Back(WayBack()); }, _backButton);
  _helpButton->Clicked.Add(WhileSubscribed(), [this] {
    _manager->Open<StatsTutorialPopupVc>(
        StatsTutorialPopupSettings::Of(StatsTutorialPlacement::statistics_slave), true);
  });
  _gameTypes->ValueChanged.Add(WhileSubscribed(), [this](const std::vector<int>& selected) {
    // One game type at a time: the first index counts, so the toggle must not report an empty
    // choice.
    _question.Games.GameType = _gameTypeFilters.at(static_cast<std::size_t>(selected[0]));
    BuildGraphAndTop(true);
  });
  _difficulties->ValueChanged.Add(WhileSubscribed(), [this](const std::vector<int>& selected) {
    // The choice is replaced as a whole. If the toggle reports 1 and 3, the question holds just
    // the keys at those two places of _availableDifficulties.
    _question.Games.Difficulties.clear();
    for (const int index : selected)
      _question.Games.Difficulties.push_back(
          _availableDifficulties.at(static_cast<std::size_t>(index)).Key);
    BuildGraphAndTop(true);
  });
  _periods->Changed.Add(WhileSubscribed(), [this](StatsTimeFilter period) {
    _question.Period = period;
    BuildGraphAndTop(true);
  });
}

void StatsDetailedScreenVc::AfterHide() {
  // Done once the page is hidden, so the jump is not seen and the next visit does not begin where
  // the last one ended.
  if (_scroll) _scroll->SetNormalizedPosition({0, 1});
}

}  // namespace stats

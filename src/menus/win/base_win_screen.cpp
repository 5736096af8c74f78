/*
 * Runs what the win screens share: it fills the view with the board, the widgets and the trend,
 * decides when input is taken, and leads on to the statistics or the menu. Open has to come first,
 * since it stores the settings from which LevelType and much else is worked out. Showing,
 * subscribing, unsubscribing and hiding are then passed on to the widgets in the view's list. What
 * follows the arrival waits in the settings until the view has been seen and the screen is
 * subscribed.
 */
#include "menus/win/base_win_screen.h"

#include "core/container/project_context.h"
#include "core/container/scene_helper.h"
#include "menus/statistics/statistics_window.h"
#include "menus/win/statistics_widget.h"
#include "puzzle/model/level_config.h"
#include "puzzle/progress/diff_progress_controller.h"
#include "puzzle/session/cross_scene_data.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "stats/game/i_stats_wrapper.h"
#include "todays_goals/contract/i_todays_goals_app_state_sender.h"
#include "tournaments/league/tournaments_wrapper.h"
#include "ui/contract/i_screen.h"

namespace menus {

using core::ProjectContext;
using core::Service;

// Coming and going --------------------------------------------------------------------------------

void BaseWinScreen::Open(WinScreenSettings settings) {
  _settings = std::move(settings);
  // The order matters: FindTrend reads the settings just stored, Configure reads the trend, and
  // the list is walked only after SetCards has had its templates. SetupView comes last, so a
  // subclass finds all of it in place.
  _trend = FindTrend();
  _view->SetBoard(_settings);
  _view->SetCards(WidgetTemplates());
  for (const auto& widget : _view->List().Widgets())
    if (auto* statistics = dynamic_cast<StatisticsWidget*>(widget.Get()))
      statistics->Configure(_settings, IsTrendOnCard() ? _trend : "", [this] { OpenStatistics(); });
  SetupView();
}

bool BaseWinScreen::IsTrendOnCard() const {
  const puzzle::GameType type = LevelType();
  return type == puzzle::GameType::DailyChallenge || type == puzzle::GameType::LiveOps;
}

// The detailed statistics find it themselves. They do not know other boards, and no secret levels.
std::string BaseWinScreen::FindTrend() const {
  const auto& module = Service<stats::IStatsWrapper>();
  // If the module is off, or the game was not of the current mode, the trend that came with the
  // settings is used, or an empty text if there is none.
  if (!module.IsStatsModuleEnabled() ||
      _settings.GameMode != puzzle::GameModeHelper::CurrentGameMode)
    return _settings.Trend ? _settings.Trend->Description : "";
  const bool isKnown = module.IsTrendEnabled() && LevelType() != puzzle::GameType::SecretLevel;
  return isKnown ? module.TellTrend() : "";
}

void BaseWinScreen::OnShow(bool playAnimation, ui::Action onComplete) {
  // Asked before the base class starts to show the screen. A first showing is animated even if
  // playAnimation is false, and the widgets are not shown from here then; on a later one they are.
  const bool isFirst = _view->IsArriving();
  AbstractWindowController::OnShow(playAnimation || isFirst, std::move(onComplete));
  if (!isFirst)
    for (const auto& widget : _view->List().Widgets()) widget->Show();
  const auto& difficulties = Service<puzzle::DiffProgressController>();
  if (LevelType() == puzzle::GameType::Default && difficulties.NeedShowStarsOnWinScreen())
    _view->ShowStars(difficulties.LastResolvedLevelStars());
}

void BaseWinScreen::AfterShow() {
  // OnSubscribe makes the same check, so whichever of the two runs once the view has arrived sets
  // the input and calls TellWhatFollows.
  if (_view->IsArriving()) return;
  _view->EnableInput(IsSubscribed());
  TellWhatFollows();
}

// Whoever is on his way by then hears of it when he comes back.
void BaseWinScreen::TellWhatFollows() {
  _view->WhenAllWasSeen([this] {
    if (!IsSubscribed()) return;
    // Taken out of the settings before it is called: AfterShow and OnSubscribe may both ask for
    // it, yet it runs once. If the screen is not subscribed it stays there, and the next
    // OnSubscribe tries again.
    if (const auto whatFollows = std::exchange(_settings.OnFinishAppear, {})) whatFollows();
  });
}

void BaseWinScreen::OnSubscribe() {
  // Replaces whatever escape did before with nothing, so the key does not close the screen.
  _manager->OnEscape = [] {};
  _view->NextButton().Clicked.Add(WhileSubscribed(), [this] { OnNext(); });
  _view->MainButton().Clicked.Add(WhileSubscribed(), [this] { OnMain(); });
  for (const auto& widget : _view->List().Widgets()) widget->Subscribe();
  _view->EnableInput(!_view->IsArriving());
  if (!_view->IsArriving()) TellWhatFollows();
}

void BaseWinScreen::OnUnsubscribe() {
  for (const auto& widget : _view->List().Widgets()) widget->Unsubscribe();
}

void BaseWinScreen::OnHide(bool playAnimation, ui::Action onComplete) {
  // The widgets are hidden only when the base class is done, so they stay through the animation.
  // The caller hears of it last, and his callback may be empty.
  AbstractWindowController::OnHide(playAnimation, [this, onComplete = std::move(onComplete)] {
    for (const auto& widget : _view->List().Widgets()) widget->Hide();
    if (onComplete) onComplete();
  });
}

void BaseWinScreen::GoToMenu(const std::string& from, std::function<void()> whenCovered) {
  Unsubscribe();  // one tap is enough
  // The scene changes only once the screen is covered, and whenCovered runs before that. The name
  // is captured by value, as the caller's string may be gone by then.
  Service<ui::IScreen>().Cover([from, whenCovered = std::move(whenCovered)] {
    if (whenCovered) whenCovered();
    Service<puzzle::CrossSceneData>().From = from;
    core::SceneHelper::LoadScene(core::ProjectScenes::Menu);
  });
}

// Widgets -----------------------------------------------------------------------------------------

std::optional<std::vector<std::string>> BaseWinScreen::WidgetTemplates() const {
  // No list at all, which is not the same as an empty one: an event's level can give that, if the
  // statistics are silent and there is neither a tournament nor goals.
  if (LevelType() == puzzle::GameType::MathPuzzle) return std::nullopt;
  std::vector<std::string> widgets;
  // Of an event's level it has nothing to say but the way to the statistics.
  if (LevelType() != puzzle::GameType::LiveOps || !Service<stats::IStatsWrapper>().IsSilent())
    widgets.push_back("menus/win/statistics");
  // GetInstance may find nothing, so tournaments and goals are checked before use; without them
  // their widget is left out.
  const auto* tournaments = ProjectContext::GetInstance<tournaments::TournamentsWrapper>();
  if (tournaments && tournaments->HasVisibleTournament())
    widgets.push_back(tournaments->WinScreenWidget());
  const auto* goals = ProjectContext::GetInstance<todays_goals::ITodaysGoalsAppStateSender>();
  if (goals && Service<services::AppSpecificAbTestController>().IsTodayGoalsOn() &&
      LevelType() != puzzle::GameType::SecretLevel)
    widgets.push_back(goals->WinScreenWidget());
  return widgets;
}

void BaseWinScreen::OpenStatistics() {
  // Reported first, so that it counts whichever of the two pages opens.
  ReportStatistics();
  auto& module = Service<stats::IStatsWrapper>();
  if (module.IsStatsModuleEnabled())
    return module.OpenStatsScreen(stats::OpenStatsSource::win_screen);
  // The page knows ordinary levels and those of a day.
  const bool isDay = LevelType() == puzzle::GameType::DailyChallenge;
  // Levels of other types are shown as Default: from an event's level the page opens on the
  // ordinary ones.
  StatisticsWindowSettings statistics{
      .GameType = isDay ? puzzle::GameType::DailyChallenge : puzzle::GameType::Default,
      .GameMode = puzzle::GameModeHelper::CurrentGameMode,
      .From = ScreenId()};
  // An undefined difficulty is not passed on, and the page's own preset stands.
  if (_settings.Difficulty != puzzle::LevelDifficulty::Undefined)
    statistics.SelectedDifficulty = _settings.Difficulty;
  Service<IStatisticsWindow>().Open(statistics);
}

}  // namespace menus

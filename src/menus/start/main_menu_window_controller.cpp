/*
 * Runs the start screen: its buttons, tabs, banners, saved level and the popups that appear over
 * it. Open comes first, as it stores the settings and builds the popup resolver that showing,
 * hiding and subscribing use. OnShow refreshes what is seen, and OnSubscribe connects the input,
 * which a single Unsubscribe cuts off again when the player leaves. Popups wait until the screen
 * is shown and takes input. A wish to see the calendar is kept as a flag and carried out once the
 * screen has finished hiding.
 */
#include "menus/start/main_menu_window_controller.h"

#include "awards/store/i_awards_manager.h"
#include "board/status_bar/timer_text.h"
#include "core/container/project_context.h"
#include "core/util/delayed_calls.h"
#include "daily_challenge/contract/i_sudoku_dc_controller.h"
#include "engine/app/app.h"
#include "liveops/i_finish_popup.h"
#include "menus/contract/options_window.h"
#include "menus/sheets/cross_promo_controller.h"
#include "menus/sheets/cross_promo_popup_controller.h"
#include "menus/start/main_screen_popups.h"
#include "menus/start/tab_bar_tabs_provider.h"
#include "puzzle/analytics/sudoku_analytics.h"
#include "puzzle/session/start_level_controller.h"
#include "services/ab/app_specific_ab_test_controller.h"
#include "services/device/deep_link_helper.h"
#include "services/session/lumo_app_controller.h"
#include "services/support/lumo_zendesk.h"
#include "tournaments/league/tournaments_controller.h"
#include "ui/localization/localization_extension.h"

namespace menus {

using awards::IAwardsManager;
using core::ProjectContext;
using core::Service;
using puzzle::ScreenAction;
using puzzle::SudokuAnalytics;
using services::LumoZendesk;
using ui::TabBarButtonType;

void MainMenuWindowController::Open(MainMenuWindowSettings settings) {
  _settings = std::move(settings);
  SendScreen(_settings.From);
  // A repeated Open stores its settings and reports the screen, but must not build the resolver
  // and its popups again.
  if (_mainScreenPopupsResolver) return;
  _mainScreenPopupsResolver = std::make_unique<MainScreenPopupsResolver>(*_manager);
  _mainScreenPopupsResolver->Disable();  // the first one, too, waits until the screen takes input
  const auto* event = _view->BannerController().GetBannerAdapter<LiveOpsBannerAdapter>();
  // The cast gives null for a banner without a finish popup, and then none is added.
  if (auto* popup = dynamic_cast<liveops::IFinishPopup*>(event->Banner()))
    _mainScreenPopupsResolver->Add(std::make_unique<LiveOpsMainScreenPopup>(*popup));
  // Tournaments may be absent from the project; their popup is then left out.
  if (auto* tournaments = ProjectContext::GetInstance<tournaments::TournamentsController>())
    _mainScreenPopupsResolver->Add(std::make_unique<TournamentsMainScreenPopup>(tournaments->Ui));
  _mainScreenPopupsResolver->Add(std::make_unique<PrivacyNotificationsMainScreenPopup>(
      *_manager, ScreenId(), [this]() -> engine::Node& { return _view->Owner(); }));
  _mainScreenPopupsResolver->PopupClosed.Add<&MainMenuWindowController::OnPopupClosed>(this);
}

void MainMenuWindowController::OnInit() {
  if (auto* goals = TodaysGoals()) goals->Init();
  // Some may be read in the options, beside which the start screen is seen on a tablet.
  Service<LumoZendesk>().UpdateMessagesCount.Add(
      this, [this](int count) { _view->SetZendeskUnreadMessageCount(count); });
}

void MainMenuWindowController::OnUnload() {
  _view->BannerController().HideAll();
  // The delayed call in OnShow checks for this null. A later Open then builds a new resolver.
  _mainScreenPopupsResolver = nullptr;
}

// Coming and going -------------------------------------------------------------------------------

void MainMenuWindowController::OnShow(bool playAnimation, ui::Action onComplete) {
  AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
  auto& awards = Service<IAwardsManager>();
  _view->AwardsButton().Owner().SetActive(awards.HasScreen());
  // Added at each showing and removed in OnHide, so that the handler isn't called twice for one
  // change.
  awards.UnwatchedCountChanged.Add<&MainMenuWindowController::OnUnwatchedCountChanged>(this);
  // The signal tells only of changes, so the present number is fetched once by hand.
  OnUnwatchedCountChanged();
  _view->SettingsButton().Owner().SetActive(ProjectContext::GetInstance<IOptionsWindow>());
  auto& support = Service<LumoZendesk>();
  // The number known so far is shown at once; a newer one comes through the handler added in
  // OnInit.
  support.RequestUnreadMessagesCount();
  _view->SetZendeskUnreadMessageCount(support.MessagesCount);

  _view->TabsShow(Service<TabBarTabsProvider>().GetTabs());
  if (auto* goals = TodaysGoals()) goals->Show();
  ShowSavedLevel();
  menus::BannerController& banners = _view->BannerController();
  if (Service<services::AppSpecificAbTestController>().IsMathPuzzleEnabled())
    banners.ShowBanner<MathPuzzleBannerAdapter>();
  else
    banners.HideBanner<MathPuzzleBannerAdapter>();
  banners.ShowAll();

  constexpr int FramesBeforePopups = 10;
  core::DelayFrames(
      *_view,
      [this] {
        // Within those ten frames the screen may have been unloaded or hidden. Unloading leaves no
        // resolver to use; hiding still lets the popups be prepared, but not shown.
        if (!_mainScreenPopupsResolver) return;
        _mainScreenPopupsResolver->InitPopups();
        if (IsShown()) _mainScreenPopupsResolver->ShowPopup();
      },
      FramesBeforePopups);
}

void MainMenuWindowController::OnHide(bool playAnimation, ui::Action onComplete) {
  Service<IAwardsManager>()
      .UnwatchedCountChanged.Remove<&MainMenuWindowController::OnUnwatchedCountChanged>(this);
  // No popup may come up while the screen is leaving, so this precedes the fade.
  _mainScreenPopupsResolver->Disable();
  AbstractWindowController::OnHide(playAnimation, [this, onComplete = std::move(onComplete)] {
    // Not before: nothing moves while the screen fades.
    if (auto* goals = TodaysGoals()) goals->Hide();
    // The caller learns that hiding is over before the calendar is opened, so that the calendar
    // comes on top of a finished change.
    onComplete();
    AfterHiding();
  });
}

void MainMenuWindowController::AfterHiding() {
  // The flag is cleared as it is read, so one tap on the tab opens the calendar once and a later
  // hiding does not open it again.
  if (std::exchange(_openCalendarRequested, false))
    Service<daily_challenge::ISudokuDcController>().OpenCalendar(
        daily_challenge::ShowCalendarPlacement::start_screen, ScreenId());
}

void MainMenuWindowController::OnSubscribe() {
  HideAppOnEscape();
  _view->StartButton().Clicked.Add(WhileSubscribed(), [this] { StartGame(); });
  _view->ContinueButton().Clicked.Add(WhileSubscribed(), [this] { ContinueGame(); });
  _view->AwardsButton().Clicked.Add(WhileSubscribed(), [this] { Awards(); });
  _view->SettingsButton().Clicked.Add(WhileSubscribed(), [this] { Settings(); });
  _view->TabBar().SoundRequested.Add(WhileSubscribed(), [this] { _view->PlayButtonSound(); });
  _view->TabBar().Clicked.Add(WhileSubscribed(),
                              [this](TabBarButtonType tab) { OnTabBarClick(tab); });

  _view->BannerController().Subscribe();
  // A session can start while this screen is already open, and the start screen is then reported
  // again.
  Service<services::ILumoAppController>().SessionStateChanged.Add(
      WhileSubscribed(), [](services::LumoSessionState state) {
        if (state == services::LumoSessionState::started) SudokuAnalytics::SendStartScreen();
      });
  // Such links are handled only while this screen takes input; OnUnsubscribe switches them off.
  services::DeepLinkHelper::HandleLODeepLinks = true;
  auto& promotion = Service<CrossPromoController>();
  // The decision depends on where the player came from, which Open has stored by now.
  if (promotion.NeedCrossPromoShowMain(_settings.From)) {
    promotion.OnShow();
    _manager->Open<CrossPromoPopupController>(true);
  }
  if (auto* goals = TodaysGoals()) goals->Subscribe();
  // In the next frame: the change of windows is not over yet.
  engine::Tween::Call(WhileSubscribed(), 0, [this] {
    // The resolver was disabled in Open or in the last OnHide; asking again on each subscription
    // lets waiting popups have their turn.
    _mainScreenPopupsResolver->AskAgain();
  }).Unscaled();
}

void MainMenuWindowController::OnUnsubscribe() {
  // The handler that minimises the game must not outlast this screen's turn, or the next window
  // would inherit it.
  _manager->OnEscape = {};
  services::DeepLinkHelper::HandleLODeepLinks = false;
  _view->BannerController().Unsubscribe();
  if (auto* goals = TodaysGoals()) goals->Unsubscribe();
}

// The start screen is the last one: from here the back key leads out of the game, and does not end
// it.
void MainMenuWindowController::HideAppOnEscape() {
  _manager->OnEscape = [] { engine::App::Get().Minimise(); };
}

// A toast had the back key meanwhile.
void MainMenuWindowController::OnPopupClosed() {
  // If the screen no longer takes input, the back key belongs to someone else and is left alone.
  if (IsSubscribed()) HideAppOnEscape();
}

// What it shows ----------------------------------------------------------------------------------

void MainMenuWindowController::ShowSavedLevel() {
  const auto saved = Service<puzzle::StartLevelController>().TryGetSavedProgress();
  // Null tells the view that there is no saved level to continue.
  _view->ShowSavedLevel(saved ? &*saved : nullptr);
  if (!saved) return;
  // The difficulty and the time are kept as fields, so ShowContinueText can build the text from
  // them without loading the level again.
  _continueDifficulty = saved->Difficulty;
  _continueTime = board::TimerText(saved->Data->Statistics.TimePlayed);
  ShowContinueText();
}

void MainMenuWindowController::ShowContinueText() {
  // Until a saved level has been found there is nothing to put into words.
  if (!_continueDifficulty) return;
  _view->SetContinueButtonText(_continueTime,
                               ui::LocalizationExtension::GetWinScreenLocalizedDifficulty(
                                   Service<ui::LocalizationController>(), *_continueDifficulty));
}

void MainMenuWindowController::OnUnwatchedCountChanged() {
  _view->SetUnwatchedAwardsCount(Service<IAwardsManager>().GetTotalUnwatched());
}

ui::AbstractWidgetController* MainMenuWindowController::TodaysGoals() const {
  // The result is null while the test is off, so callers check it before each use.
  return Service<services::AppSpecificAbTestController>().IsTodayGoalsOn()
             ? _view->TodaysGoalsBanner()
             : nullptr;
}

// Buttons ----------------------------------------------------------------------------------------

void MainMenuWindowController::StartGame() {
  SudokuAnalytics::SendScreenAction(ScreenId(), ScreenAction::new_game);
  Service<puzzle::StartLevelController>().StartLevelFromSelector(&_view->StartButton().Owner(),
                                                                 true);
}

void MainMenuWindowController::ContinueGame() {
  SudokuAnalytics::SendScreenAction(ScreenId(), ScreenAction::continue_game);
  // One tap is enough. A level that can't be loaded is not offered again.
  if (Service<puzzle::StartLevelController>().TryContinueLevel())
    Unsubscribe();
  else
    _view->ShowSavedLevel(nullptr);
}

void MainMenuWindowController::Awards() {
  SudokuAnalytics::SendScreenAction(ScreenId(), ScreenAction::awards);
  Service<IAwardsManager>().OpenScreen();
}

void MainMenuWindowController::Settings() {
  SudokuAnalytics::SendScreenAction(ScreenId(), ScreenAction::options);
  SudokuAnalytics::SendOptionsClick();
  Service<IOptionsWindow>().Open(
      {.OnWindowClosed = {}, .From = ScreenId(), .SendAnalyticsEvent = SendScreen});
}

void MainMenuWindowController::OnTabBarClick(TabBarButtonType tab) {
  // This screen is the main tab itself, so there is nowhere to go.
  if (tab == TabBarButtonType::Main) return;
  // Further taps on tabs or buttons are cut off before the screen begins to close.
  Unsubscribe();
  if (tab == TabBarButtonType::DailyChallenge) {
    Service<ui::GlobalSignals>().MainTabChanged.Invoke(tab);
    SudokuAnalytics::SendScreenAction(ScreenId(), ScreenAction::dc_tab);
    // It opens when this screen has gone.
    _openCalendarRequested = true;
  }
  // The calendar flag has to be set before this, because AfterHiding reads it at the end of the
  // hiding that closing brings about.
  _manager->Close<MainMenuWindowController>(false);
  // Unlike the calendar, the statistics are opened from here, right after the call to close.
  if (tab == TabBarButtonType::Statistic)
    Service<TabBarTabsProvider>().OnTabClicked(TabBarButtonType::Main, tab, ScreenId());
}

void MainMenuWindowController::SendScreen(const std::string& from) {
  SudokuAnalytics::SendScreen(puzzle::WindowsId::MainMenuWindow, from);
}

}  // namespace menus

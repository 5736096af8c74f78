/*
 * Turns clicks, deep links and replies of the service into the tournament's screens and pop-ups.
 * Banner, link and loaded reply meet in OpenCurrentTournamentInfoScreen, which chooses by the
 * tournament's state. Pop-ups go through ShowPopUp, at once or after waiting in _pending:
 * PopUpRequested then asks the listener to call TryShowPendingPopUp, where a waiting link goes
 * first. The private steps take the current tournament as given, so whoever calls them has to
 * check for it before.
 */
#include "tournaments/league/tournaments_ui_controller.h"

#include <algorithm>

#include "core/util/application_utils.h"
#include "services/device/base_deep_link.h"
#include "tournaments/league/tournaments_analytics.h"
#include "tournaments/league/tournaments_controller.h"
#include "ui/kit/loading_screen.h"
#include "ui/kit/lumo_popup_controller.h"

namespace tournaments {
namespace {

constexpr const char* BannerShownKey = "TournamentsBannerShown";

// Either screen counts, so neither of them is opened on top of the other.
bool IsOnTournamentsScreen(const ui::IWindowsManager& windows) {
  return windows.IsOpened(ITournamentsWindows::CalibrationScreenId) ||
         windows.IsOpened(ITournamentsWindows::LeaderboardsScreenId);
}

}  // namespace

TournamentsUiController::TournamentsUiController(TournamentsController& controller)
    : _controller(controller) {
  // A link may have come before it was known what there is, so each update gives it another try.
  controller.TournamentUpdated.Add(this, [this] {
    if (_linkWindows) PopUpRequested.Raise();
  });
}

// What there is ----------------------------------------------------------------------------------

const TournamentsBundleData* TournamentsUiController::Bundle() const {
  return _controller.Resources.CurrentBundleData();
}

bool TournamentsUiController::CanShowUi() const {
  const TournamentEvent* tournament = _controller.CurrentTournament();
  return tournament && !tournament->IsSilent() && Bundle();
}

// Each scene has a manager of its own.
ui::IWindowsManager* TournamentsUiController::WindowsManager() const {
  ui::IWindowsManager* windows = _controller.Data.GetWindowsManager();
  // Added at each call, since the scene and its manager may have changed, or the bundle may have
  // come, since the last one.
  if (windows && Bundle()) windows->AddUiSceneSettings(Bundle()->UiScreenSettings);
  return windows;
}

std::string TournamentsUiController::TopScreenId() const {
  const ui::IWindowsManager* windows = _controller.Data.GetWindowsManager();
  const ui::IWindowController* top = windows ? windows->GetTop() : nullptr;
  return top ? top->ScreenId() : "";
}

TournamentUISettings TournamentsUiController::PopUpSettings() const {
  return {.Tournament = _controller.CurrentTournament(),
          .Placement = TopScreenId(),
          .OnClose =
              [self = engine::Ref(this)] {
                // The window can outlast this controller, hence the look at self before the event
                // is raised.
                if (self) self->PopUpClosed.Raise();
              },
          .SortingOrder = _controller.Data.Settings.PopUpSortingOrder};
}

bool TournamentsUiController::IsBannerShown() const {
  return _controller.Data.DataProvider.GetValue(BannerShownKey, false);
}

void TournamentsUiController::OnBannerShown() {
  if (IsBannerShown()) return;
  // Stored before the event goes out, so a listener that asks IsBannerShown already hears yes.
  _controller.Data.DataProvider.SetValue(BannerShownKey, true);
  OnBannerHasBeenShown.Raise();
}

// Screens ----------------------------------------------------------------------------------------

void TournamentsUiController::OnBannerClicked() {
  const TournamentEvent* tournament = _controller.CurrentTournament();
  // Counted as "play" only when the click can lead into a running tournament. NeedsInternet must
  // stay behind the check for null, as it reads the current tournament.
  if (tournament && !tournament->IsSilent() && tournament->State() == TournamentState::Active &&
      !NeedsInternet())
    TournamentsAnalytics::TournamentScreenAction(tournament->Name(),
                                                 TournamentsAnalytics::PopupType::tr_banner,
                                                 TournamentsAnalytics::CloseAction::play);
  OpenCurrentTournamentInfoScreen(TopScreenId());
}

void TournamentsUiController::OnWidgetClicked() {
  const TournamentEvent* tournament = _controller.CurrentTournament();
  // Stricter than the banner: once the tournament is over, the widget opens nothing. A calibrated
  // player without leaderboards gets no loading screen here either.
  if (!tournament || tournament->State() != TournamentState::Active) return;
  if (NeedsInternet()) return void(ShowPopUp(PopUpType::NoInternet));
  if (!tournament->IsCalibrated()) return OpenCalibrationScreen(TopScreenId());
  if (!tournament->Leaderboards().empty()) OpenLeaderboards(TopScreenId(), true, true);
}

bool TournamentsUiController::OpenTournamentsScreenFromDeeplink(const std::string& text) {
  const auto link = services::BaseDeepLink::Parse(text);
  // Other targets are left to whoever else handles links.
  if (!link || (link->Target != "tournaments" && link->Target != "universal")) return false;
  ui::IWindowsManager* windows = WindowsManager();
  if (!windows) return false;
  if (windows->IsOpened(ITournamentsWindows::LeaderboardsScreenId)) return true;
  // Both are set before the event, because a listener may call TryShowPendingPopUp right away.
  // True means that the link was taken, not that a screen is open already. A later link replaces
  // one that still waits.
  _linkTarget = link->Target;
  _linkWindows = windows;
  PopUpRequested.Raise();
  return true;
}

bool TournamentsUiController::TryOpenLink() {
  const BackendSingleResponse* reply = _controller.Backend.Response();
  // Only a reply fresh from the server proves that there is no tournament. One kept from earlier
  // may be out of date, so the link goes on waiting.
  const bool isNone = reply && reply->IsUpdatedFromServer && !reply->GetActualTournamentResponse();
  if (!_linkWindows || !(CanShowUi() || isNone)) return false;
  // Cleared before anything opens, so a link is used once, also when it finds nothing to open. In
  // that case the result is false, and a waiting pop-up gets its turn in TryShowPendingPopUp.
  _linkWindows = nullptr;
  const bool hasTournament = OpenCurrentTournamentInfoScreen("deeplink");
  TournamentsAnalytics::Deeplink(_linkTarget, hasTournament);
  if (hasTournament) PopUpClosed.Raise();  // a screen is none: nobody waits for its end
  return hasTournament;
}

// True means that there was a tournament to act on. What the player sees may still be an alert or
// the loading screen.
bool TournamentsUiController::OpenCurrentTournamentInfoScreen(const std::string& placement,
                                                              bool sendRequest) {
  const TournamentEvent* tournament = _controller.CurrentTournament();
  if (!tournament || tournament->IsSilent() || tournament->State() == TournamentState::Pending)
    return false;
  if (tournament->State() == TournamentState::Active)
    OpenActive(placement, sendRequest);
  else
    OpenFinished(placement, sendRequest);
  return true;
}

// Whoever has never seen a tournament has nothing to look at without the service.
bool TournamentsUiController::NeedsInternet() const {
  // The connection matters only to those who have not visited the tournament screen yet; all
  // others may go on offline.
  return !_controller.CurrentTournament()->Data.VisitedTournamentScreen() &&
         !core::ApplicationUtils::IsInternetConnection();
}

// Without a request the service has just been asked: it makes no sense to do so again.
void TournamentsUiController::OpenActive(const std::string& placement, bool sendRequest) {
  const TournamentEvent& tournament = *_controller.CurrentTournament();
  // The order decides what is seen: first the connection, then calibration, then the leaderboards.
  // Only a calibrated player without any lists gets as far as the request.
  if (NeedsInternet()) return void(ShowPopUp(PopUpType::NoInternet));
  if (!tournament.IsCalibrated()) return OpenCalibrationScreen(placement);
  if (!tournament.Leaderboards().empty()) return OpenLeaderboards(placement, sendRequest, false);
  // OnLoaded comes here with sendRequest false. If the lists are still missing then, an alert ends
  // the matter; another request could go round without end.
  if (sendRequest)
    OpenLoadingScreen(placement);
  else
    ShowPopUp(PopUpType::SmthWrong);
}

void TournamentsUiController::OpenFinished(const std::string& placement, bool sendRequest) {
  TournamentEvent& tournament = *_controller.CurrentTournament();
  // The state may say that the time is over while the result is not here yet. Only with the result
  // can the end be told; otherwise it is asked for below.
  if (tournament.IsFinished()) {
    // The player has asked for it, so NeedShowNextTimePopUp says yes even after its two days.
    tournament.ForceShowFinishPopUp = true;
    return ShowFinishPopUp();
  }
  if (!core::ApplicationUtils::IsInternetConnection())
    return void(ShowPopUp(PopUpType::NoInternet));
  if (sendRequest)
    OpenLoadingScreen(placement);
  else
    ShowPopUp(PopUpType::SmthWrong);
}

void TournamentsUiController::OpenCalibrationScreen(const std::string& placement) {
  ui::IWindowsManager* windows = WindowsManager();
  if (!windows || IsOnTournamentsScreen(*windows)) return;
  _controller.Data.Windows.OpenCalibration(
      *windows, {.Tournament = _controller.CurrentTournament(), .Placement = placement});
}

void TournamentsUiController::OpenLeaderboards(const std::string& placement, bool sendRequest,
                                               bool isModal) {
  ui::IWindowsManager* windows = WindowsManager();
  if (!windows || IsOnTournamentsScreen(*windows)) return;
  _controller.Data.Windows.OpenLeaderboards(*windows,
                                            {.Tournament = _controller.CurrentTournament(),
                                             .Placement = placement,
                                             .SendRequest = sendRequest},
                                            isModal);
}

void TournamentsUiController::CloseWindows() {
  ui::IWindowsManager* windows = _controller.Data.GetWindowsManager();
  // Goes back one window at a time, and stops at the first one that is not the tournament's or
  // when Back refuses. Tournament windows below a foreign one stay.
  while (TopScreenId().starts_with(ITournamentsWindows::ScreenIds) && windows->Back(1)) {
  }
}

bool TournamentsUiController::IsTutorialPopUpShown() const {
  return _controller.Data.DataProvider.GetValue(TutorialShownKey, false);
}

void TournamentsUiController::ShowTutorialPopUp() {
  _controller.Data.DataProvider.SetValue(TutorialShownKey, true);
  if (ui::IWindowsManager* windows = WindowsManager())
    _controller.Data.Windows.ShowTutorial(*windows, PopUpSettings());
}

// The loading screen -----------------------------------------------------------------------------

// News that come meanwhile are taken once it has gone.
void TournamentsUiController::OpenLoadingScreen(const std::string& placement) {
  ui::IWindowsManager* windows = WindowsManager();
  if (!windows) return;
  // Drops the handlers of an earlier loading first, so that none of them is added twice.
  EndLoading();
  // When this action runs, the wait is over: a reply that comes later no longer opens a screen
  // from here.
  windows->Open<ui::LoadingScreen>(ui::Action([self = engine::Ref(this)] {
                                     if (self) self->EndLoading();
                                   }),
                                   true);
  _loadingPlacement = placement;
  TournamentsBackendController& backend = _controller.Backend;
  backend.OnTournamentSingleUpdatedFailed.Add<&TournamentsUiController::OnLoadingFailed>(this);
  backend.OnResponseUpdated.Add<&TournamentsUiController::OnLoaded>(this);
  // Events stops listening for itself meanwhile, and OnLoaded passes the news on instead. All this
  // is set up before the request goes out, so even an immediate answer finds its handlers.
  _controller.Events.SubscribeBackend(false);
  backend.TrySendRequestToServer(RequestReason::click);
}

void TournamentsUiController::EndLoading() {
  TournamentsBackendController& backend = _controller.Backend;
  // Undoes what OpenLoadingScreen has set up. Each way out of loading must come through here, or
  // Events would stay cut off from the backend.
  backend.OnTournamentSingleUpdatedFailed.Remove<&TournamentsUiController::OnLoadingFailed>(this);
  backend.OnResponseUpdated.Remove<&TournamentsUiController::OnLoaded>(this);
  _controller.Events.SubscribeBackend(true);
}

// Also while it is still coming.
void TournamentsUiController::CloseLoadingScreen() {
  EndLoading();
  ui::IWindowsManager* windows = WindowsManager();
  if (windows && windows->IsOpened<ui::LoadingScreen>()) windows->Back(1);
}

void TournamentsUiController::OnLoadingFailed() {
  // Closed before the alert opens, so that the step back meets the loading screen and not the
  // alert.
  CloseLoadingScreen();
  ShowPopUp(PopUpType::SmthWrong);
}

void TournamentsUiController::OnLoaded() {
  CloseLoadingScreen();
  // Read before Events handles the reply, which may change what is kept.
  const bool isFinished = _controller.Backend.Response()->tournament_result.has_value();
  TournamentEvent* tournament = _controller.CurrentTournament();
  // Must be set before Events hears of the result, so that the end is already known as something
  // the player asked for.
  if (isFinished && tournament) tournament->ForceShowFinishPopUp = true;
  _controller.Events.OnResponseUpdated();
  // A result is left to Events. Anything else opens the screen that was wanted, from the old
  // placement and without a second request.
  if (!isFinished) OpenCurrentTournamentInfoScreen(_loadingPlacement, false);
}

// Pop-ups ----------------------------------------------------------------------------------------

void TournamentsUiController::RequestShowPopUp(PopUpType type) {
  // Stored before the event, as a listener may try to show it at once.
  _pending = type;
  PopUpRequested.Raise();
}

bool TournamentsUiController::TryShowPendingPopUp() {
  // The pop-up is taken out only when all the conditions before it hold; without a bundle, say, it
  // keeps waiting. Once taken it is gone, even if ShowPopUp then finds nothing to show.
  return TryOpenLink() ||
         (_pending && CanShowUi() && WindowsManager() && ShowPopUp(*std::exchange(_pending, {})));
}

bool TournamentsUiController::ShowPopUp(PopUpType type) {
  const TournamentEvent* tournament = _controller.CurrentTournament();
  // The functions below use the tournament and the manager without asking again, so this check has
  // to stay in front of them.
  if (!tournament || tournament->IsSilent() || !WindowsManager()) return false;
  if (type == PopUpType::CalibrationPassed) return ShowCalibrationFinished();
  if (type == PopUpType::EventEnded) return ShowEventFinished();
  return ShowAlert(type);
}

bool TournamentsUiController::ShowAlert(PopUpType type) {
  // Begins as the alert for a missing connection. LeaderboardUpdateFail changes only its text, to
  // "tournaments_no_internet_description_leaderboards"; SmthWrong and NoEvent replace title, text
  // and screen id and add a second button.
  ui::LumoPopupData alert{"tournaments_no_internet_title",
                          "tournaments_no_internet_description",
                          "tournaments_no_internet_pop_up",
                          {"tournaments_ok", {}}};
  alert.SortingOrder = _controller.Data.Settings.PopUpSortingOrder;
  if (type == PopUpType::LeaderboardUpdateFail) alert.TextKey += "_leaderboards";
  if (type == PopUpType::SmthWrong || type == PopUpType::NoEvent) {
    alert.TitleKey = "tournaments_smth_wrong_popup_title";
    alert.TextKey = "tournaments_smth_wrong_popup_text";
    alert.ScreenId = "tournaments_issue_waiting_results";
    alert.Button2Data = {"tournaments_smth_wrong_popup_button", {}};
  }
  ui::LumoPopupController::OpenWithHelp(*WindowsManager(), std::move(alert));
  return true;
}

bool TournamentsUiController::ShowCalibrationFinished() {
  TournamentEvent& tournament = *_controller.CurrentTournament();
  if (!tournament.IsCalibrated() || !tournament.Data.NeedShowCalibration()) return false;
  // Cleared before the window opens, so the player is told once at most.
  tournament.Data.SetNeedShowCalibration(false);
  return _controller.Data.Windows.ShowCalibrationFinished(*WindowsManager(), PopUpSettings());
}

// The end ----------------------------------------------------------------------------------------

// Open leaderboards show the last places first.
void TournamentsUiController::ProceedEventFinish(bool forceShow) {
  ui::IWindowsManager* windows = WindowsManager();
  const auto show = [self = engine::Ref(this)] {
    if (self) self->ShowFinishPopUp();
  };
  // Open leaderboards come first, even when forceShow is set: they get the pop-up as a callback
  // for when they are done. Without them a forced end is shown at once, and any other waits its
  // turn. With no manager even a forced one has to wait.
  auto* leaderboards = windows ? _controller.Data.Windows.BackToLeaderboards(*windows) : nullptr;
  if (leaderboards) return leaderboards->ProceedTournamentFinished(show);
  if (windows && forceShow) return ShowFinishPopUp();
  RequestShowPopUp(PopUpType::EventEnded);
}

void TournamentsUiController::ShowFinishPopUp() {
  // Whatever waits is dropped, so that the same end is not told again from _pending.
  _pending.reset();
  ShowPopUp(PopUpType::EventEnded);
}

bool TournamentsUiController::ShowEventFinished() {
  const TournamentEvent& tournament = *_controller.CurrentTournament();
  TournamentsEventController& events = _controller.Events;
  if (!tournament.IsFinished()) return false;
  std::vector<std::string> medals;
  // An achievement without a picture for its medal is left out of the list.
  for (const AchievementInfo& achievement : tournament.Achievements())
    if (std::string id = _controller.Awards.GetMedalResourceId(achievement); !id.empty())
      medals.push_back(std::move(id));
  // With two achievements and one picture, the awards show that one. With achievements but no
  // picture at all, nothing is shown. Without achievements, the "next time" pop-up is shown if it
  // is still due.
  const bool isWorthTelling =
      !tournament.Achievements().empty() ? !medals.empty() : NeedShowNextTimePopUp();
  if (!tournament.IsCalibrated() || !isWorthTelling) {
    // No window will open, so no OnClose will come to finish the event; it has to be done here.
    events.FinishEventAndClearFinishData();
    return false;
  }
  const bool isShown = ShowEventFinished(medals);
  events.OnEventEndedPopUpShown();
  // Without a window its OnClose never runs, so the same step is made by hand.
  if (!isShown) events.OnFinishPopUpClosed();  // what he has won is his all the same
  return isShown;
}

bool TournamentsUiController::ShowEventFinished(const std::vector<std::string>& medals) {
  TournamentUISettings settings = PopUpSettings();
  // Replaces the plain OnClose of PopUpSettings. Events hears of it before PopUpClosed is raised,
  // so the event is dealt with before listeners move on to the next pop-up.
  settings.OnClose = [self = engine::Ref(this), tournament = settings.Tournament] {
    if (self && tournament) self->_controller.Events.OnFinishPopUpClosed();
    if (self) self->PopUpClosed.Raise();
  };
  ITournamentsWindows& windows = _controller.Data.Windows;
  // An empty list gets this far only when NeedShowNextTimePopUp has agreed.
  return medals.empty() ? windows.ShowNextTime(*WindowsManager(), settings)
                        : windows.ShowAwards(*WindowsManager(), settings, medals);
}

// Who has taken part is told for two days.
bool TournamentsUiController::NeedShowNextTimePopUp() const {
  constexpr std::int64_t SkipAfter = 172'800;
  const TournamentEvent& tournament = *_controller.CurrentTournament();
  if (tournament.ForceShowFinishPopUp) return true;
  // Both times are in seconds and the limit itself still counts: with an end at 1,000,000 it is
  // told up to 1,172,800, but not at 1,172,801. Who has neither visited the leaderboards nor won
  // points is not told, unless the pop-up is forced.
  return (tournament.Data.VisitedLeaderboards() || tournament.HasPoints()) &&
         _controller.TimeStamp.ServerTimeStamp() - tournament.FinishDate() <= SkipAfter;
}

}  // namespace tournaments

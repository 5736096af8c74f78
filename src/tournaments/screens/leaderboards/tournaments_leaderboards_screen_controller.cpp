/*
 * Leads the leaderboards window from its opening to its close. OnShow hands the tournament to the
 * view and asks the server for news; OnSubscribe connects the buttons each time the window becomes
 * usable. News that comes while another window lies on top is kept in _action until the next
 * OnSubscribe. The end of a tournament takes the buttons away until it has been shown. OnHide
 * clears all this for the next opening.
 */
#include "tournaments/screens/leaderboards/tournaments_leaderboards_screen_controller.h"

#include "core/util/screen_utils.h"
#include "ui/kit/modal_window_transition.h"
#include "ui/windows/swipe_transitions.h"

namespace tournaments {

using Analytics = TournamentsAnalytics;

// Coming and going -------------------------------------------------------------------------------

void TournamentsLeaderboardsScreenControllerBase::OnShow(bool playAnimation,
                                                         ui::Action onComplete) {
  AbstractWindowController::OnShow(playAnimation, std::move(onComplete));
  // With nothing to show the window still opens, and OnSubscribe takes it back.
  if (!IsSettingsValid()) return;
  TournamentEvent& tournament = *_settings.Tournament;
  // A copy, so that the close can still be reported when the tournament itself is gone.
  _tournamentName = tournament.Name();
  tournament.Data.SetVisitedTournamentScreen();
  tournament.MarkLeaderboardsVisited();
  _view->ConfigureView(tournament);
  SendScreen(0);
  _controller.TournamentUpdated.Add(this, [this] { OnTournamentUpdated(); });
  if (!_settings.SendRequest) return;
  _controller.Backend.RequestTournamentInfo(RequestReason::click,
                                            [self = engine::Ref(this)](bool isUpdated) {
                                              if (self && !isUpdated) self->OnRequestFailed();
                                            });
}

void TournamentsLeaderboardsScreenControllerBase::OnHide(bool playAnimation,
                                                         ui::Action onComplete) {
  _controller.TournamentUpdated.RemoveAll(this);
  // From here on SendAction reports nothing.
  _tournamentName.clear();
  _isFinishing = false;
  _action = ActionAfterRequest::None;
  AbstractWindowController::OnHide(playAnimation, std::move(onComplete));
}

void TournamentsLeaderboardsScreenControllerBase::OnSubscribe() {
  // Back is taken by an action that does nothing, and no button is connected. SubscribeAnew comes
  // here again when the end has been told.
  if (_isFinishing) return BackBy([] {});
  BackBy([this] { OnBackButtonLogic(); }, _view->BackButton(), _view->BackgroundButton());
  _view->HelpButton().Clicked.Add(WhileSubscribed(), [this] { OnInfoButton(); });
  if (engine::Button* play = _view->ActionButton())
    play->Clicked.Add(WhileSubscribed(), [this] { OnPlayButton(); });
  _view->TabClicked.Add(WhileSubscribed(), [this](int tab) { SendScreen(tab); });
  // One frame later: the change of windows is not over yet.
  const auto later = [this](std::function<void()> action) {
    engine::Tween::Call(WhileSubscribed(), 0, std::move(action)).Unscaled();
  };
  // Taken out as it is read, so that it is done once and not at each later return to the screen.
  const ActionAfterRequest action = std::exchange(_action, ActionAfterRequest::None);
  if (action == ActionAfterRequest::Close || !IsSettingsValid())
    return later([this] { _manager->Back(); });
  if (action == ActionAfterRequest::ShowFailPopUp) return later([this] { OnRequestFailed(); });
  if (!_controller.Ui.IsTutorialPopUpShown()) later([this] { TryShowTutorial(); });
}

// News -------------------------------------------------------------------------------------------

void TournamentsLeaderboardsScreenControllerBase::OnRequestFailed() {
  if (!IsShown()) return;
  // Something lies over the screen, so the message waits for OnSubscribe.
  if (!IsSubscribed()) return void(_action = ActionAfterRequest::ShowFailPopUp);
  // Set before the pop-up opens: when it closes, the screen is subscribed again, finds Close and
  // goes back.
  _action = ActionAfterRequest::Close;
  _controller.Ui.ShowPopUp(PopUpType::LeaderboardUpdateFail);
}

void TournamentsLeaderboardsScreenControllerBase::OnTournamentUpdated() {
  if (_controller.CurrentTournament())
    _view->UpdateLeaderboards();
  else
    SendAction(Analytics::CloseAction::close);
}

// The player only looks until he is told how it has ended.
void TournamentsLeaderboardsScreenControllerBase::ProceedTournamentFinished(
    std::function<void()> onShown) {
  // The end goes before a failed request that still waits to be told.
  _action = ActionAfterRequest::None;
  _isFinishing = true;
  // Runs OnSubscribe with _isFinishing set, which is what disconnects the buttons.
  SubscribeAnew();
  _view->FinishTournament([self = engine::Ref(this), onShown = std::move(onShown)] {
    // Cleared before onShown, which may open a window over this one; the OnSubscribe after that
    // must find the buttons allowed. The Ref is asked again afterwards, as onShown may also have
    // ended the screen.
    if (self) self->_isFinishing = false;
    onShown();
    if (self) self->SubscribeAnew();
  });
}

void TournamentsLeaderboardsScreenControllerBase::SubscribeAnew() {
  // A covered screen needs nothing here, as its next Subscribe reads the flag itself.
  if (!IsSubscribed()) return;
  Unsubscribe();
  Subscribe();
}

// What the player does ---------------------------------------------------------------------------

void TournamentsLeaderboardsScreenControllerBase::OnInfoButton() {
  SendAction(Analytics::CloseAction::info);
  _controller.Ui.ShowTutorialPopUp();
}

void TournamentsLeaderboardsScreenControllerBase::OnPlayButton() {
  SendAction(Analytics::CloseAction::play);
  _controller.Data.AppStateSender.PlayLevelRequested();
}

void TournamentsLeaderboardsScreenController::TryShowTutorial() {
  _controller.Ui.ShowTutorialPopUp();
}

void TournamentsLeaderboardsScreenController::OnBackButtonLogic() {
  // Reported before going back, because OnHide clears the name that the report needs.
  SendAction(Analytics::CloseAction::back);
  _manager->Back();
}

// It goes as it has come.
void TournamentsLeaderboardsModalScreenController::OnBackButtonLogic() {
  constexpr float Seconds = 0.4f;
  SendAction(Analytics::CloseAction::done);
  if (core::ScreenUtils::IsTablet())
    _manager->Back(std::make_shared<ui::ModalWindowTransition>(ui::LumoTransitionType::Back,
                                                               ui::ModalOpenType::New));
  else
    _manager->Back(
        std::make_shared<ui::WindowSwipeTransitionBack>(ui::ESwipeAnimationType::DownUp, Seconds));
}

// Reports ----------------------------------------------------------------------------------------

void TournamentsLeaderboardsScreenControllerBase::SendScreen(int tab) {
  using enum Analytics::PopupType;
  const bool isOnlyOne = _settings.Tournament->Leaderboards().size() == 1;
  // Kept for SendAction, which reports under the tab of the last report. A swipe sends none, so
  // the type then stays as it was.
  _leaderboardsType = isOnlyOne ? tr_screen : tab == 0 ? tr_screen_sum_tab : tr_screen_best_tab;
  Analytics::TournamentScreen(_tournamentName, _leaderboardsType, _settings.Placement);
}

void TournamentsLeaderboardsScreenControllerBase::SendAction(Analytics::CloseAction action) const {
  if (!_tournamentName.empty())
    Analytics::TournamentScreenAction(_tournamentName, _leaderboardsType, action);
}

}  // namespace tournaments

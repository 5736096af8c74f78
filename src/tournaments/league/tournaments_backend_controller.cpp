/*
 * Ties the player's login, his won games and the service's replies together. OnAuth compares the
 * token of now with the stored one, and so continues, ends or begins a player's session; the
 * request manager exists only within one. A won game is saved first and then asked about, and a
 * reply is stored before listeners hear of the update. Timer, foreground and loaded pictures lead
 * to further questions.
 */
#include "tournaments/league/tournaments_backend_controller.h"

#include "core/util/delayed_calls.h"
#include "tournaments/league/tournaments_migration.h"

namespace tournaments {

using services::LumoAppState, services::LumoSessionState;

TournamentsBackendController::TournamentsBackendController(
    const TournamentsInitializationData& data, TimeStampController& time)
    : _services(data),
      _time(time),
      _data(data.DataProvider),
      _games(data.DataProvider, time),
      _backend(data, time),
      _requests{data.AppStateSender, _backend, time, _data, _games} {
  // Listening starts here and not in Initialize, so a win told before login is saved too; without
  // a manager it just sends no request.
  data.AppStateSender.OnLevelCompleted.Add<&TournamentsBackendController::OnLevelCompleted>(this);
  time.OnTimestamp.Add(this, [this] { _games.TryApplyServerTimestamp(); });
}

void TournamentsBackendController::Initialize() {
  // The stored player is dealt with first; later logins and sessions come through the
  // subscriptions below.
  OnAuth();
  _services.AppController.SessionStateChanged.Add(this, [this](LumoSessionState state) {
    if (state != LumoSessionState::started) return;
    _time.ResetTimeStamp();
    OnAuth();
  });
  _services.AppController.AppStateChanged.Add(this, [this](LumoAppState state) {
    if (state == LumoAppState::foreground) OnForeground();
  });
  _services.AppStateSender.OnAuthenticated.Add<&TournamentsBackendController::OnAuth>(this);
}

// Who is logged in -------------------------------------------------------------------------------

void TournamentsBackendController::OnAuth() {
  const std::string token = _services.AppStateSender.AuthUserInfo().token;
  if (!token.empty()) {
    // Games won with nobody logged in have an empty token. They get this player's before the games
    // are grouped by user, or they would look like someone else's.
    _games.OverrideEmptyTokensForSavedGameResults(token);
    SendGamesOfOthers(token);
    if (token == _data.UserToken()) return OnUserSession();
  }
  // With "A" stored and "B" logged in, A's games are sent above, A is logged out here, and B gets
  // a new manager. An empty token stops after the logout.
  if (!_data.UserToken().empty()) LogOut();
  if (token.empty()) return;
  CreateManager(token);
  TrySendRequestToServer(RequestReason::session);
}

void TournamentsBackendController::SendGamesOfOthers(const std::string& token) {
  // The manager serves one token only, so games of other players go out through the static
  // SendGames.
  for (const auto& [other, games] : _games.GetGameResultsToSendPerUser())
    if (other != token) TournamentsRequestManager::SendGames(_requests, other, games);
}

void TournamentsBackendController::CreateManager(const std::string& token) {
  _manager = std::make_unique<TournamentsRequestManager>(token, _requests);
  _manager->OnResponseSuccess.Add<&TournamentsBackendController::OnResponse>(this);
  _manager->OnResponseFail.Add<&TournamentsBackendController::OnFail>(this);
  _manager->OnResponseRetry.Add<&TournamentsBackendController::ScheduleNextSingleRequest>(this);
  _data.SetUserToken(token);
  // Raised last, so that listeners find the manager and the stored token in place.
  OnUserLogIn.Raise(token);
}

// The same player again. What is known of his tournaments is there at once.
void TournamentsBackendController::OnUserSession() {
  // After a program start the token may be known from storage while there is no manager yet.
  if (!_manager) CreateManager(_data.UserToken());
  if (!Response())
    return TrySendRequestToServer(
        RequestReason::upgrade,
        TournamentsApiMigration::GetTournamentIdToMigrate(_services.DataProvider));
  // No question is asked here: OnTournamentAssetsLoaded does that when the known reply is not from
  // the server.
  _data.SetOutdated();
  OnResponseUpdated.Raise();
}

void TournamentsBackendController::LogOut() {
  TournamentsApiMigration::FinishMigration(_services.DataProvider);
  _nextRequest.Stop();
  // The running request is cancelled while its manager still exists.
  if (_manager) _manager->CancelActiveRequest();
  _manager.reset();
  // The tournament's id is in the stored reply, so its record has to go before Clear. Saved games
  // are not touched here and can still be sent later.
  if (const auto* known = Response(); known && known->tournament)
    TournamentsProgressCollection(_services.DataProvider).DeleteProgress(known->tournament->uuid);
  _data.Clear();
  OnUserLogOut.Raise();
}

// Questions --------------------------------------------------------------------------------------

void TournamentsBackendController::TrySendRequestToServer(RequestReason reason,
                                                          std::string tournamentId) {
  if (_manager) _manager->SendRequestToServer(reason, std::move(tournamentId));
}

void TournamentsBackendController::RequestTournamentInfo(RequestReason reason,
                                                         std::function<void(bool)> callback) {
  // The callback is listed before the question goes out, so an immediate answer finds it.
  // Whichever reply or failure comes next answers it, even one to another question.
  _waiting.push_back(std::move(callback));
  TrySendRequestToServer(reason);
}

void TournamentsBackendController::TellWaiting(bool isUpdated) {
  // A callback may ask again; emptying the list first puts that one in line for the next answer.
  for (const auto& tell : std::exchange(_waiting, {})) tell(isUpdated);
}

void TournamentsBackendController::OnForeground() {
  _time.ResetTimeStamp();
  // This goes straight to the backend and not through the manager, and only when no question is
  // under way.
  if (_manager && !IsAsking()) _backend.RequestGet({_data.UserToken()});
}

void TournamentsBackendController::OnLevelCompleted(int score, std::int64_t localTime) {
  _games.SavePassedLevel(score, _data.UserToken(), localTime);
  TrySendRequestToServer(RequestReason::game);
}

void TournamentsBackendController::ScheduleNextSingleRequest() {
  // The old timer stops even if no new one follows, as when the tournament has its result. Calling
  // this repeatedly thus leaves one timer at most.
  _nextRequest.Stop();
  const BackendSingleResponse* known = Response();
  if (!known || known->tournament_result || !known->tournament) return;
  const std::int64_t delay = _time.GetNextRequestDelay();
  if (delay < 1) return;
  _nextRequest = core::InvokeAction(
      _services.Host,
      [self = engine::Ref(this)] {
        // The timer may fire after the controller is gone.
        if (self) self->TrySendRequestToServer(RequestReason::empty);
      },
      static_cast<float>(delay), true);
}

// Answers ----------------------------------------------------------------------------------------

void TournamentsBackendController::OnResponse(const BackendSingleResponse& reply) {
  TournamentsApiMigration::FinishMigration(_services.DataProvider);
  std::vector<AchievementInfo> achievements;
  for (const AchievementResponse& achievement : reply.achievements)
    if (!achievement.is_silent) achievements.push_back(AchievementInfo::Create(achievement));
  // Listeners get the achievements while the stored data is still that of the previous reply;
  // silent ones are left out.
  if (!achievements.empty()) OnAchievementsReceived.Raise(achievements);

  _data.Update(reply);
  OnResponseUpdated.Raise();
  // Callbacks come after the update, so they can read the new data.
  TellWaiting(true);
  // Some games were won meanwhile, or could not be told before the service's time was known.
  if (_games.GetGameResultsToSendPerUser().contains(_data.UserToken()))
    TrySendRequestToServer(RequestReason::game);
}

// The stored reply stays as it is, and those waiting are told false.
void TournamentsBackendController::OnFail() {
  OnTournamentSingleUpdatedFailed.Raise();
  TellWaiting(false);
}

void TournamentsBackendController::OnTournamentAssetsLoaded() {
  const BackendSingleResponse* known = Response();
  if (!known || !known->GetActualTournamentResponse()) return;
  ScheduleNextSingleRequest();
  // A reply kept from earlier is asked for anew at once; a fresh one waits for the timer.
  if (!known->IsUpdatedFromServer) TrySendRequestToServer(RequestReason::session);
}

}  // namespace tournaments

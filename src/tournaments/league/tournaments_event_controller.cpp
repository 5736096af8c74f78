/*
 * Keeps the one current tournament in step with the service's last answer and with the clock. An
 * answer either updates it, ends it, or, when there is none, has its resources loaded first and
 * creates it then. Between answers a timer moves it from pending to active to finished. An ended
 * tournament stays until its result is closed or proves not worth showing, and only then is the
 * same answer read again for the next one.
 */
#include "tournaments/league/tournaments_event_controller.h"

#include <algorithm>

#include "core/util/delayed_calls.h"
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

void TournamentsEventController::Initialize() {
  TournamentsBackendController& backend = _controller.Backend;
  SubscribeBackend(true);
  backend.OnUserLogOut.Add<&TournamentsEventController::OnUserLogOut>(this);
  backend.OnAchievementsReceived.Add(this, [this](const std::vector<AchievementInfo>& trophies) {
    _controller.Awards.ApplyAchievements(trophies);
  });
  _controller.TimeStamp.OnTimestamp.Add<&TournamentsEventController::OnStateChange>(this);
  // Nothing that was to come has come while the game was out of sight.
  _controller.Data.AppController.AppStateChanged.Add(
      this, [this](services::LumoAppState) { OnStateChange(); });
  // The score is added at once, ahead of the service's answer, so that the player sees his win
  // immediately.
  _controller.Data.AppStateSender.OnLevelCompleted.Add(this, [this](int score, std::int64_t) {
    if (_current) _current->AddPendingScore(score);
  });
}

// The old subscription is removed first, so calling this twice with true still leaves a single
// one.
void TournamentsEventController::SubscribeBackend(bool isWanted) {
  auto& updated = _controller.Backend.OnResponseUpdated;
  updated.Remove<&TournamentsEventController::OnResponseUpdated>(this);
  if (isWanted) updated.Add<&TournamentsEventController::OnResponseUpdated>(this);
}

void TournamentsEventController::OnUserLogOut() {
  ClearCurrentTournament();
  _controller.UserChanged.Raise();
  _controller.Resources.ClearAllData();
}

// What the service has told ----------------------------------------------------------------------

void TournamentsEventController::OnResponseUpdated() {
  const BackendSingleResponse* reply = _controller.Backend.Response();
  // While the player looks at the result, answers are left unread. They are not lost, as the last
  // one is read again when the tournament has ended.
  if (!reply || (_current && _current->SkipTournamentUpdate)) return;
  if (reply->IsForceKill()) return FinishEventAndClearFinishData();
  if (const TournamentResponse* tournament = reply->GetActualTournamentResponse()) {
    if (_current) return TryUpdateCurrentTournament();
    return _controller.Resources.DownloadTournamentResources(*tournament,
                                                             [this] { CreateCurrentTournament(); });
  }
  ClearCurrentTournament();
  // An answer kept from earlier may be out of date, so that there is no tournament is believed
  // only when the service has just said so.
  if (!reply->IsUpdatedFromServer)
    _controller.Backend.TrySendRequestToServer(RequestReason::session);
}

// More may have been told while its bundle was on its way.
void TournamentsEventController::CreateCurrentTournament() {
  // The answer is read anew, since the one that started the loading may have been replaced. If it
  // has no tournament any more, what was loaded is dropped.
  const BackendSingleResponse* reply = _controller.Backend.Response();
  const TournamentResponse* tournament = reply ? reply->GetActualTournamentResponse() : nullptr;
  if (!tournament) return _controller.Resources.ClearAllData();
  _current = std::make_shared<TournamentEvent>(*tournament, reply->application->has_max_score,
                                               _controller);
  _current->OnTournamentUpdated.Add(this, [this] { _controller.TournamentUpdated.Raise(); });
  TryUpdateCurrentTournament();
}

// Needs a current tournament and an answer that has one; both callers see to that. News of another
// tournament is passed over: with "week" running, "next" has to wait until "week" is gone.
void TournamentsEventController::TryUpdateCurrentTournament() {
  const BackendSingleResponse& reply = *_controller.Backend.Response();
  if (reply.GetActualTournamentResponse()->uuid != _current->Id()) return;
  reply.tournament_result ? UpdateFinished() : UpdateRunning();
}

void TournamentsEventController::UpdateRunning() {
  // What follows may change both.
  const std::shared_ptr<TournamentEvent> current = _current;
  const BackendSingleResponse reply = *_controller.Backend.Response();
  if (!HasScreens()) return;
  current->UpdateWithResponse(*reply.tournament, reply.IsUpdatedFromServer);
  // Comes after the update, so that the timer goes by the dates the tournament has now.
  ScheduleStateChange();
  if (current->IsCalibrated() && current->Data.NeedShowCalibration())
    _controller.Ui.RequestShowPopUp(PopUpType::CalibrationPassed);
  _controller.Awards.TryLoadTrophyAssets(*reply.tournament);
  _controller.Backend.OnTournamentAssetsLoaded();
}

void TournamentsEventController::UpdateFinished() {
  const std::shared_ptr<TournamentEvent> current = _current;
  const TournamentResponse result = *_controller.Backend.Response()->tournament_result;
  if (!HasScreens()) return;
  // The service has spoken, so the clock has no more say. If the screens are missing, the timer is
  // left running.
  _stateChange.Stop();
  current->UpdateWithResponse_Finished(result);
  // With a place but 0 points, no trophies, no visit to the leaderboards and no wish to force the
  // window, it ends at once and unseen.
  const bool isWorthTelling = !current->Achievements().empty() || current->HasPoints() ||
                              current->Data.VisitedLeaderboards() || current->ForceShowFinishPopUp;
  if (current->IsSilent() || !current->IsCalibrated() || !isWorthTelling)
    return FinishEventAndClearFinishData();
  _controller.Ui.ProceedEventFinish(current->ForceShowFinishPopUp);
}

// Its beginning and its end ----------------------------------------------------------------------

// Whether they are ready, or are not needed before it begins. Without them nothing changes.
bool TournamentsEventController::HasScreens() {
  // At the very second of the beginning it is no longer pending, so the bundle has to load from
  // then on.
  const bool isPending = _controller.TimeStamp.ServerTimeStamp() < _current->StartDate();
  const bool isReady = isPending || _controller.Resources.LoadBundleData(_current->Name());
  _current->LockState(!isReady);
  return isReady;
}

void TournamentsEventController::OnStateChange() {
  if (!_current || !HasScreens()) return;
  _current->TryCalculateState();
  ScheduleStateChange();
}

// Right behind its beginning or its end, whichever comes first; and now and then, as the machine
// may have slept.
void TournamentsEventController::ScheduleStateChange() {
  constexpr std::int64_t Often = 600;
  _stateChange.Stop();
  const std::int64_t now = _controller.TimeStamp.ServerTimeStamp();
  if (!_current || now >= _current->FinishDate()) return;
  // The added second puts the call behind the border. Ten seconds before the beginning it waits
  // 11; a day before the end, 600. Exactly at the beginning it waits 1, and then looks to the end.
  const std::int64_t next =
      now > _current->StartDate() ? _current->FinishDate() : _current->StartDate();
  _stateChange = core::InvokeAction(
      _controller.Data.Host,
      [self = engine::Ref(this)] {
        // The routine runs on the host, which outlives this controller.
        if (self) self->OnStateChange();
      },
      static_cast<float>(std::min(next - now + 1, Often)), true);
}

// The end ----------------------------------------------------------------------------------------

void TournamentsEventController::OnEventEndedPopUpShown() {
  if (!_current) return;
  // The mark keeps a second showing from giving the same trophies again.
  if (!_current->Data.AchievementsApplied()) {
    _controller.Awards.ApplyAchievements(_current->Achievements());
    _current->Data.SetAchievementsApplied();
  }
  // With the result cleared, the next answer would no longer know this tournament and would remove
  // it under the open window.
  _current->SkipTournamentUpdate = true;
  _controller.Backend.ClearTournamentFinishData();
}

void TournamentsEventController::OnFinishPopUpClosed() {
  if (_current) _current->SkipTournamentUpdate = false;
  FinishEvent();
}

void TournamentsEventController::FinishEventAndClearFinishData() {
  // The result has to go first: FinishEvent may read the answer again, and would create the ended
  // tournament anew from it.
  _controller.Backend.ClearTournamentFinishData();
  FinishEvent();
}

void TournamentsEventController::FinishEvent() {
  ClearCurrentTournament();
  // While the banner is active the resources stay, and the next tournament is not looked for here.
  if (!IsBannerActive) UnloadResources();
}

// Makes room for the next one.
void TournamentsEventController::UnloadResources() {
  _controller.Resources.ClearAllData();
  // No new request is needed if the last answer already has the next tournament beside the cleared
  // result.
  OnResponseUpdated();
}

void TournamentsEventController::ClearCurrentTournament() {
  _stateChange.Stop();
  if (_current) _current->OnDestroyed();
  _current.reset();
  // Raised after the reset, so that whoever listens finds no tournament any more.
  _controller.TournamentUpdated.Raise();
  _controller.Ui.CloseWindows();
}

}  // namespace tournaments

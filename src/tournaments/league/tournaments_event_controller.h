#pragma once
#include <memory>

#include "engine/scene/component.h"
#include "tournaments/league/tournament_event.h"

namespace tournaments {

// Makes the present tournament out of what the service has told, and ends it. It is not seen before
// its bundle is here.
class TournamentsEventController : public engine::Trackable {
 public:
  explicit TournamentsEventController(TournamentsController& controller)
      : _controller(controller) {}
  void Initialize();

  TournamentEvent* CurrentTournament() const { return _current.get(); }
  bool HasActiveAndVisibleTournament() const {
    return _current && !_current->IsSilent() && _current->State() == TournamentState::Active;
  }

  // It may have begun or ended.
  void OnStateChange();

  // While a banner shows the tournament, its bundle stays. It says when it has gone.
  bool IsBannerActive = false;
  void UnloadResources();

  // Whether news of the service are taken at once; who does not want that hands them on himself.
  void SubscribeBackend(bool isWanted);
  void OnResponseUpdated();

  // The player is being told how the tournament has ended, and then he knows.
  void OnEventEndedPopUpShown();
  void OnFinishPopUpClosed();
  // There is nothing to tell.
  void FinishEventAndClearFinishData();

 private:
  void OnUserLogOut();
  void CreateCurrentTournament();
  void TryUpdateCurrentTournament();
  void UpdateRunning();
  void UpdateFinished();
  bool HasScreens();
  void ScheduleStateChange();
  void FinishEvent();
  void ClearCurrentTournament();

  TournamentsController& _controller;
  std::shared_ptr<TournamentEvent> _current;
  engine::RoutineHandle _stateChange;
};

}  // namespace tournaments

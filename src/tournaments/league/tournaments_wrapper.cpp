/*
 * Listens to the controller's events and keeps two ids: of the last tournament seen active and of
 * the last one finished. From these and the current tournament it answers whether other screens
 * have one to show.
 */
#include "tournaments/league/tournaments_wrapper.h"

namespace tournaments {

TournamentsWrapper::TournamentsWrapper(TournamentsController& controller)
    : _controller(controller) {
  controller.OnTournamentFinished.Add(this,
                                      [this](const std::string& id, int) { _lastFinishedId = id; });
  controller.TournamentUpdated.Add(this, [this] {
    const TournamentEvent* current = _controller.CurrentTournament();
    if (current && current->State() == TournamentState::Active) _lastActiveId = current->Id();
  });
}

bool TournamentsWrapper::HasVisibleTournament() const {
  const TournamentEvent* current = _controller.CurrentTournament();
  if (!current || current->State() == TournamentState::Pending) return false;
  // After Active, it counts while its id is not the finished one.
  return current->State() == TournamentState::Active ||
         (!_lastActiveId.empty() && current->Id() != _lastFinishedId);
}

}  // namespace tournaments

#pragma once
#include "tournaments/league/tournaments_controller.h"

namespace tournaments {

// What the game's other screens ask of tournaments. There is none while the game has none.
class TournamentsWrapper : public engine::Trackable {
 public:
  explicit TournamentsWrapper(TournamentsController& controller);

  TournamentsController& TournamentController() { return _controller; }
  // One runs, or has ended while the game was open and the player does not know how.
  bool HasVisibleTournament() const;
  // The template of the card that shows it on the win screen.
  std::string WinScreenWidget() const { return "tournaments/card"; }
  bool OpenTournamentsScreenFromDeeplink(const std::string& link) {
    return _controller.Ui.OpenTournamentsScreenFromDeeplink(link);
  }

 private:
  TournamentsController& _controller;
  std::string _lastActiveId, _lastFinishedId;  // of tournaments
};

}  // namespace tournaments
